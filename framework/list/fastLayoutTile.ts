import { FastLayoutType, type ItemPosition, type LayoutSettings, RecordingLayout } from './fastLayout'

/**
 * Cells that fill a row, or a column, and wrap. Like the stacks it is walked to the first cell beyond the view. A new
 * line begins where the last cell of the line before it ends.
 */
export class FastLayoutTile extends RecordingLayout {
  override readonly layoutType = FastLayoutType.tile
  /** "rows" fills a row and goes on in the next. */
  orientation: 'rows' | 'columns' = 'rows'
  /** 0: as many as there is room for. */
  requestedRowCount = 0
  requestedColumnCount = 0
  private countedRows = 0
  private countedColumns = 0

  get rowCount(): number {
    return this.requestedRowCount || this.countedRows
  }
  get columnCount(): number {
    return this.requestedColumnCount || this.countedColumns
  }

  protected get reach(): number {
    return Math.max(1, this.orientation === 'rows' ? this.columnCount : this.rowCount)
  }

  override cloneSetting(settings: LayoutSettings): void {
    super.cloneSetting(settings)
    this.orientation = settings.orientation ?? 'rows'
    this.requestedRowCount = settings.requestedRowCount ?? 0
    this.requestedColumnCount = settings.requestedColumnCount ?? 0
  }

  override updateDisplayList(width: number, height: number): void {
    const { list, paddingLeft, paddingTop, horizontalGap, verticalGap } = this
    if (!list) return
    this.recycleRowsOutOfView(list)
    const { numElements: count, scrollH, scrollV } = list
    const cell = { left: paddingLeft, top: paddingTop, right: 0, bottom: 0 }
    let cellWidth = 0
    let cellHeight = 0
    let first = count - 1
    let last = -1
    /** Cells of the line so far. */
    let inLine = 0
    let left = 0
    this.countedRows = this.countedColumns = count ? 1 : 0
    for (let i = 0; i < count; i++) {
      const element = this.records[i] ?? list.getVirtualElementAt(i)!
      cellWidth = element.width
      cellHeight = element.height
      if (i) inLine = this.advance(cell, cellWidth, cellHeight, inLine + 1)
      cell.right = cell.left + cellWidth
      cell.bottom = cell.top + cellHeight
      const begun = cell.right > scrollH && cell.bottom > scrollV
      const notPast = cell.left - scrollH < width && cell.top - scrollV < height
      if (begun) first = Math.min(first, i)
      if (notPast) last = i
      this.setElementPosition(element, i, cell.left, cell.top, begun && notPast)
      if (begun && notPast) continue
      list.recycleItemRenderer(i)
      if (this.isPast(cell, width, height)) {
        cell.right = cell.left - horizontalGap
        cell.bottom = cell.top - verticalGap
        left = count - i
        break
      }
    }
    this.setVirtualElementIndicesInView(first, last)
    if (this.orientation === 'columns') cell.right += lines(left, this.rowCount) * (cellWidth + horizontalGap)
    else cell.bottom += lines(left, this.columnCount) * (cellHeight + verticalGap)
    list.setContentSize(cell.right + this.paddingRight, cell.bottom + this.paddingBottom)
  }

  /** Moves on to the next cell, in the same line or a new one, and gives the number of cells before it there. */
  private advance(cell: Cell, width: number, height: number, inLine: number): number {
    const { list, paddingLeft, paddingTop, horizontalGap, verticalGap } = this
    const { requestedRowCount, requestedColumnCount } = this
    if (this.orientation === 'rows') {
      cell.left = cell.right + horizontalGap
      const full =
        requestedColumnCount > 0
          ? inLine >= requestedColumnCount
          : cell.left + width > list!.width && cell.left > paddingLeft
      if (!full) return inLine
      cell.left = paddingLeft
      cell.top = cell.bottom + verticalGap
      this.countedRows++
      this.countedColumns = inLine
    } else {
      cell.top = cell.bottom + verticalGap
      const full =
        requestedRowCount > 0
          ? inLine >= requestedRowCount
          : cell.top + height > list!.height && cell.top > paddingTop
      if (!full) return inLine
      cell.top = paddingTop
      cell.left = cell.right + horizontalGap
      this.countedColumns++
      this.countedRows = inLine
    }
    return 0
  }

  /** A cell beyond the view in the direction that the lines grow: nothing after it is in view, and lines are counted. */
  private isPast(cell: Cell, width: number, height: number): boolean {
    const { scrollH, scrollV } = this.list!
    return this.orientation === 'rows'
      ? this.countedRows > 1 && cell.top - scrollV >= height
      : this.countedColumns > 1 && cell.left - scrollH >= width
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

interface Cell {
  left: number
  top: number
  right: number
  bottom: number
}

function lines(cells: number, perLine: number): number {
  return Math.ceil(cells / Math.max(1, perLine))
}
