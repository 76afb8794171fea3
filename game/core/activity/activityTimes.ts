import { guard } from '../../../engine/events/failures'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import type { ActivityRecord } from '../../shared/userRecord'
import { serverNow } from '../time/serverClock'
import { type ActivityCallback, type ActivityWatch, ActivityWatches } from './activityWatches'

const timeFields = ['open', 'start', 'end', 'awardEnd']
/** Seconds. Who registers right after the moment still hears of it. */
const grace = 3
/** The server must have reached the moment as well. */
const delayMs = 200
const firstCheckMs = 100

/** Tells when times of activities are reached, each one once, with a single timer for the nearest. */
export class ActivityTimes {
  private readonly watches = new ActivityWatches()
  private timer: Disposable | null = null
  /** When it runs; server milliseconds. */
  private timerAt = Number.POSITIVE_INFINITY

  constructor(private readonly roundsOf: (id: string) => readonly ActivityRecord[]) {}

  /** Timers stand still while a device sleeps; the next sync brings the clock, and with it what was missed. */
  followClock(): void {
    on('server_time_change', this.checkSoon, this)
  }

  add(
    ids: string | readonly string[],
    fields: readonly string[] | null | undefined,
    callback: ActivityCallback,
    context: unknown,
    disposables?: Disposable[] | null,
  ): Disposable {
    const handle = this.watches.add(ids, fields ?? timeFields, callback, context, disposables)
    this.checkAt(serverNow(false) + firstCheckMs)
    return handle
  }

  /** After the times or the clock have changed. */
  checkSoon(): void {
    this.stop()
    if (this.watches.ids.length) this.checkAt(serverNow(false))
  }

  stop(): void {
    this.timer?.dispose()
    this.timer = null
    this.timerAt = Number.POSITIVE_INFINITY
  }

  private checkAt(time: number): void {
    if (!(time < this.timerAt)) return
    this.timer?.dispose()
    this.timerAt = time
    this.timer = setTimeout(this.check, this, Math.max(0, time - serverNow(false)))
  }

  private check(): void {
    this.stop()
    const now = serverNow()
    let next = Number.POSITIVE_INFINITY
    for (const id of this.watches.ids) {
      const rounds = this.roundsOf(id)
      for (const watch of this.watches.of(id)) {
        if (watch.isGone) continue
        const { due, coming } = timesOf(watch, rounds, now)
        watch.told = now
        next = Math.min(next, coming)
        if (due.length) guard(() => watch.callback.call(watch.context, ...due))
      }
    }
    this.checkAt(next * 1000 + delayMs)
  }
}

/** The fields whose times have come since the last check, and the nearest time to come. */
function timesOf({ fields, told }: ActivityWatch, rounds: readonly ActivityRecord[], now: number) {
  const since = told ?? now - grace - 1
  const due = new Set<string>()
  let coming = Number.POSITIVE_INFINITY
  for (const record of rounds)
    for (const field of fields!) {
      const time = record[field as keyof ActivityRecord]
      if (typeof time !== 'number' || time <= since) continue
      if (time <= now) due.add(field)
      else coming = Math.min(coming, time)
    }
  return { due: [...due], coming }
}
