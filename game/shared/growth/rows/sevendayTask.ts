import type { AwardRow } from '../../tables'
import { type AskedFor, asked } from './asked'
import { byId } from './table'

export interface SevenDayTaskRow {
  id: number
  day: number
  /** Ten times the day and more: badges look for a group by its number alone. */
  group: number
  activity_name: string
  name: string
  value: string
  /** What is measured: something of the player's, or a deed that is counted. */
  value1: string
  sort: number
  tasktype: number
  goto: string
  awards: AwardRow[]
}

/** A box for the points that the tasks give. */
export interface SevenDayBoxRow {
  id: number
  /** The points that it opens with. */
  integration?: number
  score?: number
  item?: number
  isShow?: 0 | 1
  awards: (AwardRow & { platform?: number; isShow?: 0 | 1 })[]
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    sevenday_task: SevenDayTaskRow
    sevenday_task_box: SevenDayBoxRow
  }
}

type Group = [name: string, value1: AskedFor, ...goals: [number, number, number]]

/** Three groups for each day; they can be reached by whoever plays an hour a day. */
const days: [Group, Group, Group][] = [
  [
    ['初出茅庐', 'lv', 8, 12, 16],
    ['江湖历程', 'mainTask', 6, 10, 14],
    ['除恶务尽', 'monster', 50, 150, 300],
  ],
  [
    ['武学精进', 'cardTotalLv', 100, 150, 200],
    ['博采众长', 'chouka', 3, 6, 10],
    ['战力初显', 'battle', 4000, 7000, 10_000],
  ],
  [
    ['神兵利器', 'shenbingLv', 4, 7, 10],
    ['千锤百炼', 'equipTotalLv', 60, 90, 120],
    ['擒贼擒王', 'boss', 10, 20, 30],
  ],
  [
    ['以武会友', 'pvp', 3, 6, 10],
    ['雁塔登高', 'dayantaNum', 5, 10, 20],
    ['固本培元', 'takePill', 20, 50, 100],
  ],
  [
    ['为师分忧', 'groupTask', 5, 10, 20],
    ['奇珍异宝', 'booty', 3, 5, 8],
    ['按图索骥', 'treasure', 3, 6, 10],
  ],
  [
    ['千里走镖', 'escort', 1, 3, 5],
    ['日常历练', 'dailyBoss', 3, 6, 10],
    ['点石成玉', 'gem', 6, 12, 20],
  ],
  [
    ['名动天下', 'lv', 45, 52, 60],
    ['战力超群', 'battle', 18_000, 24_000, 30_000],
    ['奔走四方', 'costPhy', 300, 600, 900],
  ],
]

/** By group and step of the first day; each day a tenth more. */
const prizes: [propId: number, num: number][][][] = [
  [
    [
      [175, 20],
      [172, 5],
    ],
    [[109, 40]],
    [
      [102, 30],
      [137, 1],
    ],
  ],
  [
    [
      [175, 20],
      [172, 5],
    ],
    [[109, 40]],
    [
      [102, 30],
      [137, 1],
    ],
  ],
  [
    [
      [175, 20],
      [172, 5],
    ],
    [[109, 40]],
    [[102, 40]],
  ],
]

export const sevendayTask = byId(
  days.flatMap((groups, before) =>
    groups.flatMap(([activity_name, value1, ...goals], at) =>
      goals.map((goal, step): SevenDayTaskRow => {
        const { desc, tasktype, goto } = asked[value1]
        const day = before + 1
        const group = 10 * day + at + 1
        const value = String(goal)
        return {
          id: 10 * group + step + 1,
          day,
          group,
          activity_name,
          sort: 3 * at + step + 1,
          tasktype,
          name: desc.replace('{num}', value),
          value,
          value1,
          goto,
          awards: prizes[at]![step]!.map(([propId, num]) => ({
            propId,
            num: Math.round((num * (10 + before)) / 10),
          })),
        }
      }),
    ),
  ),
)

const points = [40, 100, 170, 250, 340, 440, 550]
const HAIR = 250001
/** Whoever gave the event its face stands behind it. */
const KNOT = 508

const contents: SevenDayBoxRow['awards'][] = [
  ...[167, 137, 168, 973, 969].map((propId) => [
    { propId: 102, num: 20 },
    { propId, num: 1 },
  ]),
  [{ propId: HAIR, num: 1 }],
  [
    { propId: KNOT, num: 1, isShow: 1 },
    { propId: 102, num: 200 },
  ],
]

export const sevendayTaskBox = byId(
  points.map((integration, at): SevenDayBoxRow => ({ id: at + 1, integration, awards: contents[at]! })),
)
