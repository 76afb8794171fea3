import type { Disposable } from '../../framework/runtime/disposable'
import { put } from '../../framework/runtime/events'
import { setTimeout } from '../../framework/runtime/timers'
import { findActivity } from '../core/activity/activityList'
import { type EventRow, events } from '../core/activity/eventCatalogue'
import { FunUnlockManager } from '../core/gates/funUnlock'
import { isGmMode } from '../core/session/accountFlags'
import { onSessionEnd } from '../core/session/onSessionEnd'
import { serverNow } from '../core/time/serverClock'
import { disposeNull } from '../core/view/delays'
import type { ActivityRecord } from '../shared/userRecord'

declare module '../../framework/runtime/events' {
  interface BusEvents {
    event_open_change: true
  }
}

const delegates = new Map<string, TimedEventDelegate>()

/** Answers for one large event outside its own screens, and tells when the answer changes. */
export class TimedEventDelegate {
  static readonly types: readonly string[] = events.map(({ type }) => type)

  /** Always the same one; nothing for events that are not announced this way. */
  static getDelegate(type: string): TimedEventDelegate | undefined {
    const known = delegates.get(type)
    const event = known ? undefined : events.find((each) => each.type === type)
    if (!event) return known
    const delegate = new TimedEventDelegate(event)
    delegates.set(type, delegate)
    return delegate
  }

  /** As of the last question whether it is open, or as the schedule has it. */
  activityInfo: ActivityRecord | undefined
  private change: Disposable | null = null

  private constructor(private readonly event: EventRow) {}

  get type(): string {
    return this.event.type
  }

  isCross(): boolean {
    return this.event.isCross
  }

  isShowOnRemind(): boolean {
    return true
  }

  isShowOnPanel(): boolean {
    return false
  }

  get iconUrl(): string {
    return `icon_activity_${this.event.icon}_png`
  }

  getRedFun(): string {
    return this.event.red
  }

  /** Most count from their announcement on. Listeners of "event_open_change" ask again, and so the next change is told. */
  isOpen(): boolean {
    this.dispose()
    const { activity, key, freeIn, fromStart } = this.event
    if (key && !freeIn?.includes('strip') && !isGmMode() && !FunUnlockManager.i.isOpen(key)) return false
    const record = findActivity(activity)
    this.activityInfo = record
    if (!record) return false
    const { start, end, awardEnd = end } = record
    const now = serverNow()
    if (now >= awardEnd) return false
    const isAwaited = !!fromStart && now < start
    this.tellAfter((isAwaited ? start : awardEnd) - now, !isAwaited)
    return !isAwaited
  }

  dispose(): void {
    this.change = disposeNull(this.change)
  }

  private tellAfter(seconds: number, isEnd: boolean): void {
    const tell = () => {
      put('event_open_change')
      if (isEnd) put('Activity_Over')
    }
    this.change = setTimeout(tell, null, (seconds + 1) * 1000)
  }

  /** 01:02:05, with as many hours as there are. */
  getleftTime(seconds: number): string {
    const whole = Math.trunc(seconds)
    return [Math.floor(whole / 3600), Math.floor(whole / 60) % 60, whole % 60].map(this.fixNum).join(':')
  }

  fixNum(n: number): string {
    return n > 9 ? String(n) : `0${n}`
  }
}

onSessionEnd(() => {
  for (const delegate of delegates.values()) {
    delegate.dispose()
    delegate.activityInfo = undefined
  }
})
