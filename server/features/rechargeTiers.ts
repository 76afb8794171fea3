/*
 * Pays rewards for what a player has paid or spent while a round runs. Registration ties each
 * activity to the deed it counts and to an empty list of claims. A claim then finds the running
 * round and the table row, compares the count with the row's threshold, notes the claim in the
 * player's part and gives the awards. The daily activity differs: its count and its claims both
 * start again with the day.
 */
import type { Deed } from '../../game/shared/deeds'
import { activity, type TierActivity, type TierRow } from '../../game/shared/offers/rows/activity'
import type { AwardRow } from '../../game/shared/tables'
import { checkClaim, Refusal, Status } from '../refusal'
import type { Call } from '../routes/route'
import { activityHas, doneIn, partOf, runningRound } from '../world/activities'
import { countedSince } from '../world/counters'
import { give } from '../world/holdings'
import { opens } from '../world/modules'
import { type Player, playerHas } from '../world/player'

/** Rewards for what was paid while a round runs, or on how many days. */
const deeds: Record<TierActivity, Deed> = {
  dailyRecharge: 'recharge',
  rechargeDay: 'rechargeDay',
  totalRecharge: 'recharge',
  rechargeMonth: 'recharge',
  limitRecharge: 'recharge',
}

declare module '../world/activities' {
  interface Parts extends Record<TierActivity, { awardExp: number[] }> {
    limitCost: { awards: number[] }
  }
  interface Seen extends Record<TierActivity, { vipExp: number }> {
    limitCost: { num: number }
  }
}

/** It begins anew every day. */
const DAILY = 'dailyRecharge'

/**
 * Read from the player's day span, not from the round, so a round of several days doesn't add its
 * days up.
 */
const paidToday = (player: Player) => countedSince(player, player.spans.day ?? {}, 'recharge')

playerHas(() => ({}), {
  day({ parts }) {
    // Without this, a tier claimed yesterday would stay claimed although today's count starts
    // again. Players with no part in the round have nothing to clear.
    if (parts[DAILY]) parts[DAILY].awardExp = []
  },
})

opens('dailyRechargeOnoff', 'rechargeDayOnoff', 'totalRechargeOnoff', 'rechargeMonthOnoff')
for (const [id, deed] of Object.entries(deeds))
  activityHas(id, {
    start: { awardExp: [] },
    deed,
    field: 'vipExp',
    ...(id === DAILY && { read: (_world, player) => ({ vipExp: paidToday(player) }) }),
  })

export function claimTier({ world, player }: Call, id: TierActivity, value: number): AwardRow[] {
  const round = runningRound(world, player, id, true)
  const rows: TierRow[] = activity[id].list[0]!.detail
  const row = rows.find(({ value1 }) => value1 === value)
  if (!row) throw new Refusal(Status.badParams, '没有这个奖励')
  // Must match what clients are shown through read above, or a tier could look open and be
  // refused.
  const paid = id === DAILY ? paidToday(player) : doneIn(player, round, deeds[id])
  const taken = partOf(player, round).awardExp
  // The larger of the two numbers decides: with value1 30 and unlock 50, a player needs 50.
  checkClaim(taken.includes(value), paid >= Math.max(row.value1, row.unlock))
  taken.push(value)
  return give(
    player,
    row.awards.map(({ propId, num }) => ({ propId, num })),
  )
}

// What is spent counts too; one row is for an advert, and one for nothing.

const COST = 'limitCost'
activityHas(COST, { start: { awards: [] }, deed: 'costGc', field: 'num' })

export function claimCost({ world, player }: Call, id: number): AwardRow[] {
  const round = runningRound(world, player, COST, true)
  const row = activity.limitCost.list[0]!.detail.find((each) => each.id === id)
  if (!row) throw new Refusal(Status.badParams, '没有这个奖励')
  const taken = partOf(player, round).awards
  checkClaim(taken.includes(id), doneIn(player, round, 'costGc') >= row.unlock)
  taken.push(id)
  return give(player, row.awards)
}
