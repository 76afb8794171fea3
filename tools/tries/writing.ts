import { Label } from '../../engine/text/label'
import { Button } from '../../engine/ui/controls'
import { display } from '../../framework/runtime/display'
import { childrenOf, inFront, isSeen, type Part, pathOf } from './controls'
import { pause } from './sight'

/** Runs in the game's page: what is written in the view in front, and what of it can't be read. */

export interface Writing {
  text: string
  /** Told for those that can't be read. */
  fault?: string
  where?: string
}

export async function read(): Promise<Writing[]> {
  const before = new Set(writings().map(({ place }) => place))
  await pause(100)
  // Whatever moves is on its way: cut off is what still stands at the same place.
  const isOnItsWay = ({ place, fault }: PlacedWriting) => fault !== UNFINISHED && !before.has(place)
  return writings().map((writing) => (isOnItsWay(writing) ? { text: writing.text } : writing))
}

interface PlacedWriting extends Writing {
  place: string
}

const UNFINISHED = 'unfinished'

/** Keys without a text, placeholders without a value, and what stands for nothing. */
const unfinished = /^\w+@\w+|\{\w+\}|undefined|NaN|\[object|\bnull\b/

/** The part around it that has no room for it. */
function cutBy(label: Part): string {
  const { textWidth, textHeight, width, height, textAlign } = label
  const start =
    textAlign === 'center' ? (width - textWidth) / 2 : textAlign === 'right' ? width - textWidth : 0
  const left = label.toGlobal(start, height / 2)
  const right = label.toGlobal(start + textWidth, height / 2)
  let isInButton = false
  for (let at = label.parent as Part | null; at; at = at.parent as Part | null) {
    const { scrollRect } = at
    // Whatever moves may be on its way.
    if (scrollRect && 'viewport' in (at.parent ?? {})) return ''
    if (isInButton || !(at instanceof Button)) continue
    isInButton = true
    if (textWidth > at.width + 4 || textHeight > at.height + 4) return 'button'
  }
  // What lies outside as a whole waits there, or is to be pushed into sight.
  const isPartly = (edge: number) => left.x < edge - 1 && right.x > edge + 1
  return isPartly(0) || isPartly(display.stageW) ? 'screen' : ''
}

function writings(): PlacedWriting[] {
  const found: PlacedWriting[] = []
  const search = (part: Part, view: Part) => {
    if (!isSeen(part)) return
    if (part instanceof Label && part.text) {
      const cut = cutBy(part as Part)
      const fault = unfinished.test(part.text) ? UNFINISHED : cut && `cut off by the ${cut}`
      const where = `${view.constructor.name} · ${pathOf(part as Part, view)}`
      const { x, y } = part.toGlobal(0, 0)
      found.push({ where, text: part.text, fault, place: [where, Math.round(x), Math.round(y)].join() })
    }
    for (const child of childrenOf(part)) search(child, view)
  }
  for (const view of inFront()) search(view, view)
  return found
}
