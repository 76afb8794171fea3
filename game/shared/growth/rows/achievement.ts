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

/**
 * How many each step takes, and how that is said. Treasures grow by the first ones. The number stays with its picture; a
 * line comes with the feature that counts its deed.
 */
const deeds: [aId: number, kind: string, goals: number[], name: string, desc: string][] = [
  [1, 'costPhy', [100, 500, 2000], '奔波江湖', '累计消耗{num}点体力'],
  [2, 'furnace', [20, 100, 500], '回炉重造', '累计熔炼{num}件装备'],
  [3, 'monsterLv1', [100, 500, 2000], '牛刀小试', '累计击杀{num}只1-30级小怪'],
  [4, 'lv', [10, 30, 100], '步步登高', '角色等级达到{num}级'],
  [5, 'getBooty', [2, 6, 14], '搜奇览胜', '激活{num}件奇珍'],
  [6, 'formulaPill', [5, 30, 100], '炉火纯青', '累计合成{num}颗丹药'],
  [7, 'worldBoss|30', [5, 20, 100], '斩首行动', '累计击杀{num}次1-30级首领'],
  [8, 'mainTask', [10, 25, 50], '江湖历程', '累计完成{num}个主线任务'],
  [9, 'groupTask', [10, 50, 200], '师门栋梁', '累计完成{num}个门派任务'],
  [10, 'chouka', [10, 100, 500], '博览群书', '累计抽取武学{num}次'],
  [11, 'treasure', [5, 30, 100], '寻珍觅宝', '累计寻宝{num}次'],
  [12, 'pvpWin', [10, 50, 200], '论剑称雄', '累计论剑获胜{num}次'],
  [13, 'escort', [5, 30, 100], '镖行天下', '累计押镖{num}次'],
  [14, 'dailyBoss', [10, 50, 200], '百炼成才', '累计日常历练获胜{num}次'],
  [15, 'boss', [10, 50, 200], '威震四方', '累计击败{num}名首领'],
]

export const achievement = byId(
  deeds.flatMap(([aId, value1, goals, name, desc]) =>
    goals.map(
      (goal, i): AchievementRow => ({
        id: 10 * aId + i + 1,
        aId,
        branch: 1,
        value: String(goal),
        value1,
        isShow: 1,
        name,
        desc,
        awards: [
          { propId: 102, num: 20 * (i + 1) },
          { propId: 109, num: 60 * (i + 1) },
        ],
      }),
    ),
  ),
)
