import { byId } from '../../growth/rows/table'
import { parsePrizes } from '../../prizes'
import type { FundRow } from '../../tables'
import type { FundType } from '../funds'

/** Targets of a fund's steps, each with its rewards. */
type Step = [target: number, awards: string]

const fundRow = (
  id: number,
  activityName: FundType,
  [push, pushValue]: [string, number],
  type: string,
  ...steps: Step[]
): FundRow => ({
  id,
  recharge: 90 + id,
  push,
  pushValue,
  order: id,
  activityName,
  detail: steps.map(([target, awards], at) => ({
    uniqId: 100 * id + at + 1,
    type,
    type_value: target,
    awards: parsePrizes(awards),
  })),
})

/** Each is worth three to five times its price once all its steps are reached. */
export const fund: Record<string, FundRow> = byId([
  fundRow(
    1,
    'levelFund',
    ['lv', 20],
    'lv',
    [20, '102~300'],
    [30, '102~500'],
    [40, '102~600|172~30'],
    [50, '102~700|172~50'],
    [60, '102~980'],
  ),
  fundRow(
    2,
    'skillFund',
    ['skill', 10],
    'skill',
    [10, '102~300|109~200'],
    [20, '102~400|109~400'],
    [30, '102~600|109~600'],
    [40, '102~800|109~900'],
  ),
  // Places in the weapon's list of grades.
  fundRow(
    3,
    'killFund',
    ['kill', 15],
    'kill',
    [15, '102~300|172~50'],
    [25, '102~400|172~80'],
    [40, '102~600|172~100'],
    [50, '102~800|172~120'],
  ),
  fundRow(
    4,
    'equipFund',
    ['equip', 20],
    'equip',
    [20, '102~300|175~100'],
    [30, '102~400|175~200'],
    [40, '102~600|175~300'],
    [50, '102~800|175~400'],
  ),
  fundRow(
    5,
    'ingotFund',
    ['lv', 15],
    'day',
    [2, '102~300'],
    [4, '102~400'],
    [7, '102~500'],
    [14, '102~700'],
    [30, '102~1100'],
  ),
])
