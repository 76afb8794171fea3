/*
 * Arranges children in a grid of equal cells, filled row by row or column by column. Each pass
 * derives the grid from the settings, the available size and the number of children; measuring
 * uses it as it is, while placing first spreads any spare room and stores the result. The visible
 * range and each cell's position are read from that stored grid, so it has to be set before they
 * are worked out. In virtual mode the cell size comes from the settings or the typical size, and
 * only elements in the visible lines are requested.
 */
import type { Box, UIElement } from '../uiElement'
import { eachElement } from './layoutBase'
import { PaddedLayout } from './paddedLayout'

const box: Box = { x: 0, y: 0, width: 0, height: 0 }

type HorizontalAlign = 'left' | 'center' | 'right' | 'justify'
type VerticalAlign = 'top' | 'middle' | 'bottom' | 'justify'

/** Children in cells of one size, as large as the largest child unless told otherwise. */
export class TileLayout extends PaddedLayout {
  private settings = {
    horizontalGap: 0,
    verticalGap: 0,
    columnWidth: NaN,
    rowHeight: NaN,
    requestedColumnCount: 0,
    requestedRowCount: 0,
    orientation: 'rows' as 'rows' | 'columns',
    horizontalAlign: 'justify' as HorizontalAlign,
    verticalAlign: 'justify' as VerticalAlign,
    columnAlign: 'left' as 'left' | 'justifyUsingGap' | 'justifyUsingWidth',
    rowAlign: 'top' as 'top' | 'justifyUsingGap' | 'justifyUsingHeight',
  }
  /**
   * Written only when children are placed, not when measuring. Its 0 columns before the first pass
   * make the visible range empty.
   */
  private grid: Grid = { columns: 0, rows: 0, cellWidth: 0, cellHeight: 0, gapX: 0, gapY: 0 }
  /**
   * First and last index in view as one string, so that scrolling can compare both at once.
   */
  private range = ''

  get horizontalGap(): number {
    return this.settings.horizontalGap
  }
  set horizontalGap(value: number) {
    this.set('horizontalGap', +value || 0)
  }
  get verticalGap(): number {
    return this.settings.verticalGap
  }
  set verticalGap(value: number) {
    this.set('verticalGap', +value || 0)
  }
  /** NaN while it follows the children. */
  get columnWidth(): number {
    return this.settings.columnWidth
  }
  set columnWidth(value: number) {
    // Negative or unusable values become NaN, which hands the width back to the children.
    this.set('columnWidth', value >= 0 ? +value : NaN)
  }
  get rowHeight(): number {
    return this.settings.rowHeight
  }
  set rowHeight(value: number) {
    this.set('rowHeight', value >= 0 ? +value : NaN)
  }
  /** 0: as many as fit. */
  get requestedColumnCount(): number {
    return this.settings.requestedColumnCount
  }
  set requestedColumnCount(value: number) {
    // Fractions are cut off, 2.7 becoming 2; negative values and NaN become 0.
    this.set('requestedColumnCount', Math.max(0, Math.floor(value) || 0))
  }
  get requestedRowCount(): number {
    return this.settings.requestedRowCount
  }
  set requestedRowCount(value: number) {
    this.set('requestedRowCount', Math.max(0, Math.floor(value) || 0))
  }
  get orientation(): 'rows' | 'columns' {
    return this.settings.orientation
  }
  set orientation(value: 'rows' | 'columns') {
    this.set('orientation', value)
  }
  get horizontalAlign(): HorizontalAlign {
    return this.settings.horizontalAlign
  }
  set horizontalAlign(value: HorizontalAlign) {
    this.set('horizontalAlign', value)
  }
  get verticalAlign(): VerticalAlign {
    return this.settings.verticalAlign
  }
  set verticalAlign(value: VerticalAlign) {
    this.set('verticalAlign', value)
  }
  get columnAlign(): 'left' | 'justifyUsingGap' | 'justifyUsingWidth' {
    return this.settings.columnAlign
  }
  set columnAlign(value: 'left' | 'justifyUsingGap' | 'justifyUsingWidth') {
    this.set('columnAlign', value)
  }
  get rowAlign(): 'top' | 'justifyUsingGap' | 'justifyUsingHeight' {
    return this.settings.rowAlign
  }
  set rowAlign(value: 'top' | 'justifyUsingGap' | 'justifyUsingHeight') {
    this.set('rowAlign', value)
  }

  /** As laid out last. */
  get columnCount(): number {
    return this.grid.columns
  }
  get rowCount(): number {
    return this.grid.rows
  }

  measure(): void {
    const { target, settings } = this
    if (!target) return
    // An explicit size of NaN is passed on as it is and leads to a roughly square grid.
    const grid = this.gridFor(target.explicitWidth, target.explicitHeight, this.count())
    target.setMeasuredSize(
      this.outerWidth(line(grid.columns, grid.cellWidth, settings.horizontalGap)),
      this.outerHeight(line(grid.rows, grid.cellHeight, settings.verticalGap)),
    )
  }

  updateDisplayList(width: number, height: number): void {
    const { target } = this
    if (!target) return
    const count = this.count()
    // Must be stored before the next steps, since both the visible range and the placing read the
    // field.
    const grid = (this.grid = this.justified(this.gridFor(width, height, count), width, height))
    if (this.useVirtualLayout) {
      const [first, last] = this.visibleRange(width, height, count)
      this.range = `${first} ${last}`
      target.setVirtualElementIndicesInView(first, last)
      for (let i = first; i >= 0 && i <= last; i++) {
        const element = target.getVirtualElementAt(i) as UIElement | null
        if (element) this.place(element, i)
      }
    } else {
      // Cells are numbered apart from child indices, so a child left out of the layout leaves no
      // hole. In the virtual branch the index is the cell.
      let cell = 0
      eachElement(target, (element) => this.place(element, cell++))
    }
    target.setContentSize(
      this.outerWidth(line(grid.columns, grid.cellWidth, grid.gapX)),
      this.outerHeight(line(grid.rows, grid.cellHeight, grid.gapY)),
    )
  }

  override scrollPositionChanged(): void {
    const { target } = this
    if (!target || !this.useVirtualLayout) return
    const range = this.visibleRange(target.width, target.height, target.numElements).join(' ')
    if (range !== this.range) target.invalidateDisplayList()
  }

  private set<K extends keyof TileLayout['settings']>(name: K, value: TileLayout['settings'][K]): void {
    // Object.is treats NaN as equal to itself, so clearing a columnWidth that is already NaN
    // starts no new pass.
    if (Object.is(this.settings[name], value)) return
    this.settings[name] = value
    this.invalidate()
  }

  private count(): number {
    // Counts every element, also those that take no part in the layout, because finding them out
    // would mean making them.
    if (this.useVirtualLayout) return this.target!.numElements
    let count = 0
    eachElement(this.target!, () => count++)
    return count
  }

  private gridFor(width: number, height: number, count: number): Grid {
    const { settings } = this
    let cellWidth = settings.columnWidth
    let cellHeight = settings.rowHeight
    // Children are walked only if a cell size is open; with both set, their preferred sizes are
    // not asked for.
    if (Number.isNaN(cellWidth) || Number.isNaN(cellHeight)) {
      const largest = this.largestElement()
      if (Number.isNaN(cellWidth)) cellWidth = largest.width
      if (Number.isNaN(cellHeight)) cellHeight = largest.height
    }
    const { horizontalGap: gapX, verticalGap: gapY } = settings
    let columns = settings.requestedColumnCount
    let rows = settings.requestedRowCount
    const innerWidth = this.innerWidth(width)
    const innerHeight = this.innerHeight(height)
    if (settings.orientation === 'rows') {
      // A requested column count wins, then one derived from the requested rows, then what fits.
      // An inner width of 320 with cells of 100 and a gap of 10 gives 3 columns.
      columns ||= rows ? Math.ceil(count / rows) : fitting(innerWidth, cellWidth, gapX, count)
      // Worked out anew even if rows were requested, so there can be fewer: 5 children in 4
      // requested rows need 2 columns and fill 3 rows. For no children 0 / 0 can occur, and the
      // NaN becomes 0.
      rows = Math.ceil(count / columns) || 0
    } else {
      rows ||= columns ? Math.ceil(count / columns) : fitting(innerHeight, cellHeight, gapY, count)
      columns = Math.ceil(count / rows) || 0
    }
    return { columns, rows, cellWidth, cellHeight, gapX, gapY }
  }

  private largestElement(): { width: number; height: number } {
    const largest = { width: this.typicalWidth, height: this.typicalHeight }
    // Measuring all children would defeat the virtual mode, so the typical size stands in for the
    // largest.
    if (this.useVirtualLayout) return largest
    largest.width = largest.height = 0
    eachElement(this.target!, (element) => {
      element.getPreferredBounds(box)
      largest.width = Math.max(largest.width, box.width)
      largest.height = Math.max(largest.height, box.height)
    })
    return largest
  }

  /** Spreads the cells, or the gaps between them, over the room that is left. */
  private justified(grid: Grid, width: number, height: number): Grid {
    const { settings } = this
    const freeX = this.innerWidth(width) - line(grid.columns, grid.cellWidth, grid.gapX)
    const freeY = this.innerHeight(height) - line(grid.rows, grid.cellHeight, grid.gapY)
    // Three columns of 100 with gaps of 10 in a room of 350 leave 30: the cells grow to 110, or
    // the two gaps to 25. A single column has no gap to widen. The grid passed in is changed in
    // place.
    if (freeX > 0 && settings.columnAlign === 'justifyUsingWidth') grid.cellWidth += freeX / grid.columns
    else if (freeX > 0 && settings.columnAlign === 'justifyUsingGap' && grid.columns > 1)
      grid.gapX += freeX / (grid.columns - 1)
    if (freeY > 0 && settings.rowAlign === 'justifyUsingHeight') grid.cellHeight += freeY / grid.rows
    else if (freeY > 0 && settings.rowAlign === 'justifyUsingGap' && grid.rows > 1)
      grid.gapY += freeY / (grid.rows - 1)
    return grid
  }

  private visibleRange(width: number, height: number, count: number): [number, number] {
    const { grid, settings, target } = this
    if (!count || !grid.columns) return [-1, -1]
    const rows = settings.orientation === 'rows'
    // Distance from the start of one line to the next, a line being a row or a column depending on
    // the orientation.
    const step = rows ? grid.cellHeight + grid.gapY : grid.cellWidth + grid.gapX
    const from = rows ? target!.scrollV - this.margins.top : target!.scrollH - this.margins.left
    const size = rows ? height : width
    const lines = rows ? grid.rows : grid.columns
    const perLine = rows ? grid.columns : grid.rows
    // Lines that do not advance cannot be told apart by position, and a step of 0 would divide by
    // zero, so all cells count as visible.
    if (step <= 0) return [0, count - 1]
    // With a negative gap a line reaches into the place of the next.
    const gap = rows ? grid.gapY : grid.gapX
    // With cells of 50 and a gap of 10 the step is 60. Scrolled to 120 in a view of 100, the first
    // line is floor(130 / 60) = 2 and the last ceil(220 / 60) - 1 = 3, which with 3 cells per line
    // makes cells 6 to 11.
    const first = Math.max(0, Math.min(lines - 1, Math.floor((from + gap) / step)))
    const last = Math.max(first, Math.min(lines - 1, Math.ceil((from + size) / step) - 1))
    // The last line may be only partly filled, so the end is held below the number of elements.
    return [first * perLine, Math.min(count, (last + 1) * perLine) - 1]
  }

  private place(element: UIElement, cell: number): void {
    const { grid, settings } = this
    const rows = settings.orientation === 'rows'
    // Cell 7 in a grid of 3 columns filled by rows lies in column 1, row 2; filled by columns with
    // 3 rows, it lies in column 2, row 1.
    const column = rows ? cell % grid.columns : Math.floor(cell / grid.rows)
    const row = rows ? Math.floor(cell / grid.columns) : cell % grid.rows
    // The cell size is divided by the scale so that the scaled element fills it; NaN imposes no
    // size on that axis.
    element.setLayoutSize(
      settings.horizontalAlign === 'justify' ? grid.cellWidth / Math.abs(element.scaleX || 1) : NaN,
      settings.verticalAlign === 'justify' ? grid.cellHeight / Math.abs(element.scaleY || 1) : NaN,
    )
    // Read back after sizing, because alignment needs the size the element really has.
    element.getLayoutBounds(box)
    const freeX = grid.cellWidth - box.width
    const freeY = grid.cellHeight - box.height
    const { horizontalAlign: alignX, verticalAlign: alignY } = settings
    // Spreading can make cells and gaps fractional. Only the finished sum is rounded, so the
    // errors do not add up from cell to cell.
    element.setLayoutBoundsPosition(
      Math.round(
        this.margins.left +
          column * (grid.cellWidth + grid.gapX) +
          (alignX === 'center' ? freeX / 2 : alignX === 'right' ? freeX : 0),
      ),
      Math.round(
        this.margins.top +
          row * (grid.cellHeight + grid.gapY) +
          (alignY === 'middle' ? freeY / 2 : alignY === 'bottom' ? freeY : 0),
      ),
    )
  }
}

/**
 * One result for both orientations. Columns and rows are 0 for an empty grid, and the gaps may be
 * larger than the ones set once spare room is spread.
 */
interface Grid {
  columns: number
  rows: number
  cellWidth: number
  cellHeight: number
  gapX: number
  gapY: number
}

function line(count: number, cell: number, gap: number): number {
  // Three cells of 100 with gaps of 10 take 320. Without the check, no cells at all would give
  // minus one gap.
  return count ? count * cell + (count - 1) * gap : 0
}

/** Cells in a line of the given length; without one, a grid about as wide as high. */
function fitting(length: number, cell: number, gap: number, count: number): number {
  // Written as a negation so that NaN takes this branch along with negative lengths: 10 children
  // give 4 cells.
  if (!(length >= 0)) return Math.max(1, Math.ceil(Math.sqrt(count)))
  // One gap is added to the length because the last cell needs none after it: (320 + 10) / 110
  // gives 3. A length too short for one cell still gets one, which keeps later divisions away from
  // 0.
  return Math.max(1, Math.floor((length + gap) / (cell + gap)) || 1)
}
