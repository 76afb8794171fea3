import { now } from '../../engine/time/clock'
import { clearTimeout, setTimeout } from '../../engine/time/timers'

type AnyFunction = (...args: any[]) => any

export interface ThrottleOptions {
  /** Wait for a pause of one interval in the calls. */
  debounce?: boolean
  /** Make up for a dropped call at the end of its interval. */
  immediate?: boolean
  /** Called whenever `immediate` puts a call off. */
  fun?: () => void
}

export const functions = {
  not<A extends unknown[]>(fn: (...args: A) => unknown): (...args: A) => boolean {
    return function (this: unknown, ...args) {
      return !fn.apply(this, args)
    }
  },

  once<F extends AnyFunction>(fn: F): F {
    let called = false
    let result: unknown
    return function (this: unknown, ...args: unknown[]) {
      if (!called) {
        called = true
        result = fn.apply(this, args)
      }
      return result
    } as F
  },

  delay(ms: number): Promise<void> {
    return new Promise((resolve) => setTimeout(resolve, null, ms))
  },

  /** What it answers, or nothing if that takes longer. No timer outlives the answer. */
  within<T>(answer: Promise<T>, ms: number): Promise<T | undefined> {
    let timer = 0
    const silence = new Promise<undefined>((resolve) => {
      timer = setTimeout(() => resolve(undefined), null, ms)
    })
    return Promise.race([answer, silence]).finally(() => clearTimeout(timer))
  },

  throttle,
}

/**
 * Drops calls that come within the interval of the last accepted one, which is what guards taps. The clock is the
 * monotonic one: a device clock set back must not lock every button.
 */
export function throttle<F extends AnyFunction>(
  fn: F,
  interval: number,
  options: ThrottleOptions = {},
): (this: any, ...args: Parameters<F>) => void {
  const { debounce, immediate, fun } = options
  let lastRun = Number.NEGATIVE_INFINITY
  let pending = 0

  return function (...args) {
    const time = now()
    const run = () => {
      lastRun = time
      fn.apply(this, args)
    }
    clearTimeout(pending)
    if (!debounce && time - lastRun >= interval) return run()
    if (debounce) pending = setTimeout(run, null, interval)
    else if (immediate) pending = setTimeout(run, null, lastRun + interval - time)
    if (immediate) fun?.()
  }
}
