import type { AwardRow } from './tables'

/** What a goal of a competition asks for. */
export enum RushTopTaskType {
  limitTask = 1,
  limitRecharge = 2,
  limitadvertising = 3,
  dailyTask = 4,
  multiLimitTask = 5,
  limitBuy = 6,
}

/** What members of a guild do for an event together; the server knows it by other numbers than the goals of competitions. */
export enum MemberTask {
  none = 0,
  recharge = 1,
  task = 2,
  ad = 3,
}

export type GoalKind = keyof typeof RushTopTaskType

export interface AchievementRow {
  id: number
  value: number
  /** So many members of a guild have to reach it. */
  nums?: number
  /** Counter of a task that has several. */
  type?: string | number
  maxTimes?: number
  awards?: AwardRow[]
  /** What a list shows: title, words and the number of its picture. */
  tip?: string
  desc?: string
  costId?: number
  /** The item on sale, and its price in diamonds. */
  itemId?: number
  cost?: number
}

/** Rows of one kind as a list, of several by their kinds. */
export type AchievementConfig = AchievementRow[] | Partial<Record<GoalKind, AchievementRow[]>>

export type TaggedRow = AchievementRow & { taskType: RushTopTaskType }

/** Says of each row what it asks for. */
export function tagAchievements(config: AchievementConfig | null | undefined): TaggedRow[] {
  if (!config) return []
  const lists = Array.isArray(config) ? { limitTask: config } : config
  return Object.entries(lists).flatMap(([kind, rows]) =>
    rows.map((row) => ({ ...row, taskType: RushTopTaskType[kind as GoalKind] })),
  )
}

/** Where the player's record of a round keeps how far he is, by what the goals ask for. */
export const entryFields = {
  [RushTopTaskType.limitTask]: 'l',
  [RushTopTaskType.limitRecharge]: 'rl',
  [RushTopTaskType.limitadvertising]: 'adl',
  [RushTopTaskType.dailyTask]: 'dl',
  [RushTopTaskType.multiLimitTask]: 'tl',
  [RushTopTaskType.limitBuy]: 'bl',
} as const
