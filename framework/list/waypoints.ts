/** How far a layout has come on its way along the items: the cell of the last one, and the lines until then. */
export interface Walk {
  left: number
  top: number
  right: number
  bottom: number
  /** Items of the running line. */
  inLine: number
  rows: number
  columns: number
  /** How far the items so far go in the direction in which the list grows. */
  reach: number
}

const stride = 64

/** Points from which later walks go on, so that the way to the end of a long list is not walked on every pass. */
export class Waypoints {
  private points: Walk[] = []
  /** Sizes have changed behind the walk under way: it goes on from where those items no longer end. */
  private astray = false
  private settings: readonly unknown[] = []

  /** Other margins, gaps or widths move everything. */
  useSettings(settings: readonly unknown[]): void {
    if (settings.some((value, i) => value !== this.settings[i])) this.points = []
    this.settings = settings
  }

  /** The last point before which no item reaches the position, and the item that follows it. */
  before(position: number, count: number): { index: number; walk: Walk } | null {
    this.astray = false
    let low = 0
    let high = Math.min(this.points.length, Math.ceil(count / stride))
    while (low < high) {
      const middle = (low + high) >> 1
      if (this.points[middle].reach <= position) low = middle + 1
      else high = middle
    }
    const found = low - 1
    return found > 0 ? { index: found * stride, walk: { ...this.points[found] } } : null
  }

  /** Called before each item. */
  pass(index: number, walk: Walk): void {
    if (!this.astray && index === this.points.length * stride) this.points.push({ ...walk })
  }

  /** This item, or what stands there, has another size. */
  forget(index: number): void {
    this.astray = true
    this.points.length = Math.min(this.points.length, Math.floor(index / stride) + 1)
  }
}
