import { now } from '../../../engine/time/clock'
import { addTick, removeTick } from '../../../engine/time/frame'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'

interface HookTimes {
  /** Milliseconds before it starts, and from start to end. */
  delay: number
  time: number
  /** "add": plays by itself whenever the element comes onto the stage. */
  pt: string
}

type State = Record<string, number>
type Target = object

const running = new Set<EntranceHook>()

function stepAll(): void {
  const time = now()
  for (const hook of running) hook.step(time)
  if (!running.size) removeTick(stepAll)
}

/** Brings an element from one state to another. */
abstract class EntranceHook implements Disposable {
  private readonly delay: number
  private readonly ms: number
  readonly pt: string
  private startedAt = 0
  private waiting: Disposable | null = null

  constructor(
    private readonly target: Target,
    { delay, time, pt }: HookTimes,
    private readonly start: State,
    private readonly end: State,
  ) {
    this.delay = Math.trunc(delay)
    this.ms = Math.trunc(time)
    this.pt = pt
    Object.assign(target, start)
  }

  /** From the beginning, whatever it was doing. */
  play(): void {
    this.halt()
    Object.assign(this.target, this.start)
    if (this.delay > 0) this.waiting = setTimeout(this.run, this, this.delay)
    else this.run()
  }

  step(time: number): void {
    const part = (time - this.startedAt) / this.ms
    if (part < 1) {
      const { start, end } = this
      for (const key in end)
        (this.target as State)[key] = start[key]! + (end[key]! - start[key]!) * Math.max(0, part)
      return
    }
    Object.assign(this.target, this.end)
    running.delete(this)
  }

  dispose(): void {
    this.halt()
    Object.assign(this.target, this.end)
  }

  private run(): void {
    this.waiting = null
    this.startedAt = now()
    running.add(this)
    addTick(stepAll)
  }

  private halt(): void {
    this.waiting?.dispose()
    this.waiting = null
    running.delete(this)
  }
}

interface ScaleSettings extends HookTimes {
  /** Whole numbers: what is given as 0.5 counts as 0. */
  from: number
  to: number
}

/** Lets an element grow in. */
export class TweenHook extends EntranceHook {
  constructor(target: { scaleX: number; scaleY: number }, settings: ScaleSettings) {
    const scales = (scale: number) => ({ scaleX: Math.trunc(scale), scaleY: Math.trunc(scale) })
    // Pressed while it grows, it must not come to rest at the scale of that moment.
    Object.assign(target, { __originAniScale__: target.scaleX })
    super(target, settings, scales(settings.from), scales(settings.to))
  }
}

interface MoveSettings extends HookTimes {
  /** How far from its place it starts. */
  fromX: number
  fromY: number
}

const across = ['left', 'horizontalCenter', 'right', 'x']
const down = ['top', 'verticalCenter', 'bottom', 'y']

/** Lets an element slide in. */
export class MoveTweenHook extends EntranceHook {
  constructor(target: object, settings: MoveSettings) {
    const end = { ...placed(target, across, settings.fromX), ...placed(target, down, settings.fromY) }
    const [fromX, fromY] = [Math.trunc(settings.fromX), Math.trunc(settings.fromY)]
    const start = Object.fromEntries(
      Object.entries(end).map(([key, value]) => [key, value + (across.includes(key) ? fromX : fromY)]),
    )
    super(target, settings, start, end)
  }
}

/** The first property that places the element, where it is to be moved at all. */
function placed(target: object, names: readonly string[], by: number): State {
  const own = target as State
  const name = Math.trunc(by) ? names.find((name) => !Number.isNaN(own[name] ?? Number.NaN)) : undefined
  return name ? { [name]: own[name]! } : {}
}
