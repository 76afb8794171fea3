import { ActivityManager } from '../../core/activity/activityManager'
import type { TierActivity } from '../../shared/offers/rows/activity'
import type { ActivityRecord } from '../../shared/userRecord'

/** States of a row's skin: not enough yet, to be taken, taken. */
type TierState = 'state1' | 'state2' | 'state3'

interface Progress {
  record: ActivityRecord
  /** Paid, or days on which something was. */
  value: number
  taken: readonly number[]
}

/** How far the player is in a round that runs or still has awards to give. */
export function progressOf(activity: TierActivity): Progress | undefined {
  const record = ActivityManager.isInActivity(activity)
  const taken = record?.awardExp ?? []
  return record && { record, value: Number(record.vipExp) || 0, taken: taken.map(Number) }
}

export function tierState({ value, taken }: Omit<Progress, 'record'>, goal: number | string): TierState {
  if (value < Number(goal)) return 'state1'
  return taken.includes(Number(goal)) ? 'state3' : 'state2'
}

const order: readonly TierState[] = ['state2', 'state1', 'state3']

/** What can be taken comes first, what was taken last; else rows stay as they are. */
export function sortTiers<Row>(rows: readonly Row[], stateOf: (row: Row) => TierState): Row[] {
  return order.flatMap((state) => rows.filter((row) => stateOf(row) === state))
}
