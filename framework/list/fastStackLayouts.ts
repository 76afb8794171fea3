/*
 * Hold the arithmetic of a single column and a single row. `advance` sets where the next item
 * starts from where the walk has got to, `tellContentSize` turns the walk into the size to scroll
 * over, and `extrapolate` reckons a place from a known one some steps away.
 */
import { FastLayoutType, type ItemPosition } from './fastLayout'
import { RecordingLayout } from './recordingLayout'
import type { Walk } from './waypoints'

/** Items one below the other. */
export class FastLayoutVertical extends RecordingLayout {
  override readonly layoutType = FastLayoutType.vertical
  protected readonly horizontal = false
  protected readonly inLine = 1

  protected advance(walk: Walk): void {
    walk.left = this.paddingLeft
    // Leading items without a height take no gap either.
    walk.top = walk.bottom ? walk.bottom + this.gap : this.paddingTop
  }

  protected tellContentSize({ top, bottom }: Walk, left: number, width: number): void {
    // `left` counts items, the walk's current one included, and takes them all to be as high as
    // that one: top 200, bottom 300, gap 10 and 3 left give 190 + 3 * 110 = 520.
    const content = left ? top - this.gap + left * (bottom - top + this.gap) : bottom
    this.target!.setContentSize(width, content + this.paddingBottom)
  }

  protected extrapolate({ x, y, width, height }: ItemPosition, steps: number): ItemPosition {
    return { x, y: y + steps * (height + this.verticalGap), width, height }
  }
}

/** Items side by side. */
export class FastLayoutHorizontal extends RecordingLayout {
  override readonly layoutType = FastLayoutType.horizontal
  protected readonly horizontal = true
  protected readonly inLine = 1

  protected advance(walk: Walk): void {
    walk.left = walk.right ? walk.right + this.gap : this.paddingLeft
    walk.top = this.paddingTop
  }

  /**
   * `left` is a count here too, so the walk's own `left` goes by `x`.
   */
  protected tellContentSize({ left: x, right }: Walk, left: number, _width: number, height: number): void {
    const content = left ? x - this.gap + left * (right - x + this.gap) : right
    this.target!.setContentSize(content + this.paddingRight, height)
  }

  protected extrapolate({ x, y, width, height }: ItemPosition, steps: number): ItemPosition {
    return { x: x + steps * (width + this.horizontalGap), y, width, height }
  }
}
