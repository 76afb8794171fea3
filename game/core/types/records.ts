import type { ActivityRecord, UserRecord } from '../../shared/userRecord'

export type { UserRecord }
export type ActivityInfo = ActivityRecord

/** Something that is won, bought or given. */
export interface RewardEntry {
  propId: number
  num: number
  /** What it was changed into, and how many of that. */
  toId?: number
  toNum?: number
  tranNum?: number
  /** The item shown in its place. */
  showPropId?: number
  /** Broken down as soon as it was won. */
  eBreak?: unknown
  isNew?: unknown
  [field: string]: unknown
}

/** A level and a main quest that must have been reached. Table rows serve as they are. */
export interface Condition {
  lv?: number
  taskId?: number
}
