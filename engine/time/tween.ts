import { guard } from '../events/failures'
import { now } from './clock'
import { Ease, type EaseFunction } from './ease'
import { addTick, removeTick } from './frame'

export { Ease, type EaseFunction }

export interface TweenOptions {
  /** The whole chain again and again, each time from the values that it found at first. */
  loop?: boolean
  /** After every step of progress, and before a call that follows it. */
  onChange?: (this: any) => void
  ctx?: unknown
  /** Whether the steps on the way to a value matter just now; the end of each is reached in any case. */
  isSeen?: () => boolean
  /** Values on the way are whole numbers of these, for what costs more than a look: a layout, say. */
  grain?: number
}

interface Step {
  ms: number
  ease: EaseFunction
  names: string[]
  ends: any[]
  /** Read when the step begins. */
  starts: any[]
  call: (() => unknown) | null
}

/** What most tweens move, written by name: browsers find that much quicker than a name that may be any. */
function write(target: any, name: string, value: unknown): void {
  if (name === 'y') target.y = value
  else if (name === 'x') target.x = value
  else if (name === 'alpha') target.alpha = value
  else if (name === 'scaleX') target.scaleX = value
  else if (name === 'scaleY') target.scaleY = value
  else target[name] = value
}

const active = new Set<Tween>()
const byTarget = new Map<object, Set<Tween>>()

/**
 * Start values are read when a step begins; it ends exactly on the end values. Real time, standing still while the page
 * is hidden.
 */
export class Tween {
  private readonly steps: Step[] = []
  private index = 0
  /** Time spent in the current step. */
  private spent = 0
  private begun = false
  private last = playTime()
  private paused = false
  private first: Map<string, unknown> | null = null
  /** Its listener has not heard of the last progress. */
  private untold = false

  constructor(
    private readonly target: any,
    private readonly options: TweenOptions,
  ) {}

  to(props: Record<string, number>, ms: number, ease: EaseFunction = Ease.linear): this {
    return this.add(ms, ease, props, null)
  }

  wait(ms: number): this {
    return this.add(ms, Ease.linear, {}, null)
  }

  call(fn: (...args: any[]) => unknown, ctx?: unknown, args: unknown[] = []): this {
    return this.add(0, Ease.linear, {}, () => fn.apply(ctx, args))
  }

  set(props: Record<string, unknown>): this {
    return this.add(0, Ease.linear, props, null)
  }

  pause(): this {
    this.paused = true
    return this
  }

  resume(): this {
    if (this.paused) this.last = playTime()
    this.paused = false
    return this
  }

  stop(): void {
    if (!active.delete(this)) return
    const mates = byTarget.get(this.target)
    mates?.delete(this)
    if (!mates?.size) byTarget.delete(this.target)
    if (!active.size) removeTick(advanceAll)
  }

  /** Stops it where it leads to, without its calls; one without end has no such place. */
  settle(): void {
    const left = this.options.loop ? [] : this.steps.slice(this.index)
    this.stop()
    for (const step of left) this.reach(step)
  }

  get running(): boolean {
    return active.has(this)
  }

  /** @internal */
  advance(time: number): void {
    if (this.paused) return
    let left = time - this.last
    this.last = time
    let idle = 0
    while (active.has(this)) {
      const step = this.steps[this.index]
      if (!step) {
        // A chain without length would go round for ever within one frame.
        if (!this.options.loop || idle++) break
        this.rewind()
        continue
      }
      if (!this.begun) this.begin(step)
      if (step.ms) idle = 0
      this.spent += left
      if (this.spent < step.ms) {
        this.show(step, step.ease(this.spent / step.ms))
        break
      }
      left = this.spent - step.ms
      this.spent = 0
      this.begun = false
      this.index++
      this.finish(step)
    }
    if (!active.has(this)) return
    this.tell()
    if (this.index >= this.steps.length && !this.options.loop) this.stop()
  }

  private tell(): void {
    if (!this.untold) return
    this.untold = false
    this.options.onChange?.call(this.options.ctx)
  }

  private begin(step: Step): void {
    this.begun = true
    const { target } = this
    step.starts = step.names.map((name) => target[name])
    if (!this.options.loop) return
    this.first ??= new Map()
    step.names.forEach((name, i) => {
      if (!this.first!.has(name)) this.first!.set(name, step.starts[i])
    })
  }

  private show(step: Step, progress: number): void {
    const { names, starts, ends } = step
    const { isSeen, grain } = this.options
    if (isSeen && !isSeen()) return
    if (progress) this.untold = true
    for (let i = 0; i < names.length; i++) {
      const from = starts[i]
      const exact = from + (ends[i] - from) * progress
      const value = grain ? Math.round(exact / grain) * grain : exact
      // What had no number to start from waits for its end value.
      if (!Number.isNaN(value)) write(this.target, names[i], value)
    }
  }

  private reach({ names, ends }: Step): void {
    for (let i = 0; i < names.length; i++) write(this.target, names[i], ends[i])
  }

  private finish(step: Step): void {
    this.reach(step)
    if (!step.call) {
      this.untold = true
      return
    }
    this.tell()
    // The listener may have ended the tween.
    if (active.has(this)) guard(step.call)
  }

  private rewind(): void {
    this.index = 0
    this.first?.forEach((value, name) => {
      if (this.target[name] !== value) this.target[name] = value
    })
  }

  private add(ms: number, ease: EaseFunction, props: Record<string, unknown>, call: Step['call']): this {
    const names = Object.keys(props)
    const ends = names.map((name) => props[name])
    this.steps.push({ ms: Math.max(0, ms || 0), ease, names, ends, starts: [], call })
    if (!active.has(this)) this.start()
    return this
  }

  private start(): void {
    this.last = playTime()
    if (!active.size) addTick(advanceAll)
    active.add(this)
    const mates = byTarget.get(this.target)
    if (mates) mates.add(this)
    else byTarget.set(this.target, new Set([this]))
  }
}

/** Several tweens may run on one object side by side. The target may be any object. */
export function tween(target: object, options: TweenOptions = {}): Tween {
  return new Tween(target, options)
}

/** Cancels everything planned for the target, waits and calls too, and leaves its values where they are. */
export function removeTweens(target: object): void {
  for (const each of byTarget.get(target) ?? []) each.stop()
}

/** Cancels them as well, but leaves the target where they would have brought it. */
export function settleTweens(target: object): void {
  for (const each of byTarget.get(target) ?? []) each.settle()
}

export function pauseTweens(target: object): void {
  for (const each of byTarget.get(target) ?? []) each.pause()
}

export function resumeTweens(target: object): void {
  for (const each of byTarget.get(target) ?? []) each.resume()
}

export function hasTweens(target: object): boolean {
  return byTarget.has(target)
}

/** For leak checks. */
export function activeTweenCount(): number {
  return active.size
}

let heldSince = Number.NaN
let heldTime = 0

/** Time stands still for all tweens: the page is hidden. */
export function holdTweens(hold: boolean): void {
  const held = !Number.isNaN(heldSince)
  if (hold === held) return
  if (!hold) heldTime += now() - heldSince
  heldSince = hold ? now() : Number.NaN
}

function playTime(): number {
  return (Number.isNaN(heldSince) ? now() : heldSince) - heldTime
}

function advanceAll(): void {
  const time = playTime()
  // Tweens that callbacks start meanwhile have no time to make up for and begin in the next frame.
  for (const each of [...active]) if (active.has(each)) guard(() => each.advance(time))
}
