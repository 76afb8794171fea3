import type { PackTiers } from '../../packLimit'
import { packSellers } from '../../packLimit'
import { parsePrizes } from '../../prizes'
import type { AwardRow } from '../../tables'
import { timedGifts } from './timedGifts'

export type PackSeller = (typeof packSellers)[number]

/** What is sold for a while. The client learns what it holds when it is on sale. */
export interface PackRow {
  id: number
  /** A locale key: the client has the words of its language. */
  desc: string
  /** "1" takes money, "2" ingots or nothing, "3" an advert. */
  type: '1' | '2' | '3'
  price: number
  recharge_id?: number
  /** So many tenths of what it is worth. */
  discount?: number
  /** How often it can be had, by VIP experience. */
  limit_content: PackTiers
  awards: AwardRow[]
}

/** Its place in the shop: of packs with one `sort` only one shows, by `number`. */
interface ShownPack extends PackRow {
  sort: number
  number: number
  icon?: number
}

type Place = Pick<ShownPack, 'sort' | 'number'>

/** The icon tells how it is had. */
const pack = (
  id: number,
  desc: string,
  awards: string,
  place: Place,
  { most = 1, ...more }: Pick<PackRow, 'type' | 'price'> & Partial<PackRow> & { most?: number },
): ShownPack => ({
  id,
  desc,
  awards: parsePrizes(awards),
  limit_content: [{ vipExp: 0, totalLimit: most }],
  icon: place.sort,
  ...place,
  ...more,
})

const free = (id: number, desc: string, awards: string) =>
  pack(id, desc, awards, { sort: 1, number: 1 }, { type: '2', price: 0 })

const cheap = (id: number, desc: string, price: number, awards: string) =>
  pack(id, desc, awards, { sort: 2, number: 1 }, { type: '2', price, discount: 5 })

/** The next one shows when the former is bought. With a price of 0 clients would ask for it as for a free one. */
const sold = (id: number, number: number, desc: string, good: number, awards: string) =>
  pack(id, desc, awards, { sort: 3, number }, { type: '1', price: 1, recharge_id: good })

const watched = (id: number, desc: string, most: number, awards: string) =>
  pack(id, desc, awards, { sort: 4, number: 1 }, { type: '3', price: 0, most })

export const soldPacks: Record<PackSeller, readonly ShownPack[]> = {
  dailyGift: [
    free(1, 'main@giftDaily', '175~50'),
    cheap(2, 'main@stonesCheap', 60, '175~300'),
    sold(3, 1, 'main@stonesPack', 61, '102~60|175~300'),
    sold(4, 2, 'main@spiritPack', 62, '102~60|172~100'),
    watched(5, 'main@giftWatched', 2, '175~75'),
  ],
  weeklyGift: [
    free(11, 'main@giftWeekly', '172~50'),
    cheap(12, 'main@spiritCheapWeekly', 200, '172~350'),
    sold(13, 1, 'main@spiritPackWeekly', 71, '102~300|172~500'),
    sold(14, 2, 'main@artsPackWeekly', 72, '102~300|109~3000'),
    watched(15, 'main@giftWatched', 1, '109~300'),
  ],
  monthlyGift: [
    free(21, 'main@giftMonthly', '175~250'),
    cheap(22, 'main@heroCheapMonthly', 500, '172~500|175~1000'),
    sold(23, 1, 'main@heroPackMonthly', 81, '102~980|172~1000|175~2000'),
    watched(24, 'main@giftWatched', 1, '172~50'),
  ],
}

/** Where each stands; `desc` 1: its title comes with the rest. */
export const activityGift = Object.fromEntries([
  ...packSellers.map((id) => {
    const detail = soldPacks[id].map(({ id, sort, number, icon }) => ({ id, sort, number, icon, desc: 1 }))
    return [id, { id, list: [{ round: 1, detail }] }]
  }),
  ['timePushGift', { id: 'timePushGift', list: [{ round: 1, detail: timedGifts }] }],
])
