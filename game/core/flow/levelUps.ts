import { guard } from '../../../engine/time/frame'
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
  waiting.push({ before, after, done })
  if (!shown) showNext()
}

/** While it is, or another one waits, nothing that needs the player's attention should begin. */
export function isLevelUpShown(): boolean {
  return !!shown
}

function showNext(): void {
  const rise = waiting.shift() ?? null
  shown = rise
  if (!rise) return
  levelUpPort.open(rise.before, rise.after, () => {
    // A box that closes with its player's session has nothing more to say.
    if (shown !== rise) return
    if (rise.done) guard(rise.done)
    showNext()
    put('lvupPanel_remove')
  })
}

onSessionEnd(() => {
  waiting = []
  shown = null
})
