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

/**
 * Each is worth three to five times its price once all its steps are reached. They are offered on different evenings, and on
 * others than packs that come with a level.
 */
export const fund: Record<string, FundRow> = byId([
  fundRow(
    1,
    'levelFund',
    ['lv', 24],
    'lv',
    [20, '102~300'],
    [30, '102~500'],
    [40, '102~600|172~150'],
    [50, '102~700|172~250'],
    [60, '102~980'],
  ),
  fundRow(
    2,
    'skillFund',
    ['skill', 32],
    'skill',
    [10, '102~300|109~1000'],
    [20, '102~400|109~2000'],
    [30, '102~600|109~3000'],
    [40, '102~800|109~4500'],
  ),
  // Places in the weapon's list of grades.
  fundRow(
    3,
    'killFund',
    ['kill', 17],
    'kill',
    [15, '102~300|172~250'],
    [25, '102~400|172~400'],
    [40, '102~600|172~500'],
    [50, '102~800|172~600'],
  ),
  fundRow(
    4,
    'equipFund',
    ['equip', 18],
    'equip',
    [20, '102~300|175~500'],
    [30, '102~400|175~1000'],
    [40, '102~600|175~1500'],
    [50, '102~800|175~2000'],
  ),
  fundRow(
    5,
    'ingotFund',
    ['lv', 33],
    'day',
    [2, '102~300'],
    [4, '102~400'],
    [7, '102~500'],
    [14, '102~700'],
    [30, '102~1100'],
  ),
])
