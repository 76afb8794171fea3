/*
 * Sells gift packs that open for a day when a player's level passes a threshold. Reaching one
 * writes offers into the player's record; the activity block lists them, and the sale handlers
 * registered for each gift check and count against the same record. Expired offers are dropped as
 * time passes.
 */
import { type TimedGiftRow, timedGiftLevels, timedGifts } from '../../game/shared/offers/rows/timedGifts'
import { timedLimit } from '../../game/shared/packLimit'
import { DAY } from '../../game/shared/time'
import { Refusal, Status } from '../refusal'
import { activityHas } from '../world/activities'
import { happens } from '../world/calendar'
import { give } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import { sells } from '../world/sales'

declare module '../world/player' {
  interface Player {
    /** The last level that brought some, and what was offered, by its good. */
    timedGifts: { lv: number; offers: Record<number, { ext: number; bought: number }> }
  }
}

declare module '../world/activities' {
  interface Seen {
    /** `num` can still be bought, until `ext`. */
    timePushGift: { l: { id: number; ext: number; num: number }[] }
  }
}

const ID = 'timePushGift'
/**
 * Groups must be numbered from 1 without gaps, or some thresholds would offer nothing.
 */
const GROUPS = new Set(timedGifts.map(({ Group }) => Group)).size

playerHas(() => ({ timedGifts: { lv: 0, offers: {} } }), {
  passing({ timedGifts: { offers } }, now) {
    for (const [good, { ext }] of Object.entries(offers)) if (now >= ext) delete offers[Number(good)]
  },
})

/** Whoever rises past several levels at once is offered what the last one brings. */
export function offerTimedGifts({ timedGifts: held, i }: Player): void {
  const at = timedGiftLevels.findLastIndex((lv) => lv <= i.mlv)
  // Calls at an unchanged threshold stop here; otherwise they would renew the day and reset
  // `bought`.
  if (at < 0 || timedGiftLevels[at]! <= held.lv) return
  held.lv = timedGiftLevels[at]!
  // Thresholds cycle through the groups: with three groups, the fourth (`at` 3) gives 1 + 3 % 3 =
  // 1 again.
  for (const { Group, rechargeId } of timedGifts)
    if (Group === 1 + (at % GROUPS)) held.offers[rechargeId] = { ext: i.nowTime + DAY, bought: 0 }
}

function left({ timedGifts: { offers }, i }: Player, gift: TimedGiftRow): number {
  const offer = offers[gift.rechargeId]
  // The limit is worked out afresh from `vipExp`, so only purchases are stored.
  return offer ? Math.max(0, timedLimit(gift, i.vipExp) - offer.bought) : 0
}

happens({ id: ID })
activityHas(ID, {
  start: { l: [] },
  read: (_world, player) => ({
    l: timedGifts.flatMap((gift) => {
      const offer = player.timedGifts.offers[gift.rechargeId]
      return offer ? { id: gift.rechargeId, ext: offer.ext, num: left(player, gift) } : []
    }),
  }),
})

for (const gift of timedGifts)
  sells(gift.rechargeId, {
    check({ player }) {
      if (!player.timedGifts.offers[gift.rechargeId]) throw new Refusal(Status.failed, '礼包已过期')
      if (!left(player, gift)) throw new Refusal(Status.failed, '已达购买上限')
    },
    deliver({ player }) {
      const offer = player.timedGifts.offers[gift.rechargeId]
      // An offer may have lapsed since the check; the awards are given all the same, just not
      // counted.
      if (offer) offer.bought++
      return give(player, gift.awards)
    },
  })
