import { parsePrizes } from '../prizes'
import type { AwardRow } from '../tables'

/** The offers for first payments; all four count from the player's first day. */
export const firstRecharges = ['firstRecharge', 'secondRecharge', 'thirdRecharge', 'fourthRecharge'] as const
export type FirstRechargeId = (typeof firstRecharges)[number]

interface FirstRechargeRow {
  id: string
  /** What has to be paid, in yuan. */
  vipExp: number
  list: { round: 1; detail: { id: number; awards: AwardRow[] }[] }[]
}

declare module '../../../framework/data/tables' {
  interface ConfigTables {
    first_recharge: FirstRechargeRow
  }
}

/** The rewards of three days in a row. */
const row = (id: FirstRechargeId, vipExp: number, ...days: [string, string, string]): FirstRechargeRow => ({
  id,
  vipExp,
  list: [{ round: 1, detail: days.map((awards, at) => ({ id: at + 1, awards: parsePrizes(awards) })) }],
})

export const firstRecharge: Record<FirstRechargeId, FirstRechargeRow> = {
  firstRecharge: row('firstRecharge', 6, '230001~1|102~60|175~30', '172~20|175~30', '102~60|109~120'),
  secondRecharge: row('secondRecharge', 30, '80111~1|102~100|175~60', '172~30|175~60', '102~150|109~300'),
  thirdRecharge: row('thirdRecharge', 98, '80112~1|102~300|172~40', '172~60|175~150', '102~400|109~600'),
  fourthRecharge: row('fourthRecharge', 198, '80114~1|102~600|172~80', '172~100|175~300', '102~800|505~1'),
}

const DAY = 86_400

/**
 * When the reward of a day can be taken, by the second of the payment: the first at once, each later one with the last
 * second of the day before it, where the server is.
 */
export function rewardOpens(paidAt: number, day: number, zoneHours: number): number {
  if (day <= 1) return paidAt
  const ahead = zoneHours * 3600
  return (Math.floor((paidAt + ahead) / DAY) + day - 1) * DAY - ahead - 1
}
