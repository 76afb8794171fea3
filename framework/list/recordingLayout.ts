import type { FastCompBase } from './fastComp'
import { FastLayoutBase, type ItemPosition } from './fastLayout'
import type { FastRows } from './fastRows'
import { type Walk, Waypoints } from './waypoints'

/**
 * Layouts that remember where items lie. They walk to the first item beyond the view, by the records where there are any;
 * the rest counts as being like that one.
 */
export abstract class RecordingLayout extends FastLayoutBase {
  private readonly waypoints = new Waypoints()

  /** The list grows to the right, not down. */
  protected abstract get horizontal(): boolean
  /** How many items may come into view together. */
  protected abstract get inLine(): number
  /** Sets the left top corner of the next item. */
  protected abstract advance(walk: Walk, first: boolean, width: number, height: number): void
  /** Sets the content size; after the last item walked, `left` more like it follow. */
  protected abstract tellContentSize(walk: Walk, left: number, width: number, height: number): void
  /** Where an item would lie, going by the last one before it that has a place. */
  protected abstract extrapolate(known: ItemPosition, steps: number): ItemPosition

  /** Has the view's beginning not passed the item? */
  protected begun({ right, bottom }: Walk, scrollH: number, scrollV: number): boolean {
    return this.horizontal ? right > scrollH : bottom > scrollV
  }
  /** Does the item begin before the view's end? */
  protected reached({ left, top }: Walk, endH: number, endV: number): boolean {
    return this.horizontal ? left < endH : top < endV
  }
  /** Does nothing after this item begin before the view's end? */
  protected isPast(walk: Walk, endH: number, endV: number): boolean {
    return !this.reached(walk, endH, endV)
  }

  override updateDisplayList(width: number, height: number): void {
    const { list, horizontal, waypoints } = this
    if (!list) return
    this.recycleRowsOutOfView(list)
    const { scrollH, scrollV, numElements: count } = list
    const endH = scrollH + width
    const endV = scrollV + height
    waypoints.useSettings(this.settings(width, height))
    const start = waypoints.before(horizontal ? scrollH : scrollV, count)
    const walk = start?.walk ?? newWalk(count)
    let i = start?.index ?? 0
    let first = count - 1
    let last = i - 1
    let left = 0
    for (; i < count; i++) {
      waypoints.pass(i, walk)
      const element = this.records[i] ?? (list.getVirtualElementAt(i) as FastCompBase)
      this.advance(walk, i === 0, element.width, element.height)
      walk.right = walk.left + element.width
      walk.bottom = walk.top + element.height
      walk.reach = Math.max(walk.reach, horizontal ? walk.right : walk.bottom)
      const begun = this.begun(walk, scrollH, scrollV)
      const reached = this.reached(walk, endH, endV)
      if (begun) first = Math.min(first, i)
      if (reached) last = i
      this.setElementPosition(element, i, walk.left, walk.top, begun && reached)
      if (begun && reached) continue
      list.recycleItemRenderer(i)
      if (!this.isPast(walk, endH, endV)) continue
      left = count - i
      break
    }
    this.setVirtualElementIndicesInView(first, last)
    this.tellContentSize(walk, left, width, height)
  }

  /** Whatever moves all items when it changes. */
  protected settings(width: number, height: number): unknown[] {
    const { paddingLeft, paddingTop, gap, horizontalGap, verticalGap } = this
    return [width, height, paddingLeft, paddingTop, gap, horizontalGap, verticalGap]
  }

  /** Items that left the view disturb nobody until others need their renderers. */
  override getIndexInView(): boolean {
    const { list, firstInView, lastInView, inLine, records } = this
    if (!list?.numElements) return false
    let any = false
    const end = Math.min(lastInView + inLine, records.length - 1)
    for (let i = Math.max(0, firstInView - inLine); i <= end; i++) {
      const record = records[i]
      if (!record || !this.rectContains(record)) continue
      if (!record.isVirtual && !list._indexToRenderer.has(i)) return true
      any = true
    }
    // Without any, it was scrolled to another place altogether.
    return !any
  }

  /** Before new rows are needed, so that these can take the renderers. */
  private recycleRowsOutOfView(list: FastRows): void {
    for (const index of list._indexToRenderer.keys()) {
      const record = this.records[index]
      if (record && !record.isVirtual && !this.rectContains(record)) list.recycleItemRenderer(index)
    }
  }

  // Position records

  override getItemPos(index: number): ItemPosition | undefined {
    for (let i = Math.min(index, this.records.length - 1); i >= 0; i--) {
      const record = this.records[i]
      if (record) return i === index ? record : this.extrapolate(record, index - i)
    }
    return undefined
  }

  override recordsChanged(index = 0): void {
    this.waypoints.forget(index)
  }
}

function newWalk(count: number): Walk {
  const lines = count ? 1 : 0
  return { left: 0, top: 0, right: 0, bottom: 0, inLine: 0, rows: lines, columns: lines, reach: 0 }
}
