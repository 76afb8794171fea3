import { parsePrizes } from '../../prizes'
import type { AwardRow } from '../../tables'
import { firstRecharge } from './firstRecharge'

/** Shown apart: 1 the prize that a whole stage leads to, 2 something better than the rest of its row. */
export interface ShownAward extends AwardRow {
  isSpecial?: 1 | 2
}

/** What is paid in them, or on how many days, brings a reward at each threshold. */
export type TierActivity =
  'dailyRecharge' | 'rechargeDay' | 'totalRecharge' | 'rechargeMonth' | 'limitRecharge'

/** A reward for whoever gets that far while the round runs. */
export interface TierRow {
  id: number
  value1: number
  /** From so much on it shows at all. */
  unlock: number
  desc: string
  awards: ShownAward[]
}

const missing = '再获得{num}贵客经验可领取'

/** Amount, rewards and, where they differ, from when on the row shows. The last reward may be a special one. */
type Tier = [value1: number, awards: string, more?: { unlock?: number; isSpecial?: 1 | 2 }]

const tiers = (...lines: Tier[]): TierRow[] =>
  lines.map(([value1, text, { unlock = 0, isSpecial } = {}], at) => {
    const awards: ShownAward[] = parsePrizes(text)
    if (isSpecial) awards.unshift({ ...awards.pop()!, isSpecial })
    return { id: at + 1, value1, unlock, desc: missing, awards }
  })

// Amounts are experience of patrons, one for each yuan. Rewards are worth a third of it.

const dailyRecharge = tiers(
  [0, '175~50'],
  [6, '175~50'],
  [30, '172~50|175~100'],
  [98, '102~130|172~100|175~200'],
)

const totalRecharge = tiers(
  [6, '175~50'],
  [30, '172~50|175~100'],
  [98, '102~130|172~100|175~200'],
  [198, '102~260|172~200|175~400'],
  [328, '102~440|172~350|175~600'],
)

/** By days on which something was paid. */
const rechargeDay = tiers(
  [1, '175~50'],
  [3, '172~25|175~75'],
  [5, '172~50|109~300'],
  [7, '102~80|172~50'],
  [10, '102~120|172~75|7104~1'],
)

/** In stages: the last row of each is its prize. */
const rechargeMonth = tiers(
  [6, '175~50'],
  [30, '172~50|175~100'],
  [68, '102~60|172~50|505~1', { isSpecial: 2 }],
  [98, '250001~1', { isSpecial: 1 }],
  [198, '102~260|172~200', { unlock: 98 }],
  [328, '102~300|172~200|230002~1', { unlock: 98, isSpecial: 2 }],
  [648, '80114~1', { unlock: 98, isSpecial: 1 }],
)

const limitRecharge = tiers(
  [0, '175~50'],
  [6, '172~25'],
  [30, '172~50|109~300'],
  [98, '102~130|175~300|230001~1', { isSpecial: 1 }],
)

/** What it takes is spent, not paid; `type` 1 is for an advert, 2 for nothing. */
const limitCost = [
  { id: 1, type: 1, unlock: 0, isSpecial: '', awards: parsePrizes('175~50') },
  { id: 2, type: 2, unlock: 0, isSpecial: '', awards: parsePrizes('175~25') },
  { id: 3, type: 0, unlock: 60, isSpecial: '', awards: parsePrizes('175~50') },
  { id: 4, type: 0, unlock: 300, isSpecial: '', awards: parsePrizes('172~50|175~100') },
  { id: 5, type: 0, unlock: 980, isSpecial: '1', awards: parsePrizes('1510402~1|172~150') },
].map((row) => ({ ...row, desc: '再消耗{num}元宝可领取' }))

/** By days with a payment since the first one; of each only one thing shows. */
const dailyWelfare = tiers([1, '175~100'], [2, '172~50'], [3, '102~60'])

/** The day's gift, and what is said about it: its name, and two lines. */
const firstDays: [awards: string, desc: string][] = [
  ['102~100', '元宝一百|行走江湖，先备盘缠|请少侠收好！'],
  ['175~250', '强化石|五十块奇石，甲利胆壮|尽管去敲打！'],
  ['172~100', '杀气|神兵以此为食|莫饿着了它！'],
  ['1003~3', '培元丸|服下之后，血量长增|良药并不苦口。'],
  ['102~200', '元宝两百|山路过半，添些盘缠|歇一歇再登。'],
  ['7104~1', '明红玉|镶在装备上，攻势更盛|离山顶只差一步！'],
  ['505~1', '神匠宝匣|六件上品，任取其一|山顶风光归你了！'],
]
const sevenDayLogin = firstDays.map(([awards, desc], at) => ({
  id: at + 1,
  day: at + 1,
  desc,
  awards: parsePrizes(awards),
}))

const signs = ['102~20', '175~100', '109~300', '172~50']
/** Every fifth day brings something better. */
const better = ['502~1', '1003~3', '7104~1', '230001~1', '502~2', '250001~1']
const sign = Array.from({ length: 30 }, (_, at) => {
  const special = (at + 1) % 5 === 0
  const awards = special ? better[Math.floor(at / 5)]! : signs[at % signs.length]!
  return { id: at + 1, day: at + 1, special: Number(special), awards: parsePrizes(awards) }
})

const members = (id: number, value: number, awards: string) => ({
  id,
  value,
  desc: `帮会达到${value}人`,
  tasktype: 1,
  awards: parsePrizes(awards),
})
const renamed = (id: number, value: number, awards: string) => ({
  id,
  value,
  desc: `帮会有${value}人使用专属昵称`,
  awards: parsePrizes(awards),
})

const row = <Row extends object>(id: string, detail: Row[], more: object = {}) => ({
  id,
  list: [{ round: 1, ...more, detail }],
})

/** What each activity's round consists of. */
export const activity = {
  sevenDayLogin: row('sevenDayLogin', sevenDayLogin),
  sign: row('sign', sign),
  freeBuy: row('freeBuy', []),
  heroLand: row('heroLand', []),
  rushRank: row('rushRank', [], { activityName: '武林魁首', achievement: [], svRank: [], gift: [] }),
  leagueRename: row('leagueRename', [
    renamed(1, 1, '175~100'),
    renamed(2, 3, '172~50|175~100'),
    renamed(3, 5, '102~60|172~100'),
  ]),
  leagueAssemble: row('leagueAssemble', [
    members(1, 2, '175~100'),
    members(2, 4, '172~50|175~100'),
    members(3, 6, '102~60|172~100'),
  ]),
  firstRecharge: row('firstRecharge', firstRecharge.firstRecharge.list[0]!.detail),
  dailyWelfare: row('dailyWelfare', dailyWelfare),
  dailyRecharge: row('dailyRecharge', dailyRecharge),
  rechargeDay: row('rechargeDay', rechargeDay),
  totalRecharge: row('totalRecharge', totalRecharge),
  rechargeMonth: row('rechargeMonth', rechargeMonth),
  limitRecharge: row('limitRecharge', limitRecharge, { type: 0 }),
  limitCost: row('limitCost', limitCost, { type: 1, cost: '元宝' }),
}
