/*
 * Sells packs whose price comes back after some days. A purchase takes the price, notes when it is
 * due and gives the contents; a later request returns the price. Both work on the player's own row
 * for the pack in the running round, which moves from offered to bought to paid back and never
 * backwards.
 */
import { type FreeBuyRow, FreeBuyStatus } from '../../../game/shared/offers/freeBuy'
import { freeBuy } from '../../../game/shared/offers/rows/freeBuy'
import { PropId } from '../../../game/shared/propIds'
import { DAY } from '../../../game/shared/time'
import { Refusal, Status } from '../../refusal'
import { activityHas, partOf, runningRound } from '../../world/activities'
import { happens } from '../../world/calendar'
import { give, hold } from '../../world/holdings'
import { opens } from '../../world/modules'
import type { Call, Routes } from '../route'

const FREE_BUY = 'freeBuy'
const packs = freeBuy.freeBuy.list[0]!.detail

// Whoever buys in the last minute has the whole time to fetch his price.
happens({ id: FREE_BUY, weeks: [2], days: [1], at: [0], hours: 7 * 24, awards: 14 * 24 })
declare module '../../world/activities' {
  interface Parts {
    freeBuy: { l: FreeBuyRow[] }
  }
}
opens('freeBuy')
// Each player starts a round with one row for each pack; find relies on that when it looks for the
// bought row.
activityHas(FREE_BUY, {
  start: { l: packs.map(({ id }): FreeBuyRow => ({ id, status: FreeBuyStatus.offered, rebate: 0 })) },
})

/**
 * Buying passes false and is possible only during the 7 days of sale. Fetching the price passes
 * true and so still finds the round in the time for awards.
 */
function find({ world, player, params }: Call, withAwards: boolean) {
  const { l } = partOf(player, runningRound(world, player, FREE_BUY, withAwards))
  const gId = params.int('gId')
  const pack = packs.find(({ id }) => id === gId)
  const bought = l.find(({ id }) => id === gId)
  if (!pack || !bought) throw new Refusal(Status.badParams, '礼包不存在')
  return { l, pack, bought }
}

export const freeBuyRoutes = {
  'ac.fb': (call) => {
    const { l, pack, bought } = find(call, false)
    if (bought.status !== FreeBuyStatus.offered) throw new Refusal(Status.failed, '礼包已购买')
    // A pack with a predecessor opens once that one's status is no longer zero, so bought and paid
    // back both count.
    if (pack.pre && !l.find(({ id }) => id === pack.pre)?.status)
      throw new Refusal(Status.failed, '礼包尚未解锁')
    // It comes back, so it does not count as spent.
    hold(call.player, PropId.gc, pack.price)
    bought.status = FreeBuyStatus.bought
    // With a rebateDay of 3 the price is due exactly 3 * 86400 seconds after the purchase, not at
    // a change of day.
    bought.rebate = call.clock.seconds + pack.rebateDay * DAY
    return { awards: give(call.player, pack.awards) }
  },
  'ac.fr': (call) => {
    const { pack, bought } = find(call, true)
    if (bought.status !== FreeBuyStatus.bought)
      throw new Refusal(Status.failed, bought.status ? '奖励已领取' : '礼包尚未购买')
    if (call.clock.seconds < bought.rebate) throw new Refusal(Status.failed, '尚未到返还时间')
    // Any later request for this pack now fails the status check above, so the price is returned
    // once.
    bought.status = FreeBuyStatus.paidBack
    return { awards: give(call.player, [{ propId: PropId.gc, num: pack.price }]) }
  },
} satisfies Routes
