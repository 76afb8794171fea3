import { parsePrizes } from '../../prizes'
import type { AwardRow } from '../../tables'
import { DAY } from '../../time'

/** What a price is paid in: money, or ingots, which have three numbers. Any other number is an item's. */
export const MONEY = 1
export const INGOTS = 2

export interface GiftShopRow {
  giftId: number
  /** Server seconds. */
  startTs: number
  endTs: number
  awards: AwardRow[]
  /** Below 0: as many as wished. */
  totalLimit: number
  propId: number
  price: number
  /** What it would cost else. */
  showMoney: number
  discount: number
  /** Names the picture of its title. */
  desc: string
  /** Level of patrons that it takes. */
  vipLv: number
  /** The good that is bought with money. */
  rechargeId?: number
}

type Line = Omit<GiftShopRow, 'startTs' | 'endTs' | 'awards'> & {
  days: [from: number, to: number]
  awards: string
}

const line = (
  giftId: number,
  days: Line['days'],
  awards: string,
  [price, showMoney]: [number, number],
  more: Partial<Line> = {},
): Line => ({
  giftId,
  days,
  awards,
  price,
  showMoney,
  totalLimit: 2,
  propId: INGOTS,
  discount: 5,
  desc: 'xsqglb',
  vipLv: 0,
  ...more,
})

/** Days are those of the week, from 1. */
const lines = [
  line(501, [1, 7], '175~500', [100, 200], { totalLimit: 3, desc: 'qhlb' }),
  line(502, [1, 3], '172~300', [180, 360], { desc: 'sqlb' }),
  line(503, [4, 7], '109~1500', [150, 300], { desc: 'wxlb' }),
  line(504, [5, 7], '102~60|172~100|175~200', [6, 20], {
    totalLimit: 1,
    propId: MONEY,
    rechargeId: 22,
    discount: 3,
  }),
  line(505, [1, 7], '506~1|502~2', [240, 480], { totalLimit: 1, vipLv: 3, desc: 'zplb' }),
  line(506, [1, 7], '485~5', [20, 25], { totalLimit: -1, discount: 8 }),
]

/** The rows of the week that begins then. */
export const giftShopRows = (monday: number): GiftShopRow[] =>
  lines.map(({ days: [from, to], awards, ...row }) => ({
    ...row,
    startTs: monday + (from - 1) * DAY,
    endTs: monday + to * DAY,
    awards: parsePrizes(awards),
  }))

/** Each round has rows of its own, which come with it. */
export const giftShop = { giftShop: { id: 'giftShop', list: [{ round: 1, detail: [] as GiftShopRow[] }] } }
