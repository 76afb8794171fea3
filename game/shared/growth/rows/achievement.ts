import type { AwardRow } from '../../tables'
import { byId } from './table'

export interface AchievementRow {
  id: number
  /** Steps of one deed belong together; a deed may have several branches. */
  aId: number
  branch: number
  value: string
  /** The deed, as it is counted. */
  value1: string
  name: string
  desc: string
  awards: AwardRow[]
  isShow: 0 | 1
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    achievement: AchievementRow
  }
}

/** The deeds that treasures grow by, how many of them each step takes, and how that is said. */
const deeds: [kind: string, goals: number[], name: string, desc: string][] = [
  ['costPhy', [100, 500, 2000], '奔波江湖', '累计消耗{v}点体力'],
  ['furnace', [20, 100, 500], '回炉重造', '累计熔炼{v}件装备'],
  ['monsterLv1', [100, 500, 2000], '牛刀小试', '累计击杀{v}只1-30级小怪'],
  ['lv', [10, 30, 100], '步步登高', '角色等级达到{v}级'],
  ['getBooty', [2, 6, 14], '搜奇览胜', '激活{v}件奇珍'],
  ['formulaPill', [5, 30, 100], '炉火纯青', '累计合成{v}颗丹药'],
  ['worldBoss|30', [5, 20, 100], '斩首行动', '累计击杀{v}次30级首领'],
]

const steps = ['初成', '有成', '大成']

export const achievement = byId(
  deeds.flatMap(([value1, goals, name, desc], at) =>
    goals.map((goal, i): AchievementRow => {
      const value = String(goal)
      return {
        id: 10 * (at + 1) + i + 1,
        aId: at + 1,
        branch: 1,
        value,
        value1,
        isShow: 1,
        name: `${name}·${steps[i]}`,
        desc: desc.replace('{v}', value),
        awards: [
          { propId: 102, num: 20 * (i + 1) },
          { propId: 109, num: 30 * (i + 1) },
        ],
      }
    }),
  ),
)
