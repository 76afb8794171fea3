import { measureText } from '../../../engine/text/label'
import type { TextElement, TextLine } from '../../../engine/text/textElement'
import { callLater } from '../../../engine/time/frame'
import { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { Label } from '../../../framework/ui/widgets/labels'
import { type InlineIcon, InlineIconParser } from './inlineIcons'

/** As many blanks as the parser leaves, but as wide as a picture, and kept in one line. */
const gap = '\u2002\u2002\u2002'

/** A text with pictures of items in it, which lie over gaps. */
export class EmojiLabel extends Group {
  declare textAlign: Label['textAlign']
  declare size: number
  declare textColor: number
  declare stroke: number
  declare strokeColor: number
  declare lineSpacing: number
  declare bold: boolean
  declare italic: boolean
  declare fontFamily: string
  private readonly label = this.addChild(new Label())
  private icons: InlineIcon[] = []
  private placed: [key: number, picture: Image][] = []

  constructor(private readonly parser: typeof InlineIconParser = InlineIconParser) {
    super()
  }

  get textWidth(): number {
    return this.label.textWidth
  }

  get textHeight(): number {
    return this.label.textHeight
  }

  get text(): string {
    return this.label.text
  }
  set text(text: string) {
    const { result, emojis } = this.parser.parser(text)
    this.label.text = this.widen(result)
    this.emojis = emojis
  }

  get textFlow(): TextElement[] | null {
    return this.label.textFlow
  }
  set textFlow(flow: TextElement[] | null) {
    let before = 0
    const icons: InlineIcon[] = []
    const gapped = (flow ?? []).map((element) => {
      const { result, emojis } = this.parser.parser(element.text)
      for (const icon of emojis) icons.push({ ...icon, index: icon.index + before })
      before += result.length
      return { ...element, text: this.widen(result) }
    })
    // Labels take their fonts with a plain text.
    this.label.text = ''
    this.label.textFlow = gapped
    this.emojis = icons
  }

  set emojis(icons: InlineIcon[]) {
    this.icons = icons
    this.placeLater()
  }

  add(icon: InlineIcon): void {
    this.emojis = [...this.icons, icon]
  }

  remove({ index, key }: InlineIcon): void {
    const at = this.icons.findIndex((icon) => icon.index === index && icon.key === key)
    if (at >= 0) this.emojis = this.icons.toSpliced(at, 1)
  }

  clearEmojis(): void {
    for (const [key, picture] of this.placed.splice(0)) this.parser.toEmoji(key, picture)
  }

  updateEmojis(): void {
    this.clearEmojis()
    const { label, parser } = this
    const lines = label.getLines()
    const lineHeight = (label.textHeight + label.lineSpacing) / lines.length
    for (const { key, index } of this.icons) {
      const { line, start, number } = lineAt(lines, label.text, index)
      if (!line) continue
      const before = label.text.slice(start, index).trim()
      const spare = label.textAlign === 'center' ? (this.width - line.width) / 2 : 0
      const picture = this.addChild(parser.fromEmoji(key))
      picture.x = label.textAlign === 'right' ? 0 : measureText(before, label) + parser.offX + spare
      picture.y = number * lineHeight + parser.offY
      this.placed.push([key, picture])
    }
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    // Others may need the pictures meanwhile.
    this.clearEmojis()
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.placeLater()
  }

  private widen(text: string): string {
    return text.replaceAll(this.parser.match, gap)
  }

  /** After the layout, which may break the lines anew. */
  private placeLater(): void {
    callLater(() => callLater(() => this.stage && this.updateEmojis()))
  }
}

// What the text itself has: callers set it on the whole.
for (const name of [
  ...(['width', 'height', 'maxWidth', 'textAlign', 'size', 'textColor', 'stroke', 'strokeColor'] as const),
  ...(['lineSpacing', 'bold', 'italic', 'fontFamily'] as const),
])
  Object.defineProperty(EmojiLabel.prototype, name, {
    get(this: { label: Label }) {
      return this.label[name]
    },
    set(this: { label: Label }, value: never) {
      this.label[name] = value
    },
  })

/** The line that a place of the text lies in; one at its end belongs to it. Breaks are part of no line. */
function lineAt(lines: readonly TextLine[], text: string, index: number) {
  let end = 0
  for (const [number, line] of lines.entries()) {
    const words = line.elements.map((element) => element.text).join('')
    const start = Math.max(end, text.indexOf(words, end))
    end = start + words.length
    if (index <= end) return { line, start, number }
  }
  return { line: undefined, start: 0, number: 0 }
}
