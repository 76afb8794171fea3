import { guard } from '../events/failures'
import { now } from './clock'

/** True asks for another frame at once, even where the frame rate would skip it. */
export type TickFunction = (now: number) => boolean | void

interface Tick {
  fn: TickFunction
  ctx: unknown
  removed: boolean
}

interface Deferred {
  fn: (...args: any[]) => unknown
  ctx: unknown
  args: unknown[]
}

let ticks: Tick[] = []
let deferred: Deferred[] = []
let beforeDrawing: Deferred[] = []

/** What the display and the layout do in a frame; they put themselves here, so that time needs neither. */
export const frameSteps = {
  enterFrame: (_now: number): void => {},
  validate: (): void => {},
  draw: (): void => {},
}

export function addTick(fn: TickFunction, ctx?: unknown): void {
  if (!ticks.some((tick) => tick.fn === fn && tick.ctx === ctx))
    ticks = [...ticks, { fn, ctx, removed: false }]
}

export function removeTick(fn: TickFunction, ctx?: unknown): void {
  const tick = ticks.find((each) => each.fn === fn && each.ctx === ctx)
  if (!tick) return
  tick.removed = true
  ticks = ticks.filter((each) => each !== tick)
}

/** What runs in every frame now, for leak checks. */
export const tickNames = (): string[] =>
  ticks.map(({ fn, ctx }) => `${ctx?.constructor.name ?? ''} ${fn.name}`).sort()

/** Runs the function just before the next frame is drawn; a call made during that pass waits for the frame after. */
export function callLater<A extends unknown[]>(fn: (...args: A) => unknown, ctx?: unknown, ...args: A): void {
  deferred.push({ fn, ctx, args })
}

/**
 * Runs the function after the deferred calls of the next drawn frame, also when it is asked for by one of them: what is
 * about to be shown for the first time gets its first looks here.
 */
export function beforeDraw(fn: () => unknown, ctx?: unknown): void {
  beforeDrawing.push({ fn, ctx, args: [] })
}

/**
 * One frame: ticks, the stage's frame event, layout, deferred calls, layout again, drawing. One callback's failure
 * is reported and does not keep the others from running. Gives true when a tick asked for another frame at once.
 */
export function runFrame(draw = true): boolean {
  const time = now()
  let asked = false
  for (const tick of ticks) {
    if (tick.removed) continue
    guard(() => {
      if (tick.fn.call(tick.ctx, time) === true) asked = true
    })
  }
  guard(() => frameSteps.enterFrame(time))
  guard(frameSteps.validate)
  const calls = deferred
  deferred = []
  runAll(calls)
  const last = beforeDrawing
  beforeDrawing = []
  runAll(last)
  if (draw) guard(frameSteps.draw)
  return asked
}

function runAll(calls: Deferred[]): void {
  for (const call of calls) guard(() => call.fn.apply(call.ctx, call.args))
  if (calls.length) guard(frameSteps.validate)
}
