export const PITCH = 150
/** The two rows lie so far above and below the middle. */
export const ROW = 100

const START = 5
/** Above this many milliseconds a step it only becomes shorter. */
const SLOWEST = 150
const SHORTER = 5
const [SHORTEST, SHORTEST_BELOW] = [30, 20]
/** So near to the middle the prize stops. */
const NEAR = 25

/**
 * Icons go round: along the upper row to the left, along the lower one to the right. Each step takes them one gap further and
 * more time than the one before; in the end they creep until the prize lies in the middle below. Without one they never stop.
 */
export class Reel {
  /** Milliseconds that the present step takes. */
  stepTime = START
  /** Steps begun so far. */
  steps = 0
  isOver = false
  private gap = PITCH
  private left = 0
  private way = 0

  constructor(
    readonly count: number,
    readonly prize: number,
  ) {}

  /** Where an icon is, from the middle of the reel. */
  placeOf(icon: number): { x: number; y: number } {
    const half = (this.count / 2) * PITCH
    const start = half - (icon + 1) * PITCH
    const along = (((start + this.way) % (2 * half)) + 2 * half) % (2 * half)
    const isUpper = along < half
    return { x: isUpper ? half / 2 - along : along - 1.5 * half, y: isUpper ? -ROW : ROW }
  }

  get isCreeping(): boolean {
    return this.prize >= 0 && this.stepTime > SLOWEST
  }

  private get length(): number {
    return this.isCreeping ? SLOWEST : this.stepTime
  }

  advance(ms: number): void {
    for (let rest = ms; rest > 0 && !this.isOver; ) {
      if (this.left <= 0) this.beginStep()
      if (this.isOver) return
      const part = Math.min(rest, this.left)
      this.way += (this.gap * part) / this.length
      this.left -= part
      rest -= part
    }
  }

  private beginStep(): void {
    this.steps++
    if (!this.isCreeping) this.stepTime += this.stepTime <= 50 ? 2 : 5
    else {
      const { x, y } = this.placeOf(this.prize)
      const isBelow = y > 0
      this.isOver = isBelow && Math.abs(x) < NEAR
      this.gap = Math.max(isBelow ? SHORTEST_BELOW : SHORTEST, this.gap - SHORTER)
    }
    this.left = this.length
  }
}
