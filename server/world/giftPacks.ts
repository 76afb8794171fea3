import type { AwardRow } from '../../game/shared/tables'

/** What is sold for a while. The client learns of a pack when it is on sale. */
interface GiftPack {
  id: number
  desc: string
  /** "1" takes money, "2" ingots, "3" an advert. */
  type: '1' | '2' | '3'
  price: number
  recharge_id?: number
  /** How often it can be had, by VIP experience. */
  limit_content: { vipExp: number; totalLimit: number }[]
  awards: AwardRow[]
}

function pack(id: number, desc: string, price: number, totalLimit: number, awards: AwardRow[]): GiftPack {
  return { id, desc, type: '2', price, limit_content: [{ vipExp: 0, totalLimit }], awards }
}

const good = (propId: number, num: number): AwardRow => ({ propId, num })

/** Of the day, the week, the month, and of competitions. */
export const giftPacks: readonly GiftPack[] = [
  pack(1, '每日赠礼', 0, 1, [good(101, 2000), good(175, 5)]),
  pack(2, '每日强化礼包', 60, 3, [good(175, 30)]),
  pack(11, '每周赠礼', 0, 1, [good(101, 10_000), good(172, 10)]),
  pack(12, '每周武学礼包', 200, 3, [good(109, 100), good(172, 40)]),
  pack(21, '每月赠礼', 0, 1, [good(101, 50_000), good(175, 50)]),
  pack(41, '冲榜助力', 0, 1, [good(175, 20)]),
]
