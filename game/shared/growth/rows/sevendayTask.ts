import type { Deed } from '../../deeds'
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

/** Points for each task. */
export const SEVEN_DAYS_POINTS = 10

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
      [175, 60],
      [172, 25],
    ],
    [[109, 100]],
    [
      [102, 30],
      [137, 1],
    ],
  ],
  [
    [
      [175, 60],
      [172, 25],
    ],
    [[109, 100]],
    [
      [102, 30],
      [137, 1],
    ],
  ],
  [
    [
      [175, 60],
      [172, 25],
    ],
    [[109, 100]],
    [[102, 40]],
  ],
]

/** The task of a day (from 1) that stands at a place of a group (both from 0). */
function taskAt(
  [day, at, step]: [number, number, number],
  activity_name: string,
  value1: AskedFor | 'login',
  goal: number,
): SevenDayTaskRow {
  const { desc, tasktype, goto } = value1 === 'login' ? { desc: LOGIN, tasktype: 3, goto: '' } : asked[value1]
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
    awards: prizes[at]![step]!.map(([propId, num]) => ({ propId, num: Math.round((num * (9 + day)) / 10) })),
  }
}
const LOGIN = '活动期间登录{num}天'

export const sevendayTask = byId(
  days.flatMap((groups, before) =>
    groups.flatMap(([name, value1, ...goals], at) =>
      goals.map((goal, step) => taskAt([before + 1, at, step], name, value1, goal)),
    ),
  ),
)

/** A deed that is asked for each day in its turn, with how often that is on one day. */
export type DailyDeed = readonly [name: string, deed: AskedFor & Deed, times: number]

/** The event once more, for everybody, so by deeds alone. The first group goes through the whole week. */
export function repeatedTasks(deeds: readonly DailyDeed[]): SevenDayTaskRow[] {
  return days.flatMap((_, before) => {
    const day = before + 1
    const goals = [['login', day] as const, ['costPhy', 60 * day] as const, ['monster', 100 * day] as const]
    const whole = goals.map(([deed, goal], step) => taskAt([day, 0, step], '行走江湖', deed, goal))
    const others = [1, 2].flatMap((at) => {
      const [name, deed, times] = deeds[(2 * before + at - 1) % deeds.length]!
      return [1, 2, 3].map((factor, step) => taskAt([day, at, step], name, deed, factor * times))
    })
    return [...whole, ...others]
  })
}

/** Not every task has to be done for the last one. */
const points = [40, 100, 160, 230, 300, 370, 440]
const HAIR = 250001
/** Whoever gave the event its face stands behind it. */
const KNOT = 508
const GEMS = 506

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

/** The sixth holds something else: the hair is worn already. */
export const repeatedBoxes = points.map((score, at): SevenDayBoxRow => {
  const awards = at === 5 ? [{ propId: GEMS, num: 1 }] : contents[at]!
  return { id: at + 1, score, isShow: at === points.length - 1 ? 1 : 0, awards }
})
