import { Image } from '../../../engine/ui/image'
import { PropId } from '../../shared/propIds'

export interface InlineIcon {
  /** The item, and the text that stands for it. */
  key: number
  symbol: string
  /** Where its gap begins in the finished text. */
  index: number
}

interface IconEntry {
  /** A picture's resource. */
  source: string
  scaleX: number
  scaleY: number
}

const entries = new Map<number, IconEntry>([
  [PropId.gc, { source: `item_${PropId.gc}_png`, scaleX: 0.4, scaleY: 0.4 }],
  [PropId.gaiming, { source: 'item_50044_png', scaleX: 0.4, scaleY: 0.4 }],
])

const pool: Image[] = []

/** Finds the symbols of items in texts, such as [102], and lends the pictures that lie over their gaps. */
export const InlineIconParser = {
  /** Room for one picture. */
  match: '   ',
  offX: 0,
  offY: -3,

  getSymbol(id: number): string | undefined {
    return entries.has(id) ? `[${id}]` : undefined
  },

  getConfig(id: number): IconEntry | undefined {
    return entries.get(id)
  },

  parser(text: string): { result: string; emojis: InlineIcon[] } {
    const emojis: InlineIcon[] = []
    let result = ''
    let end = 0
    for (const { 0: symbol, 1: id, index } of text.matchAll(/\[(\d+)\]/g)) {
      const key = Number(id)
      if (symbol !== InlineIconParser.getSymbol(key)) continue
      result += text.slice(end, index)
      emojis.push({ key, symbol, index: result.length })
      result += InlineIconParser.match
      end = index + symbol.length
    }
    return { result: result + text.slice(end), emojis }
  },

  /** Shows its picture by name: only so it comes back after its memory was freed. */
  fromEmoji(id: number): Image {
    const icon = pool.pop() ?? new Image()
    return Object.assign(icon, entries.get(id))
  },

  toEmoji(_id: number, icon: Image): void {
    icon.parent?.removeChild(icon)
    icon.scaleX = icon.scaleY = 1
    icon.source = null
    pool.push(icon)
  },
}
