import type { WonRow } from '../../shared/tables'
import type { ActivityRecord, UserRecord } from '../../shared/userRecord'

export type { UserRecord }
export type ActivityInfo = ActivityRecord

/** Something that is won, bought or given. */
export interface RewardEntry extends WonRow {
  /** The item shown in its place. */
  showPropId?: number
  /** Of a manual: 1 opened by it, 2 changed into its durability. */
  isActive?: number
  /** Of equipment whose attributes nobody knows yet. */
  entries?: number[]
}

/** A level and a main quest that must have been reached. Table rows serve as they are. */
export interface Condition {
  lv?: number
  taskId?: number
}
