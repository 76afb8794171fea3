/*
 * Pays rewards day by day once a player has paid enough in a round, and runs a welfare offer that
 * follows from one of these rounds. The payment hook stamps `ts` when the threshold is reached,
 * and claims reckon their opening times from that stamp. Taking day 1 of `firstRecharge` fixes
 * `since`, the point from which the welfare counts days with a payment.
 */
import { type FirstRechargeId, firstRecharges, rewardOpens } from '../../game/shared/offers/firstRecharge'
import { activity } from '../../game/shared/offers/rows/activity'
import { firstRecharge } from '../../game/shared/offers/rows/firstRecharge'
import type { AwardRow } from '../../game/shared/tables'
import { checkClaim, Refusal, Status } from '../refusal'
import { activityHas, doneIn, partOf } from '../world/activities'
import { happens } from '../world/calendar'
import { counted } from '../world/counters'
import { give } from '../world/holdings'
import { eachHas, ownRound } from '../world/ownRounds'
import { type Player, playerHas } from '../world/player'
import { onPaid } from '../world/sales'

declare module '../world/player' {
  interface Player {
    /** Days with a payment before the offer for every day began, and what was taken of it. */
    dailyWelfare: { since: number | null; taken: number[] }
  }
}

declare module '../world/activities' {
  /** In each of the four: the days taken, and when enough was paid. */
  interface Parts extends Record<FirstRechargeId, { days: number[]; ts: number }> {}
  interface Seen extends Record<FirstRechargeId, { vipExp: number }> {
    dailyWelfare: { state: { times: number; awardNum: number[] } }
  }
}

playerHas(() => ({ dailyWelfare: { since: null, taken: [] } }))

eachHas(...firstRecharges.map((id) => ({ id, entrance: 'firstRecharge' })))
for (const id of firstRecharges)
  activityHas(id, { start: { days: [], ts: 0 }, deed: 'recharge', field: 'vipExp' })

onPaid(({ player, now }) => {
  for (const id of firstRecharges) {
    const round = ownRound(player, id)
    if (!round || doneIn(player, round, 'recharge') < firstRecharge[id].vipExp) continue
    const part = partOf(player, round)
    // The first payment that reaches the threshold sets the time. Later ones leave it, or they
    // would push back the opening of the remaining days.
    part.ts ||= now
    // Goes from 0 to 1 here and to 2 with the first day's claim; `||=` keeps a later payment from
    // turning 2 back into 1.
    player.i.firstRecharge ||= 1
  }
})

export function claimFirstRecharge(
  player: Player,
  now: number,
  id: FirstRechargeId,
  day: number,
): AwardRow[] {
  const round = ownRound(player, id)
  const reward = firstRecharge[id].list[0]!.detail.find((each) => each.id === day)
  if (!round || !reward) throw new Refusal(Status.badParams, '没有这个奖励')
  const part = partOf(player, round)
  if (!part.ts || now < rewardOpens(part.ts, day, player.i.zone)) throw new Refusal(Status.failed, '尚未开启')
  checkClaim(part.days.includes(day))
  part.days.push(day)
  if (id === 'firstRecharge' && day === 1) {
    player.i.firstRecharge = 2
    // The present count becomes the zero point: taken at 3 payment days, the welfare stands at 0
    // now and at 2 once 5 are counted.
    player.dailyWelfare.since = counted(player, 'rechargeDay')
  }
  return give(player, reward.awards)
}

// From the day after the first reward on there is one for each of three more days with a payment.

const WELFARE = 'dailyWelfare'

const timesOf = (player: Player): number => {
  const { since } = player.dailyWelfare
  // Compared with null because 0 is a valid starting count, while null means that the welfare has
  // not begun.
  return since === null ? 0 : counted(player, 'rechargeDay') - since
}

happens({ id: WELFARE })
activityHas(WELFARE, {
  read: (_world, player) => ({ state: { times: timesOf(player), awardNum: player.dailyWelfare.taken } }),
})

export function claimDailyWelfare(player: Player, id: number): AwardRow[] {
  const row = activity.dailyWelfare.list[0]!.detail.find((each) => each.id === id)
  if (!row) throw new Refusal(Status.badParams, '没有这个奖励')
  const { taken } = player.dailyWelfare
  checkClaim(taken.includes(id), timesOf(player) >= row.value1)
  taken.push(id)
  return give(player, row.awards)
}
