/*
 * Holds the rewards for reaching each of four payment thresholds, spread over three days. The
 * texts are parsed once, when the module loads, and the key type demands a row for every
 * `FirstRechargeId`.
 */
import { parsePrizes } from '../../prizes'
import type { AwardRow } from '../../tables'
import type { FirstRechargeId } from '../firstRecharge'

interface FirstRechargeRow {
  id: string
  /** What has to be paid, in yuan. */
  vipExp: number
  list: { round: 1; detail: { id: number; awards: AwardRow[] }[] }[]
}

/**
 * Merges into the shared table types, so it adds a type and nothing at run time.
 */
declare module '../../../../framework/data/tables' {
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

/**
 * The first row's `list[0].detail` also feeds the activity of that name, so a change to its days
 * shows there too.
 */
export const firstRecharge: Record<FirstRechargeId, FirstRechargeRow> = {
  firstRecharge: row('firstRecharge', 6, '230001~1|102~60|175~150', '172~100|175~150', '102~60|109~600'),
  secondRecharge: row('secondRecharge', 30, '80111~1|102~100|175~300', '172~150|175~300', '102~150|109~1500'),
  thirdRecharge: row('thirdRecharge', 98, '80112~1|102~300|172~200', '172~300|175~750', '102~400|109~3000'),
  fourthRecharge: row('fourthRecharge', 198, '80114~1|102~600|172~400', '172~500|175~1500', '102~800|505~1'),
}
