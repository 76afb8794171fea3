import { EntryRefusal } from '../game/shared/fight'
import { toTraditional } from './traditional'

/** Thrown by a handler to answer a failure: the reply's `s`, `msg` and `mp`. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly mp?: Record<string, unknown>,
  ) {
    super(message)
  }
}

/** Statuses whose meaning the client knows; everything else shows its text. */
export const Status = {
  failed: 1,
  /** The login no longer holds: box, then a fresh login. */
  loginGone: 3,
  badParams: 100,
  unknownRoute: 404,
  /** The login says in the client's words why it went no further. */
  wrongPassword: 1001,
  badAccount: 1005,
  nameTaken: 1002,
  badName: 1003,
  coinsLack: 1010,
  diamondsLack: 1011,
  staminaLack: 1012,
  levelLack: EntryRefusal.notYet,
  cooling: EntryRefusal.cooling,
  authorisationExpired: 1022,
  /** The client tells it in a dialog, and comes again. */
  recordLost: 1023,
  /** The client fetches its bag anew. */
  itemLack: 1054,
  /** The client lets the fighter die on the screen, after either of these two. */
  fighterGone: 20004,
  fighterDead: 20006,
} as const

/** No client of the game asks so. */
export const badParam = (name: string): Refusal => new Refusal(Status.badParams, '参数错误：{name}', { name })

/** What was reached is paid once. */
export function checkClaim(isTaken: boolean, isReached = true): void {
  if (isTaken) throw new Refusal(Status.failed, '奖励已领取')
  if (!isReached) throw new Refusal(Status.failed, '尚未达成')
}

/**
 * The reply to a request that failed, in the script of whoever asked. A fault of the server's own is told to its operator,
 * not to the player.
 */
export function failureReply(error: unknown, isTraditional = false) {
  const isRefusal = error instanceof Refusal
  if (!isRefusal) console.error(error)
  const { status, message, mp } = isRefusal ? error : new Refusal(Status.failed, '服务器繁忙，请稍后再试')
  return { s: status, msg: isTraditional ? toTraditional(message) : message, ...(mp && { mp }) }
}
