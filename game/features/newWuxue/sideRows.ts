import type { DisplayObject } from '../../../engine/display/displayObject'
import { Ease, removeTweens, tween } from '../../../engine/time/tween'
import type { Disposable } from '../../../framework/runtime/disposable'

interface Motion {
  /** Where rows come from and go to, beside their places. */
  away: number
  /** Milliseconds until a row stands. */
  arrive: number
}

/** Rows of a page that come one after the other when the chart has turned to them, and go when it turns away. */
export class SideRows implements Disposable {
  private readonly places: number[]
  private shown = false

  constructor(
    private readonly rows: readonly DisplayObject[],
    private readonly motion: Motion,
  ) {
    this.places = rows.map(({ x }) => x)
    this.hide()
  }

  /** Before they arrive; those that stand already stay. */
  hide(): void {
    if (this.shown) return
    for (const [i, row] of this.rows.entries()) {
      removeTweens(row)
      Object.assign(row, { alpha: 0, x: this.places[i]! + this.motion.away })
    }
  }

  arrive(): void {
    if (this.shown) return
    this.shown = true
    this.move((row, i) => {
      const place = { alpha: 1, x: this.places[i]! }
      tween(row)
        .wait(133 + 50 * i)
        .to(place, this.motion.arrive, Ease.quadInOut)
    })
  }

  leave(): void {
    if (!this.shown) return
    this.shown = false
    this.move((row, i) => {
      tween(row)
        .wait(20 * (this.rows.length - 1 - i))
        .to({ alpha: 0, x: this.places[i]! + this.motion.away }, 100)
    })
  }

  /** At its place again for whoever comes next. */
  dispose(): void {
    for (const [i, row] of this.rows.entries()) {
      removeTweens(row)
      row.x = this.places[i]!
    }
  }

  private move(start: (row: DisplayObject, i: number) => void): void {
    for (const [i, row] of this.rows.entries()) {
      removeTweens(row)
      start(row, i)
    }
  }
}
