/*
 * Sells the packs of a weekly shop, either for something the player holds, through 'ac.af', or for
 * money, through purchases registered with `sells`. Both ways let `findOffer` decide whether a
 * pack can be had, and both count it with `note` in the player's part of the running round.
 */
import { type GiftShopRow, giftShopRows, INGOTS, MONEY } from '../../../game/shared/offers/rows/giftShop'
import { PropId } from '../../../game/shared/propIds'
import { Refusal, Status } from '../../refusal'
import { activityHas, findRunning, partOf, type Round } from '../../world/activities'
import { happens } from '../../world/calendar'
import { give, take } from '../../world/holdings'
import type { Player } from '../../world/player'
import { sells } from '../../world/sales'
import type { World } from '../../world/world'
import type { Routes } from '../route'

const SHOP = 'giftShop'
const MOST_KINDS = 4

// 168 hours are seven days, so a round fills the week.
happens({
  id: SHOP,
  days: [1],
  at: [0],
  hours: 168,
  design: ({ start }) => ({ gift_shop: giftShopRows(start) }),
})
activityHas(SHOP, { start: { l: [] } })

declare module '../../world/activities' {
  interface Parts {
    giftShop: { l: { id: number; buyNum: number }[] }
  }
}
type ShopRound = Round<typeof SHOP>

/** Refuses what this player cannot have now. */
function findOffer(world: World, player: Player, now: number, giftId: number): [GiftShopRow, ShopRound] {
  const round = findRunning(world, SHOP)
  const row = round && giftShopRows(round.start).find((each) => each.giftId === giftId)
  // The start belongs to the offer, the end does not.
  if (!row || now < row.startTs || now >= row.endTs) throw new Refusal(Status.failed, '礼包已下架')
  if (player.i.vip < row.vipLv) throw new Refusal(Status.failed, '贵客等级不足')
  const bought = partOf(player, round).l.find(({ id }) => id === giftId)?.buyNum ?? 0
  // A negative limit means none. With a limit of 2, somebody who has bought 0 or 1 may buy, and
  // with 2 he is refused.
  if (row.totalLimit >= 0 && bought >= row.totalLimit) throw new Refusal(Status.failed, '已达购买上限')
  return [row, round]
}

/**
 * Checks no limit itself, so `findOffer` has to come first.
 */
function note(player: Player, round: ShopRound, giftId: number): void {
  const list = partOf(player, round).l
  const entry = list.find(({ id }) => id === giftId)
  if (entry) entry.buyNum++
  else list.push({ id: giftId, buyNum: 1 })
}

// Start 0 will do here because only ids and awards are used; the times are checked against the
// running round when somebody buys.
for (const { giftId, rechargeId, awards } of giftShopRows(0))
  if (rechargeId)
    sells(rechargeId, {
      check({ world, player, now, giftId: asked }) {
        if (asked !== giftId) throw new Refusal(Status.failed, '礼包不存在')
        findOffer(world, player, now, giftId)
      },
      // Gives the awards even when no round is running any more; only the counting is left out
      // then.
      deliver({ world, player }) {
        const round = findRunning(world, SHOP)
        if (round) note(player, round, giftId)
        return give(player, awards)
      },
    })

export const giftShopRoutes = {
  'ac.af': ({ world, player, params, clock }) => {
    const [row, round] = findOffer(world, player, clock.seconds, params.int('gId'))
    if (row.propId === MONEY) throw new Refusal(Status.failed, '礼包不存在')
    // Payment comes before counting and giving, so if `take` throws, neither of them happens.
    take(player, row.propId >= INGOTS && row.propId <= MOST_KINDS ? PropId.gc : row.propId, row.price)
    note(player, round, row.giftId)
    return { awards: give(player, row.awards) }
  },
} satisfies Routes
