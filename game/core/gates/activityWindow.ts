import type { Disposable } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { findActivity } from '../activity/activityList'
import type { RoundOf } from '../net/replies'
import { onSessionEnd } from '../session/onSessionEnd'
import { serverNow } from '../time/serverClock'
import { isEntranceOpen } from './entrances'

export interface WindowOptions<Id extends string = string> {
  /** Stays open until its last award. */
  untilAwards?: boolean
  condition?: (record: RoundOf<Id>) => boolean
  /** What "Activity_Over" is put with. */
  endKey?: string
}

/** Listed activities are open until their end; the server lists them when their time has come. */
export function isWindowOpen<Id extends string>(id: Id, options: WindowOptions<Id> = {}): boolean {
  const { untilAwards, condition, endKey = id } = options
  const record = findActivity(id)
  if (!record || !isEntranceOpen(id) || (condition && !condition(record))) return false
  const end = ((untilAwards && record.awardEnd) || record.end) * 1000
  if (end <= serverNow(false)) return false
  if (endings.get(endKey)?.end !== end) announceEnd(endKey, end)
  return true
}

const endings = new Map<string, { end: number; timer: Disposable }>()

function announceEnd(key: string, end: number): void {
  endings.get(key)?.timer.dispose()
  const tell = () => {
    endings.delete(key)
    putActivityOver(key)
  }
  endings.set(key, { end, timer: setTimeout(tell, null, end - serverNow(false) + 100) })
}

/** Timers stand still while a device sleeps; the next sync brings the clock. */
export function followClock(): void {
  on('server_time_change', () => {
    for (const [key, { end }] of endings) announceEnd(key, end)
  })
}

onSessionEnd(() => {
  for (const { timer } of endings.values()) timer.dispose()
  endings.clear()
})

/** Views that show an activity read it anew. */
export function putActivityOver(activityId?: string): void {
  put('Activity_Over', activityId)
}
