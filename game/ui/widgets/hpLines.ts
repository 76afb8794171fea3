/** The least speeds, in pixels a millisecond: small losses are seen as well, and great ones do not take for ever. */
const least = { slow: 0.1, fast: 1 }
const runMs = 1000

/**
 * Health as a pile of lines, of which the uppermost is partly filled. A loss within it shows at once and runs out behind
 * the front; a loss of more than that is run through line by line.
 */
export class HpLines {
  /** What the front shows, and what runs out behind it; nothing before the first value. */
  front = Number.NaN
  trail = Number.NaN
  private value = 0
  private maximum = 1
  private lines = 1
  private isSlow = true
  /** Health a millisecond. */
  private speed = 0

  private get line(): number {
    return this.maximum / this.lines
  }

  /** `width`: of a whole line, in pixels. */
  set(value: number, maximum: number, lines: number, width: number): void {
    Object.assign(this, { value, maximum, lines })
    if (Number.isNaN(this.front)) this.front = this.trail = value
    const { line } = this
    this.isSlow = Math.ceil(this.front / line) === Math.ceil(value / line)
    const way = Math.abs((this.isSlow ? this.trail : this.front) - value)
    this.speed = Math.max(way / runMs, ((this.isSlow ? least.slow : least.fast) * line) / width)
  }

  /** True when everything stands where it should. */
  pass(ms: number): boolean {
    const { value, isSlow } = this
    const next = towards(isSlow ? this.trail : this.front, value, this.speed * Math.max(0, ms))
    this.trail = next
    this.front = isSlow ? value : next
    return next === value
  }

  /** Whole lines, the part of the next one, and how far what runs out reaches in it. */
  get shown(): { whole: number; part: number; lost: number; count: number } {
    const { line, front, trail } = this
    const whole = Math.floor(front / line)
    const count = Math.min(this.lines, Math.ceil(trail / line))
    return { whole, part: front / line - whole, lost: Math.min(1, trail / line - whole), count }
  }

  /** Any health at all shows as one percent. */
  get percent(): number {
    const percent = (100 * this.value) / this.maximum
    return percent < 1 ? Math.ceil(percent) : Math.floor(percent)
  }
}

function towards(from: number, to: number, step: number): number {
  return Math.abs(to - from) <= step ? to : from + Math.sign(to - from) * step
}
