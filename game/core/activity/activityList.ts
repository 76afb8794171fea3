import { getCache } from '../../../framework/data/cache'
import type { ActivityRecord } from '../../shared/userRecord'
import { recordsIn } from '../net/getBlock'
import type { RoundOf } from '../net/replies'
import { isGmMode } from '../session/accountFlags'
import { serverNow } from '../time/serverClock'

/** The server's list as it stands. Where several rounds of an activity overlap, the first one counts. */
export function getActivities(): ActivityRecord[] {
  return recordsIn(getCache<ActivityRecord[] | undefined>('Activity.getList', 'l'))
}

/** Of several rounds the one that runs, else the only one there is, whatever the time. */
export function currentRound(rounds: readonly ActivityRecord[]): ActivityRecord | undefined {
  if (rounds.length < 2) return rounds[0]
  const now = serverNow()
  return rounds.find(({ open, start, awardEnd, end }) => (open || start) <= now && now < (awardEnd || end))
}

/** Operations accounts see everything as open, so for them only a running round says anything. */
export function findActivity<const Id extends string>(id: Id): RoundOf<Id> | undefined
export function findActivity(id: number): ActivityRecord | undefined
export function findActivity(): ActivityRecord[]
export function findActivity(id?: string | number): ActivityRecord | ActivityRecord[] | undefined {
  if (id === undefined) return getActivities()
  const isGm = isGmMode()
  return getActivities().find(
    (record) => String(record.id) === String(id) && (!isGm || isBetween(record.open || record.start, record)),
  )
}

export function findRunningActivity(id: string): ActivityRecord | undefined {
  return getActivities().find((record) => record.id === id && isBetween(record.start, record))
}

function isBetween(start: number, { awardEnd, end }: ActivityRecord): boolean {
  const now = serverNow()
  return start < now && now < (awardEnd || end)
}

type Subject = ActivityRecord | string | string[] | null | undefined

/** Whether it, or one of several, runs now. The flags choose the longer times: from its opening, until its last award. */
export function isActivityOpen(subject: Subject, useOpen = false, useAwardEnd = false): boolean {
  if (Array.isArray(subject))
    return getActivities().some(
      (record) => subject.includes(record.id) && isActivityOpen(record, useOpen, useAwardEnd),
    )
  const record = typeof subject === 'string' ? findActivity(subject) : subject
  if (!record) return false
  const from = (useOpen && record.open) || record.start
  const until = (useAwardEnd && record.awardEnd) || record.end
  const now = serverNow()
  return from <= now && now < until
}
