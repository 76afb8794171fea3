import { guard } from '../../../engine/events/failures'
import { put } from '../../../framework/runtime/events'
import { onSessionEnd } from '../session/onSessionEnd'

interface Rise {
  before: number
  after: number
  done?: () => void
}

let waiting: Rise[] = []
let shown: Rise | null = null

/** The box and the finger that points out the player's way stand above this queue. */
export const levelUpPort = {
  endPointing: (): void => {},
  open: (_before: number, _after: number, closed: () => void): void => closed(),
}

/** One box after the other; `done` is called when its box has closed, before the next one opens. */
export function showLevelUp(before: number, after: number, done?: () => void): void {
  const rise = { before, after, done }
  if (shown) waiting.push(rise)
  else open(rise)
}

/** While it is, or another one waits, nothing that needs the player's attention should begin. */
export function isLevelUpShown(): boolean {
  return !!shown
}

function open(rise: Rise): void {
  shown = rise
  levelUpPort.open(rise.before, rise.after, () => {
    // A box that closes with its player's session has nothing more to say.
    if (shown !== rise) return
    // Whoever hears that it has gone asks whether another one follows.
    const next = waiting.shift() ?? null
    shown = next
    guard(() => put('lvupPanel_remove'))
    if (rise.done) guard(rise.done)
    if (next && next === shown) open(next)
  })
}

onSessionEnd(() => {
  waiting = []
  shown = null
})
