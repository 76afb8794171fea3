import type { Deed } from '../../deeds'
import { FunKey } from '../../funKey'
import type { AwardRow } from '../../tables'
import { TASK_BOXES } from '../kinds'
import { type AskedFor, asked } from './asked'
import { byId } from './table'

/** A task of the day or the week, or a box for the points that they give. */
export interface PeriodTaskRow {
  id: number
  /** Steps of the same task. */
  taskId: number
  /** How often the deed, or how many points. */
  value: string
  /** What is counted; only ever deeds: what a player has become would be done for good after the first week. */
  value1?: Deed
  name?: string
  desc?: string
  tasktype?: number
  /** The function that it needs. */
  openId?: FunKey
  goto?: string
  point?: number
  awards: AwardRow[]
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    daily_task: PeriodTaskRow
    weekly_task: PeriodTaskRow
  }
}

/** `day` and `week`: how often; 0 for not at all. */
type Line = [deed: AskedFor & Deed, day: number, week: number, openId: FunKey, name: string]

/** The server deals out what some feature counts; that has to be enough for all boxes. */
const lines: Line[] = [
  ['monster', 100, 800, FunKey.empty, '除恶务尽'],
  ['boss', 3, 20, FunKey.empty, '擒贼擒王'],
  ['costPhy', 60, 500, FunKey.empty, '奔走四方'],
  ['furnace', 10, 50, FunKey.equipStrength, '百炼成钢'],
  ['buy', 1, 5, FunKey.shop, '互通有无'],
  ['formulaPill', 1, 5, FunKey.danyao, '妙手丹心'],
  ['pvp', 3, 15, FunKey.arena, '以武会友'],
  ['groupTask', 3, 20, FunKey.groupTask, '为师分忧'],
  ['chouka', 1, 10, FunKey.chouka1, '博采众长'],
  ['settle', 1, 7, FunKey.guaji, '闭关苦修'],
  ['treasure', 1, 7, FunKey.xunbao, '按图索骥'],
  ['escort', 1, 5, FunKey.escort, '千里走镖'],
  ['dailyBoss', 3, 15, FunKey.dailyBoss, '日有所进'],
]

const POINTS = 10
const prizes: AwardRow[] = [
  { propId: 175, num: 30 },
  { propId: 109, num: 60 },
  { propId: 172, num: 20 },
]

/** In a week everything is worth so many times a day's. */
const WEEKLY = 5

function tasks(goalIn: (line: Line) => number, times: number): PeriodTaskRow[] {
  return lines.flatMap((line, at): PeriodTaskRow[] => {
    const [value1, , , openId, name] = line
    const goal = goalIn(line)
    if (!goal) return []
    const { propId, num } = prizes[at % prizes.length]!
    const id = at + 1
    const awards = [{ propId, num: num * times }]
    return [
      { id, taskId: id, value: String(goal), value1, name, openId, point: POINTS, awards, ...asked[value1] },
    ]
  })
}

/** At every twenty points. */
const boxes = (contents: [propId: number, num: number][]): PeriodTaskRow[] =>
  contents.map(([propId, num], at) => ({
    id: TASK_BOXES + at + 1,
    taskId: TASK_BOXES,
    value: String(20 * (at + 1)),
    awards: [{ propId, num }],
  }))

export const dailyTask = byId([
  ...tasks(([, day]) => day, 1),
  ...boxes([
    [175, 60],
    [109, 120],
    [167, 1],
    [137, 1],
    [102, 30],
  ]),
])

export const weeklyTask = byId([
  ...tasks(([, , week]) => week, WEEKLY),
  ...boxes([
    [175, 300],
    [109, 600],
    [168, 1],
    [969, 1],
    [102, 150],
  ]),
])

/** Deeds of a day, in turn, but for those that everybody does anyway. */
export const dailyDeeds = lines
  .filter(([deed]) => deed !== 'monster' && deed !== 'costPhy')
  .map(([deed, times, , , name]) => [name, deed, times] as const)
