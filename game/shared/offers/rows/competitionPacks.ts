import type { AwardRow } from '../../tables'
import type { PackRow } from './packs'

/** The good that pays for those that cost money, and how many competitions there are. */
export const COMPETITION_GOOD = 21
const COMPETITIONS = 8

const good = (propId: number, num: number): AwardRow => ({ propId, num })

function pack(id: number, desc: string, price: number, totalLimit: number, awards: AwardRow[]): PackRow {
  return { id, desc, type: '2', price, limit_content: [{ vipExp: 0, totalLimit }], awards }
}

/** Sold while competitions run. */
export const competitionPacks: readonly PackRow[] = [
  pack(41, '冲榜助力', 0, 1, [good(175, 100)]),
  { ...pack(43, '观影有礼', 0, 2, [good(140, 1), good(101, 3000)]), type: '3' },
  { ...pack(44, '双倍礼包', 120, 3, [good(140, 4), good(175, 100)]), discount: 6 },
  { ...pack(45, '武学礼包', 300, 2, [good(109, 1000), good(172, 300), good(140, 2)]), discount: 5 },
  // Each competition has one of its own: an order tells the pack, but not what it was sold with.
  ...Array.from({ length: COMPETITIONS }, (_, at): PackRow => {
    const sold = pack(51 + at, '冲榜礼包', 0, 1, [good(102, 120), good(140, 5), good(109, 500)])
    const limit_content = [...sold.limit_content, { vipExp: 100, totalLimit: 3 }]
    return { ...sold, type: '1', recharge_id: COMPETITION_GOOD, limit_content, discount: 4 }
  }),
]
