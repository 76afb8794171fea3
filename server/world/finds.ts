import { SystemText } from '../../game/shared/chat'
import { item } from '../../game/shared/growth/rows/item'
import type { WonRow } from '../../game/shared/tables'
import type { Call } from '../routes/route'
import { announce } from './chat'

const PRECIOUS = 8

/** What everybody should hear of, as the chat's templates take it. */
const preciousOf = (won: readonly WonRow[]): string =>
  won
    .map(({ propId, num }) => ({ row: item[propId]!, num }))
    .filter(({ row }) => row.quality >= PRECIOUS)
    .map(({ row, num }) => `${row.name},${num},${row.quality}`)
    .join(';')

/** Everybody hears of the best that a player draws. */
export function announceFinds(call: Call, won: readonly WonRow[]): void {
  const reward = preciousOf(won)
  const { uNa: name, sId, uId } = call.player.i
  if (reward) announce(call, sId, SystemText.treasureFound, { name, reward }, uId)
}
