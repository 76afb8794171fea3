/**
 * Host timers with a receiver and arguments. They go on in a hidden page, since heartbeats depend on them. Delays
 * longer than a host timer can hold (24.8 days) are chained; the host would fire them at once.
 */
const longest = 2 ** 31 - 1

export interface PendingTimer {
  id: number
  kind: 'timeout' | 'interval'
  ms: number
  fn: (...args: any[]) => unknown
}

interface Timer extends PendingTimer {
  ctx: unknown
  args: unknown[]
  host: ReturnType<typeof globalThis.setTimeout>
}

const timers = new Map<number, Timer>()
let nextId = 1

export function setTimeout<A extends unknown[]>(
  fn: (...args: A) => unknown,
  ctx: unknown,
  ms: number,
  ...args: A
): number {
  return start('timeout', fn, ctx, ms, args)
}

export function setInterval<A extends unknown[]>(
  fn: (...args: A) => unknown,
  ctx: unknown,
  ms: number,
  ...args: A
): number {
  return start('interval', fn, ctx, ms, args)
}

export function clearTimeout(id: number | undefined | null): void {
  const timer = id == null ? undefined : timers.get(id)
  if (!timer) return
  timers.delete(timer.id)
  globalThis.clearTimeout(timer.host)
}

export const clearInterval = clearTimeout

/** What still waits, for leak checks and the debug console. */
export function pendingTimers(): PendingTimer[] {
  return [...timers.values()].map(({ id, kind, ms, fn }) => ({ id, kind, ms, fn }))
}

function start(kind: Timer['kind'], fn: Timer['fn'], ctx: unknown, ms: number, args: unknown[]): number {
  const timer = { id: nextId++, kind, fn, ctx, ms: Math.max(0, ms || 0), args } as Timer
  timers.set(timer.id, timer)
  arm(timer, timer.ms)
  return timer.id
}

function arm(timer: Timer, left: number): void {
  timer.host =
    left > longest
      ? globalThis.setTimeout(() => arm(timer, left - longest), longest)
      : globalThis.setTimeout(() => fire(timer), left)
}

function fire(timer: Timer): void {
  if (timer.kind === 'timeout') timers.delete(timer.id)
  // Armed before the call, so that a throwing callback does not end an interval.
  else arm(timer, Math.max(1, timer.ms))
  timer.fn.apply(timer.ctx, timer.args)
}
