import { Layout } from '../../engine/ui/layout'
import { FastCompBase } from './fastComp'
import type { FastRows } from './fastRows'

export const FastLayoutType = { base: 0, vertical: 1, horizontal: 2, tile: 3 } as const
export type FastLayoutType = (typeof FastLayoutType)[keyof typeof FastLayoutType]

/** Where an item lies, known without a renderer for it. */
export interface ItemPosition {
  x: number
  y: number
  width: number
  height: number
  /** An effect opens or closes this room: it has no renderer, and the effect alone gives it its size. */
  isVirtual?: boolean
}

/** What engine layouts say that fast ones follow; alignment does not count. */
export interface LayoutSettings {
  paddingLeft?: number
  paddingRight?: number
  paddingTop?: number
  paddingBottom?: number
  gap?: number
  horizontalGap?: number
  verticalGap?: number
  orientation?: 'rows' | 'columns'
  requestedRowCount?: number
  requestedColumnCount?: number
}

/**
 * Items in rows that wrap at the list's width. It has to visit every item on every pass; the stacks and the grid, which
 * build on it, go no further than the view.
 */
export class FastLayoutBase extends Layout {
  readonly layoutType: FastLayoutType = FastLayoutType.base
  paddingLeft = 0
  paddingRight = 0
  paddingTop = 0
  paddingBottom = 0
  gap = 0
  horizontalGap = 0
  verticalGap = 0
  protected records: (ItemPosition | undefined)[] = []
  /** All items seen so far were of one size. */
  private evenSizes = true
  protected firstInView = 0
  protected lastInView = -1

  protected get list(): FastRows | null {
    return this.target as FastRows | null
  }

  cloneSetting(settings: LayoutSettings): void {
    this.paddingLeft = settings.paddingLeft ?? 0
    this.paddingRight = settings.paddingRight ?? 0
    this.paddingTop = settings.paddingTop ?? 0
    this.paddingBottom = settings.paddingBottom ?? 0
    this.gap = settings.gap ?? 0
    this.horizontalGap = settings.horizontalGap || this.gap
    this.verticalGap = settings.verticalGap || this.gap
  }

  /** Lists of this kind are as large as they are told to be. */
  measure(): void {}
  invalidateSize(): void {}
  invalidateDisplayList(): void {}

  updateDisplayList(width: number, height: number): void {
    const { list } = this
    if (!list) return
    const { scrollV, numElements: count } = list
    let right = 0
    let top = 0
    let rowHeight = 0
    let contentHeight = 0
    let first = count - 1
    let last = -1
    for (let i = 0; i < count; i++) {
      const item = list.getVirtualElementAt(i)!
      right += item.width
      if (right > width) {
        right = item.width
        top += rowHeight + this.verticalGap
        rowHeight = 0
      }
      rowHeight = Math.max(rowHeight, item.height)
      contentHeight = Math.max(contentHeight, top + item.height)
      const belowTop = top + item.height > scrollV
      const aboveBottom = top - scrollV < height
      if (belowTop) first = Math.min(first, i)
      if (aboveBottom) last = Math.max(last, i)
      item.setLayoutBoundsPosition(right - item.width, top)
      item.visible = belowTop && aboveBottom
      if (!item.visible) list.recycleItemRenderer(i)
      right += this.horizontalGap
    }
    this.setVirtualElementIndicesInView(first, last)
    list.setContentSize(width, contentHeight)
  }

  override scrollPositionChanged(): void {
    if (this.getIndexInView()) this.target?.invalidateDisplayList()
  }

  /** Whether the view shows other items than those that have renderers. Without records nobody knows. */
  getIndexInView(): boolean {
    return this.target !== null && this.target.numElements > 0
  }

  /** Is any of the item in view? */
  protected rectContains({ x, y, width, height }: ItemPosition): boolean {
    const { scrollH, scrollV, width: viewWidth, height: viewHeight } = this.target!
    return x + width > scrollH && x < scrollH + viewWidth && y + height > scrollV && y < scrollV + viewHeight
  }

  protected setVirtualElementIndicesInView(first: number, last: number): void {
    this.firstInView = first
    this.lastInView = last
    this.list?.setVirtualElementIndicesInView(first, last)
  }

  /** Places an item, and makes or binds its renderer when it is in view. */
  protected setElementPosition(
    element: FastCompBase | ItemPosition,
    index: number,
    x: number,
    y: number,
    visible: boolean,
  ): void {
    if (element instanceof FastCompBase) {
      element.setLayoutBoundsPosition(x, y)
      element.visible = visible
      const { width, height } = element
      const known = this.records[0]
      if (known && (known.width !== width || known.height !== height)) this.evenSizes = false
      this.records[index] = { x, y, width, height }
      return
    }
    element.x = x
    element.y = y
    if (!visible || element.isVirtual) return
    const item = this.list!.getVirtualElementAt(index)!
    item.setLayoutBoundsPosition(x, y)
    item.visible = true
    const { width, height } = item
    // Those behind it were placed by its former size.
    if (width === element.width && height === element.height) return
    element.width = width
    element.height = height
    this.recordsChanged(index)
    this.target!.invalidateDisplayList()
    if (!this.evenSizes) return
    this.evenSizes = false
    this.clearItemPos()
  }

  // Position records

  /** The item there is another one. Where all are of one size, that need not be measured again. */
  itemReplaced(index: number): void {
    if (!this.evenSizes) this.clearItemPos(index)
  }

  getVirtualElementAt(index: number): ItemPosition | undefined {
    return this.records[index]
  }

  getItemPos(index: number): ItemPosition | undefined {
    return this.records[index]
  }

  setItemPos(index: number, record: ItemPosition): void {
    this.fillUpTo(index)
    this.records[index] = record
    this.recordsChanged(index)
  }

  /** Those at the index and behind it move back. */
  insertItemPos(index: number, records: ItemPosition | ItemPosition[]): void {
    this.fillUpTo(index)
    this.records.splice(index, 0, ...(Array.isArray(records) ? records : [records]))
    this.recordsChanged(index)
  }

  /** Those behind it move up. */
  removeItemPos(index: number, count = 1): void {
    this.records.splice(index, count)
    this.recordsChanged(index)
  }

  /** All of them without an index. */
  clearItemPos(index?: number): void {
    if (index === undefined) this.records = []
    else if (index < this.records.length) this.records[index] = undefined
    this.recordsChanged(index ?? 0)
  }

  dispose(): void {
    this.clearItemPos()
  }

  /** From this item on, all lie elsewhere. */
  recordsChanged(_index = 0): void {}

  private fillUpTo(index: number): void {
    while (this.records.length < index) this.records.push(undefined)
  }
}
