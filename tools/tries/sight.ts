import { Image } from '../../engine/ui/image'
import { display } from '../../framework/runtime/display'
import { UI } from '../../framework/ui/ui'
import { childrenOf, inFront, isOver, isSeen, nameOf, type Part, textOf, views } from './controls'

/** Runs in the game's page: what a person sees there, and notices when it changes. */

export const isWords = (view: object) => nameOf(view) === 'TooltipStack'

export const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))
const nextFrame = () => new Promise(requestAnimationFrame)

type Sight = Map<Part, string>

/** Parts that change by themselves. */
const restless = new WeakSet<object>()

/** Running times say something new each second, whatever is tapped. */
const withoutTimes = (text: string) => text.replace(/\d+(:\d+)+|\d+[天时分秒]/g, '')

function looksOf(part: Part): string {
  const { x, y, scrollRect, text, source, textColor, filters } = part
  const place = [x, y, scrollRect?.x, scrollRect?.y].map((value) => Math.round(value ?? 0))
  const written = typeof text === 'string' && withoutTimes(text)
  const shown = part instanceof Image && (typeof source === 'string' ? source : !!source)
  return [...place, written, shown, textColor, filters?.length].join()
}

function see(): Sight {
  const sight: Sight = new Map()
  const search = (part: Part) => {
    if (!isSeen(part) || restless.has(part)) return
    sight.set(part, looksOf(part))
    for (const child of childrenOf(part)) search(child)
  }
  const front = inFront()
  for (const view of views()) if (isOver(view) || front.includes(view)) search(view)
  // Over the game itself lies the finger that points out the way.
  for (const part of display.stage!.children.slice(1)) search(part as Part)
  return sight
}

function differences(before: Sight, after: Sight): Part[] {
  const changed = [...after].filter(([part, looks]) => before.get(part) !== looks).map(([part]) => part)
  return [...changed, ...[...before.keys()].filter((part) => !after.has(part) && !restless.has(part))]
}

const settled = new WeakSet<object>()

/** Waits until a new view stands, and learns what goes on moving in it. */
export async function settle(view: object): Promise<void> {
  if (settled.has(view)) return
  settled.add(view)
  let before = see()
  const moves = new Map<Part, number>()
  for (let times = 0, calm = 0; times < 12 && calm < 3; times++) {
    await pause(150)
    // On a busy machine nothing may have moved since, or found its place.
    await nextFrame()
    const moved = differences(before, see())
    // What only comes late moves once or twice.
    for (const part of new Set(moved.map((part) => (before.has(part) ? part : (part.parent as Part))))) {
      moves.set(part, (moves.get(part) ?? 0) + 1)
      if (times > 7 && moves.get(part)! > 4) restless.add(part)
    }
    calm = moved.length ? 0 : calm + 1
    before = see()
  }
}

const input = () => document.activeElement

/** What of it the player sees; nothing where all is as it was. */
export function noticed(before: ReturnType<typeof remember>, isAtRest: boolean): string {
  const open = views().map(nameOf)
  const come = open.filter((name) => !before.open.includes(name)).map((name) => `+${name}`)
  const gone = before.open.filter((name) => !open.includes(name)).map((name) => `-${name}`)
  if (come.length + gone.length) return [...come, ...gone].join(' ')
  const words = UI.instance._components.find(isWords)
  if (words) {
    // The next tap may be answered by the same ones.
    UI.remove(words)
    return `"${textOf(words as Part)}"`
  }
  if (input() !== before.input) return 'input'
  // A button's own movement has ended by then.
  const changed = isAtRest ? differences(before.sight, see()).length : 0
  return changed ? `${changed} parts changed` : ''
}

export const remember = () => ({ sight: see(), open: views().map(nameOf), input: input() })
