import { competitionPacks } from '../../game/shared/offers/rows/competitionPacks'
import { eventPacks } from '../../game/shared/offers/rows/eventPacks'
import { type PackRow, type PackSeller, soldPacks } from '../../game/shared/offers/rows/packs'
import { packLimit, packSellers } from '../../game/shared/packLimit'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import { HOUR } from '../../game/shared/time'
import { nextDay, weekOf } from '../clock'
import { Refusal, Status } from '../refusal'
import { activityHas } from '../world/activities'
import { happens, mondayOf } from '../world/calendar'
import { give, take } from '../world/holdings'
import { opens } from '../world/modules'
import { type Player, playerHas } from '../world/player'
import { sells } from '../world/sales'

/** Of the day, the week, the month, of competitions and events. */
export const giftPacks: readonly PackRow[] = [
  ...Object.values(soldPacks).flat(),
  ...competitionPacks,
  ...eventPacks,
]

interface SoldPack {
  id: number
  buyNum: number
  leftNum: number
}

declare module '../world/activities' {
  interface Seen extends Record<PackSeller, { l: SoldPack[]; ext: number }> {}
}
declare module '../world/player' {
  interface Player {
    /** Packs of the day, the week and the month: how often each was taken, and when that begins anew. */
    packs: Record<PackSeller, { ends: number; taken: Record<number, number> }>
  }
}

/** When the offers of a day, a week and a month end. */
const endings: Record<PackSeller, (now: number, zone: number) => number> = {
  dailyGift: nextDay,
  weeklyGift: (now, zone) => mondayOf(weekOf(now, zone) + 1, zone),
  monthlyGift(now, zone) {
    const here = new Date((now + zone * HOUR) * 1000)
    return Date.UTC(here.getUTCFullYear(), here.getUTCMonth() + 1) / 1000 - zone * HOUR
  },
}

const unopened = () => ({ ends: 0, taken: {} })

playerHas(() => ({ packs: { dailyGift: unopened(), weeklyGift: unopened(), monthlyGift: unopened() } }), {
  passing({ packs, i: { zone } }, now) {
    for (const id of packSellers)
      if (now >= packs[id].ends) packs[id] = { ends: endings[id](now, zone), taken: {} }
  },
})

opens('dailyGiftOnoff', 'weeklyGiftOnoff', 'monthlyGiftOnoff')
for (const id of packSellers) {
  happens({ id })
  activityHas(id, {
    start: { l: [], ext: 0 },
    read: (_world, player) => ({
      l: soldPacks[id].map((each) => {
        const buyNum = player.packs[id].taken[each.id] ?? 0
        return {
          id: each.id,
          buyNum,
          leftNum: Math.max(0, packLimit(each.limit_content, player.i.vipExp) - buyNum),
        }
      }),
      ext: player.packs[id].ends,
    }),
  })
  for (const sold of soldPacks[id])
    if (sold.recharge_id)
      sells(sold.recharge_id, {
        check({ player, giftId }) {
          // Each has a good of its own, or a dear one would be had for the price of another.
          if (giftId !== sold.id) throw new Refusal(Status.failed, '礼包不存在')
          checkLimit(player, id, sold)
        },
        deliver({ player }) {
          count(player, id, sold)
          return give(player, sold.awards)
        },
      })
}

function checkLimit({ packs, i }: Player, id: PackSeller, { id: pack, limit_content: tiers }: PackRow): void {
  if ((packs[id].taken[pack] ?? 0) >= packLimit(tiers, i.vipExp))
    throw new Refusal(Status.failed, '已达购买上限')
}

function count({ packs }: Player, id: PackSeller, { id: pack }: PackRow): void {
  packs[id].taken[pack] = (packs[id].taken[pack] ?? 0) + 1
}

/** One that takes no money: `free` ones are asked for apart from those for ingots and adverts. */
export function takePack(player: Player, id: PackSeller, packId: number, isFree: boolean): AwardRow[] {
  const sold = soldPacks[id].find((each) => each.id === packId)
  if (!sold || sold.type === '1' || isFree !== (sold.type === '2' && sold.price === 0))
    throw new Refusal(Status.failed, '礼包不存在')
  checkLimit(player, id, sold)
  if (sold.price) take(player, PropId.gc, sold.price)
  count(player, id, sold)
  return give(player, sold.awards)
}
