import { uploadLog } from '../../core/report/uploadLog'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { serverNow } from '../../core/time/serverClock'

/** Seconds in which the same jump counts as the same tap. */
const patience = 5
/** Ways out, which must always be open. */
const exits = ['leaveBattle', 'none', 'none1']

/** The jump under way. Times are server seconds. */
let last: { key: string; target?: number; time: number } | undefined

onSessionEnd(resetJumpGuard)

/** A jump has arrived or come to nothing: the next one may follow at once. */
export function resetJumpGuard(): void {
  last = undefined
}

/** A jump is under way from now on. */
export function guardJump(key: string, target?: number): void {
  last = { key, target, time: serverNow() }
}

/** Whether the same jump is under way already. */
export function isSameJump(key: string, target?: number): boolean {
  if (exits.includes(key) || last?.key !== key || last.target !== target) return false
  if (serverNow() - last.time >= patience) return false
  void uploadLog(`jumpto超频调用阻止 targetId:${target} scene:${key}`)
  return true
}
