import { uploadLog } from '../../core/report/uploadLog'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { serverNow } from '../../core/time/serverClock'

/** Seconds in which the same jump counts as the same tap. */
const patience = 5
/** Ways out, which must always be open. */
const exits = ['leaveBattle', 'none', 'none1']

/** The jump under way, or the last one that never arrived. Times are server seconds. */
let last: { key: string; target?: number; time: number } | undefined
let begun = 0

onSessionEnd(() => {
  resetJumpGuard()
  begun++
})

/** A jump has arrived or was refused: the next one may follow at once. */
export function resetJumpGuard(): void {
  last = undefined
}

/** False while the same jump is under way. */
export function mayJump(key: string, target?: number): boolean {
  const before = last
  last = { key, target, time: serverNow() }
  const isSame = before?.key === key && before.target === target && last.time - before.time < patience
  if (isSame && !exits.includes(key)) {
    void uploadLog(`jumpto超频调用阻止 targetId:${target} scene:${key}`)
    return false
  }
  begun++
  return true
}

/** Tells later whether the player still wants to go there, or somewhere else meanwhile. */
export function stillWanted(): () => boolean {
  const mine = begun
  return () => mine === begun
}
