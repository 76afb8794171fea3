import { parsePrizes } from '../../prizes'
import type { AwardRow } from '../../tables'

/** A pack that is offered for a day when somebody reaches a level. Three of them make a group, which shows as a page. */
export interface TimedGiftRow {
  id: number
  /** The good that pays for it. */
  rechargeId: number
  Group: number
  /** What the page is called, and what is said there. */
  desc: string
  NPCtalk: string
  awards: AwardRow[]
  /** What it is worth, in percent of its price. */
  CostPer: string
  /** "98|1": one for whoever has paid that much or less, `totalLimit` for others. */
  vipExpTotalLimit: string
  totalLimit: number
}

type Packs = [awards: string, worth: string][]

const group = (Group: number, desc: string, NPCtalk: string, packs: Packs): TimedGiftRow[] =>
  packs.map(([awards, CostPer], at) => {
    const id = 3 * (Group - 1) + at + 1
    const limits = { vipExpTotalLimit: '98|1', totalLimit: 2 }
    return {
      id,
      rechargeId: 3000 + id,
      Group,
      desc,
      NPCtalk,
      awards: parsePrizes(awards),
      CostPer,
      ...limits,
    }
  })

export const timedGifts: readonly TimedGiftRow[] = [
  ...group(1, '锻兵礼盒', '兵甲不利，如何闯荡江湖？这几箱好料，只留你一日。', [
    ['102~60|175~300', '300'],
    ['102~300|175~1000|172~200', '310'],
    ['102~680|175~2000|172~500|1003~3', '350'],
  ]),
  ...group(2, '杀气礼盒', '刀口舔血的买卖，我只做一日。过了今夜，概不相认。', [
    ['102~60|172~100', '300'],
    ['102~300|172~500', '300'],
    ['102~680|172~1000|175~1000|502~1', '350'],
  ]),
  ...group(3, '武学礼盒', '这几卷心得我留着无用，赠与有缘人。明日此时，我便远行。', [
    ['102~60|109~1000', '300'],
    ['102~300|109~3000|172~100', '320'],
    ['102~680|109~7500|172~400|7104~1', '350'],
  ]),
]

/** Levels that bring a group each; the groups take turns. */
export const timedGiftLevels = [12, 20, 30, 40, 55] as const
