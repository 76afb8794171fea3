import { clearTimeout, setTimeout } from '../../../engine/time/timers'
import { on } from '../../../framework/runtime/events'
import { serverNow } from './serverClock'

/** Seconds. What is over for longer than this does not happen any more. */
const grace = 1
const soonestMs = 100

const running = new Set<Alarm>()

/** Calls once, at the earliest of the server's times it was set to since it last stopped. */
export class Alarm {
  private at = Number.POSITIVE_INFINITY
  private timer: number | null = null

  constructor(private readonly ring: () => unknown) {}

  set(seconds: number): void {
    if (!(seconds < this.at) || seconds < serverNow() - grace) return
    this.at = seconds
    this.arm()
  }

  stop(): void {
    clearTimeout(this.timer)
    running.delete(this)
    this.at = Number.POSITIVE_INFINITY
  }

  arm(): void {
    clearTimeout(this.timer)
    running.add(this)
    this.timer = setTimeout(this.end, this, Math.max(soonestMs, this.at * 1000 - serverNow(false)))
  }

  private end(): void {
    this.stop()
    this.ring()
  }
}

// Timers stand still while a device sleeps; the next sync brings the clock.
on('server_time_change', () => {
  for (const alarm of running) alarm.arm()
})
