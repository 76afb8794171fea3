/*
 * Lays items out as a wrapping grid by supplying the steps of a walk over the cells. `advance`
 * moves the shared `Walk` from cell to cell and opens a new line when the present one is full,
 * while `begun`, `reached` and `isPast` compare its position with the view. `tellContentSize` then
 * keeps the counted rows and columns and reports the size of the content. `inLine` and
 * `extrapolate` build on those counts wherever none was requested.
 */
import { FastLayoutType, type ItemPosition, type LayoutSettings } from './fastLayout'
import { RecordingLayout } from './recordingLayout'
import type { Walk } from './waypoints'

/** Cells that fill a row, or a column, and wrap. A new line begins where the last cell of the line before it ends. */
export class FastLayoutTile extends RecordingLayout {
  override readonly layoutType = FastLayoutType.tile
  /** "rows" fills a row and goes on in the next. */
  orientation: 'rows' | 'columns' = 'rows'
  /** 0: as many as there is room for. */
  requestedRowCount = 0
  requestedColumnCount = 0
  /**
   * Both stay 0 until `tellContentSize` takes them from a walk.
   */
  private countedRows = 0
  private countedColumns = 0

  get rowCount(): number {
    return this.requestedRowCount || this.countedRows
  }
  get columnCount(): number {
    return this.requestedColumnCount || this.countedColumns
  }

  protected get horizontal(): boolean {
    return this.orientation === 'columns'
  }
  /**
   * At least 1, because the counts can still be 0 and `tellContentSize` divides by this.
   */
  protected get inLine(): number {
    return Math.max(1, this.horizontal ? this.rowCount : this.columnCount)
  }

  override cloneSetting(settings: LayoutSettings): void {
    super.cloneSetting(settings)
    this.orientation = settings.orientation ?? 'rows'
    this.requestedRowCount = settings.requestedRowCount ?? 0
    this.requestedColumnCount = settings.requestedColumnCount ?? 0
  }

  protected override settings(width: number, height: number): unknown[] {
    const { orientation, requestedRowCount, requestedColumnCount } = this
    return [...super.settings(width, height), orientation, requestedRowCount, requestedColumnCount]
  }

  protected override begun({ right, bottom }: Walk, scrollH: number, scrollV: number): boolean {
    return right > scrollH && bottom > scrollV
  }
  protected override reached({ left, top }: Walk, endH: number, endV: number): boolean {
    return left < endH && top < endV
  }
  /** Not before the second line, since the first one tells how many cells a line has. */
  protected override isPast({ left, top, rows, columns }: Walk, endH: number, endV: number): boolean {
    return this.horizontal ? columns > 1 && left >= endH : rows > 1 && top >= endV
  }

  protected advance(walk: Walk, first: boolean, width: number, height: number): void {
    const { target, paddingLeft, paddingTop } = this
    if (first) {
      walk.left = paddingLeft
      walk.top = paddingTop
      return
    }
    // Counts the cell being left. With two requested, the second cell finds 1 here and stays, the
    // third finds 2 and wraps.
    walk.inLine++
    if (this.horizontal) {
      walk.top = walk.bottom + this.verticalGap
      const noRoom = walk.top + height > target!.height && walk.top > paddingTop
      if (!this.isFull(walk, this.requestedRowCount, noRoom)) return
      walk.columns++
      walk.rows = walk.inLine
      walk.top = paddingTop
      walk.left = walk.right + this.horizontalGap
    } else {
      walk.left = walk.right + this.horizontalGap
      // The first cell of a line is not checked, so one wider than the list still gets its place.
      // Cells without width or gap leave the walk at the padding, and then nothing wraps.
      const noRoom = walk.left + width > target!.width && walk.left > paddingLeft
      if (!this.isFull(walk, this.requestedColumnCount, noRoom)) return
      walk.rows++
      walk.columns = walk.inLine
      walk.left = paddingLeft
      walk.top = walk.bottom + this.verticalGap
    }
    // Cleared last, since the line's length was needed just above for `rows` or `columns`.
    walk.inLine = 0
  }

  private isFull({ inLine }: Walk, requested: number, noRoom: boolean): boolean {
    return requested > 0 ? inLine >= requested : noRoom
  }

  protected tellContentSize(walk: Walk, left: number): void {
    const { horizontalGap, verticalGap } = this
    this.countedRows = walk.rows
    this.countedColumns = walk.columns
    let { right, bottom } = walk
    if (left) {
      // `left` counts cells not walked. Standing at top 530 with 91 left, in two columns of height
      // 100 and gap 6, gives 524 + 46 * 106 = 5400, as much as 51 full rows.
      right = walk.left - horizontalGap
      bottom = walk.top - verticalGap
      const lines = Math.ceil(left / this.inLine)
      if (this.horizontal) right += lines * (walk.right - walk.left + horizontalGap)
      else bottom += lines * (walk.bottom - walk.top + verticalGap)
    }
    this.target!.setContentSize(right + this.paddingRight, bottom + this.paddingBottom)
  }

  /** The cell after the last row and column, whatever the index: nobody sees how far off it is. */
  protected extrapolate({ width, height }: ItemPosition): ItemPosition {
    return {
      x: this.paddingLeft + this.columnCount * (width + this.horizontalGap),
      y: this.paddingTop + this.rowCount * (height + this.verticalGap),
      width,
      height,
    }
  }
}
