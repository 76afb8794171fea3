/*
 * Filters a player's winnings down to the rows whose item quality reaches `PRECIOUS` and passes
 * them to `announce` together, as one message; winnings without such a row cause none.
 */
import { SystemText } from '../../game/shared/chat'
import { item } from '../../game/shared/growth/rows/item'
import type { WonRow } from '../../game/shared/tables'
import type { Call } from '../routes/route'
import { announce } from './chat'

const PRECIOUS = 8

/** Everybody hears of the best that a player draws. */
export function announceFinds(call: Call, won: readonly WonRow[]): void {
  const awd = won
    .filter(({ propId }) => item[propId]!.quality >= PRECIOUS)
    .map(({ propId, num }) => ({ propId, num }))
  const { uNa: name, sId, uId } = call.player.i
  if (awd.length) announce(call, sId, SystemText.treasureFound, { name, reward: { awd } }, uId)
}
