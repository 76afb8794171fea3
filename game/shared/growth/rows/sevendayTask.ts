import type { AwardRow } from '../../tables'
import { Goto } from './goto'
import { byId } from './table'

export interface SevenDayTaskRow {
  id: number
  day: number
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

type Task = [name: string, value1: string, value: number, goto: number]

/** Three for each day, each day with its own theme. */
const days: [theme: string, tasks: Task[]][] = [
  [
    '初入江湖',
    [
      ['等级达到{v}级', 'lv', 10, Goto.world],
      ['完成{v}个主线任务', 'mainTask', 5, Goto.questPerson],
      ['击败{v}名敌人', 'monster', 50, Goto.world],
    ],
  ],
  [
    '武学精进',
    [
      ['六门武学总等级达到{v}级', 'cardTotalLv', 30, Goto.skill],
      ['抽取武学{v}次', 'chouka', 5, Goto.skill],
      ['战力达到{v}', 'battle', 5000, Goto.head],
    ],
  ],
  [
    '神兵利器',
    [
      ['神兵达到{v}级', 'shenbingLv', 3, Goto.world],
      ['装备强化总等级达到{v}级', 'equipTotalLv', 60, Goto.world],
      ['六个部位均穿戴{v}级装备', 'equipUseingLv', 10, Goto.world],
    ],
  ],
  [
    '论剑华山',
    [
      ['参加论剑{v}次', 'pvp', 5, Goto.home],
      ['论剑获胜{v}次', 'pvpWin', 3, Goto.home],
      ['大雁塔通过{v}层', 'dayantaNum', 10, Goto.home],
    ],
  ],
  [
    '侠骨丹心',
    [
      ['服用丹药{v}颗', 'takePill', 10, Goto.bag],
      ['完成门派任务{v}次', 'groupTask', 5, Goto.group],
      ['结交好友{v}名', 'friend', 3, Goto.head],
    ],
  ],
  [
    '纵横四海',
    [
      ['完成押镖{v}次', 'escort', 3, Goto.home],
      ['寻宝{v}次', 'treasure', 10, Goto.home],
      ['完成悬赏{v}次', 'bounty', 3, Goto.home],
    ],
  ],
  [
    '名动天下',
    [
      ['等级达到{v}级', 'lv', 40, Goto.world],
      ['战力达到{v}', 'battle', 20_000, Goto.head],
      ['日常历练获胜{v}次', 'dailyBoss', 10, Goto.home],
    ],
  ],
]

export const sevendayTask = byId(
  days.flatMap(([theme, tasks], at) =>
    tasks.map(([name, value1, value, goto], i): SevenDayTaskRow => {
      const day = at + 1
      return {
        id: 100 * day + i + 1,
        day,
        group: i + 1,
        activity_name: theme,
        sort: i + 1,
        tasktype: 1,
        name: name.replace('{v}', String(value)),
        value: String(value),
        value1,
        goto: String(goto),
        awards: [
          { propId: 102, num: 20 + at * 10 },
          { propId: 175, num: 10 + at * 5 },
        ],
      }
    }),
  ),
)
