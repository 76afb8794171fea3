import { now } from '../time/clock'
import { addTick, removeTick } from '../time/frame'
import type { EaseFunction } from '../time/tween'

/** A thrown list runs on for its speed times this many milliseconds, as phones let theirs. */
const glide = 500
/** A throw is over after this many glides; what remains then is less than a pixel. */
const glides = 5
/** Pace at which an edge pulls back. */
const pull = 110
/** The finger's speed is taken over this last stretch of its way. */
const memory = 100
/** Nobody flicks faster; a page that was busy may measure anything. */
const fastest = 10
/** Resting this long before it is lifted, a finger throws nothing. */
const rest = 60
/** The further beyond an edge, the less the content follows: it never gets farther than this. */
const stretch = 600

/** Slower than this, in pixels per millisecond, nobody sees it move any more. */
const crawl = 0.03

const decay: EaseFunction = (t) => (1 - Math.exp(-glides * t)) / (1 - Math.exp(-glides))

/** One axis of a finger scroll: drag, throw, bounce. Subclasses and instances may replace each piece. */
export class TouchScroll {
  bounces = true
  /** Factor of the way beyond the edges; and how far at most, NaN for no limit. */
  bounceRate = 0.5
  bounceLimit = Number.NaN
  /** Factor of the throwing distance; 0 stops where the finger was lifted. */
  throwSpeed = 1
  ease: EaseFunction = decay
  private limit = 0
  private position = 0
  /** Scroll position that belongs to a finger at 0, without the resistance of the edges. */
  private origin = Number.NaN
  private trail: { time: number; at: number }[] = []
  private motion: ((elapsed: number) => boolean) | null = null
  private began = 0
  private steppedAt = 0
  private pace = 0

  constructor(
    private readonly update: (position: number) => void,
    private readonly end: () => void,
  ) {}

  get isPlaying(): boolean {
    return !!this.motion
  }

  /** Moves so that it can be seen: a touch is meant to hold it. */
  get isRunning(): boolean {
    return !!this.motion && this.pace > crawl
  }

  /** The finger was there at that time. */
  start(touchPosition: number, time = now()): void {
    this.stop()
    this.origin = Number.NaN
    this.trail = [{ time, at: touchPosition }]
  }

  move(touchPosition: number, maxScroll: number, scroll: number): void {
    this.limit = Math.max(0, maxScroll)
    // First move, or the position was set by somebody else meanwhile.
    if (Number.isNaN(this.origin) || scroll !== this.position)
      this.origin = this.unresisted(scroll) + (this.trail.at(-1)?.at ?? touchPosition)
    const time = now()
    this.trail.push({ time, at: touchPosition })
    while (this.trail.length > 2 && time - this.trail[0].time > memory) this.trail.shift()
    this.setPosition(this.resisted(this.origin - touchPosition))
  }

  finish(scroll: number, maxScroll: number): void {
    this.limit = Math.max(0, maxScroll)
    this.position = scroll
    const speed = this.fingerSpeed()
    if (scroll < 0 || scroll > this.limit) this.pullBack(speed)
    else this.throwTo(scroll + speed * glide * this.throwSpeed, glide * glides)
  }

  /** Replaceable: where a throw goes and how long it takes. */
  throwTo(target: number, ms: number): void {
    const from = this.position
    let before = from
    let beforeTime = 0
    this.play((elapsed) => {
      const next = elapsed < ms ? from + (target - from) * this.ease(elapsed / ms) : target
      if (next < 0 || next > this.limit) {
        const speed = elapsed > beforeTime ? (next - before) / (elapsed - beforeTime) : 0
        this.setPosition(next < 0 ? 0 : this.limit)
        if (this.bounces) this.pullBack(speed)
        return this.bounces
      }
      before = next
      beforeTime = elapsed
      // The last half pixel would take as long as half the way.
      const done = elapsed >= ms || Math.abs(target - next) < 0.5
      this.setPosition(done ? Math.round(target) : next)
      return !done
    })
  }

  /** Leaves the content where it is. */
  stop(): void {
    this.motion = null
    removeTick(this.step, this)
  }

  dispose(): void {
    this.stop()
    this.trail = []
  }

  /** Runs out beyond the edge as far as the speed carries it, and comes back without swinging. */
  private pullBack(speed: number): void {
    const edge = this.position <= 0 ? 0 : this.limit
    const from = this.position - edge
    const push = this.bounces ? speed + from / pull : from / pull
    this.play((elapsed) => {
      const away = (from + push * elapsed) * Math.exp(-elapsed / pull)
      const done = elapsed > pull && Math.abs(away) < 0.5
      this.setPosition(done ? edge : edge + this.limited(away))
      return !done
    })
  }

  private play(motion: (elapsed: number) => boolean): void {
    this.motion = motion
    this.began = this.steppedAt = now()
    this.pace = Number.POSITIVE_INFINITY
    addTick(this.step, this)
  }

  private step(time: number): boolean {
    const { motion, position } = this
    if (!motion) return false
    const goesOn = motion(time - this.began)
    if (this.motion !== motion) return true
    this.pace = Math.abs(this.position - position) / Math.max(1, time - this.steppedAt)
    this.steppedAt = time
    if (goesOn) return true
    this.stop()
    this.end()
    return true
  }

  private setPosition(position: number): void {
    this.position = position
    this.update(position)
  }

  /** Pixels of scrolling per millisecond. */
  private fingerSpeed(): number {
    const time = now()
    const [first, last] = [this.trail[0], this.trail.at(-1)]
    this.trail = []
    if (!first || !last || first === last || time - last.time > rest) return 0
    const speed = (first.at - last.at) / Math.max(1, last.time - first.time)
    return Math.max(-fastest, Math.min(fastest, speed))
  }

  private resisted(raw: number): number {
    if (raw >= 0 && raw <= this.limit) return raw
    const edge = raw < 0 ? 0 : this.limit
    if (!this.bounces) return edge
    const way = (raw - edge) * this.bounceRate
    return edge + this.limited(way / (1 + Math.abs(way) / stretch))
  }

  private unresisted(position: number): number {
    if (position >= 0 && position <= this.limit) return position
    const edge = position < 0 ? 0 : this.limit
    const way = position - edge
    const rate = this.bounceRate || 1
    return edge + way / (Math.max(0.1, 1 - Math.abs(way) / stretch) * rate)
  }

  private limited(way: number): number {
    const { bounceLimit } = this
    return Number.isNaN(bounceLimit) ? way : Math.max(-bounceLimit, Math.min(bounceLimit, way))
  }
}
