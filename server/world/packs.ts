/*
 * Sells gift packs and hands out stamina chests within a round that is running at the moment of
 * the call. Both ways in fetch the round first and then the player's part of it, which holds the
 * bought counts and the opened chests. Counts and chests are written down only after the checks
 * that can refuse.
 */
import { activityRank, type RushRankRow } from '../../game/shared/growth/rows/activityRank'
import { packLimit } from '../../game/shared/packLimit'
import { parsePrizes } from '../../game/shared/prizes'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { Refusal, Status } from '../refusal'
import type { Call } from '../routes/route'
import { doneIn, partOf } from './activities'
import { competitionOf } from './competitions'
import { giftPacks } from './giftPacks'
import { give, take } from './holdings'

/** What competitions and events sell while they run, and the chests for the stamina that was spent in them. */

export function runningRound({ world, clock }: Call, id: string): ActivityRecord {
  const now = clock.seconds
  // The end is exclusive: a round from 100 to 200 still sells at 199, and no longer at 200.
  const round = world.activities.list.find((each) => each.id === id && each.start <= now && now < each.end)
  if (!round) throw new Refusal(Status.failed, '活动已结束')
  return round
}

/** For ingots, for nothing, or for an advert. What costs money is sold by the till. */
export function buyPack(call: Call, id: string, pack: number): AwardRow[] {
  const { player } = call
  const round = runningRound(call, id)
  // It is not enough that the pack exists: this very round must offer it.
  const sold = packsOf(round).includes(pack) && giftPacks.find((each) => each.id === pack)
  if (!sold || sold.type === '1') throw new Refusal(Status.failed, '礼包不存在')
  const part = partOf(player, round)
  const gifts = (part.gifts ??= {}) as Record<string, number>
  const bought = gifts[pack] ?? 0
  if (bought >= packLimit(sold.limit_content, player.i.vipExp))
    throw new Refusal(Status.failed, '已达购买上限')
  // Taken before the count goes up, so that if `take` throws, neither the count nor the awards
  // change.
  if (sold.type === '2' && sold.price > 0) take(player, PropId.gc, sold.price)
  gifts[pack] = bought + 1
  return give(player, sold.awards)
}

function packsOf(round: ActivityRecord): number[] {
  const { packs } = competitionOf(round.id) ?? {}
  if (packs) return packs(round)
  const row = activityRank[round.id] as RushRankRow | undefined
  // Without a row, or without an entry for the round's `cId`, the list is empty and every pack is
  // refused.
  return row?.list.find(({ round: each }) => each === round.cId)?.gift.map(({ id }) => id) ?? []
}

export function openChest(call: Call, id: string, at: number): AwardRow[] {
  const { player } = call
  const round = runningRound(call, id)
  const chest = competitionOf(id)?.chests?.[at]
  if (!chest) throw new Refusal(Status.failed, '宝箱不存在')
  const part = partOf(player, round)
  // Chests are remembered by their position in the competition's list, so reordering that list
  // would change which ones count as opened.
  const opened = (part.awardNode ??= []) as number[]
  if (opened.includes(at)) throw new Refusal(Status.failed, '宝箱已领取')
  if (doneIn(player, round, 'costPhy') < chest.cost) throw new Refusal(Status.failed, '消耗体力不足')
  opened.push(at)
  return give(player, parsePrizes(chest.awards))
}
