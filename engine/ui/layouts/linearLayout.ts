/*
 * Lays children out one after another, either all of them or just those in view. The plain path
 * sizes each child, adds up the content and then sets positions, because alignment along the line
 * needs the total. The virtual path keeps sizes in an Extents, asks it which indices are visible,
 * and corrects it as elements are made and measured; scrolling starts a new pass only when the
 * visible range changes. Both paths share the same sizing and placing steps, and margins are added
 * when sizes are reported to the target.
 */
import type { Box, UIElement } from '../uiElement'
import { Extents } from './extents'
import { eachElement } from './layoutBase'
import { PaddedLayout } from './paddedLayout'

const box: Box = { x: 0, y: 0, width: 0, height: 0 }

/**
 * Children in a line. The same arithmetic serves rows and columns: "main" is the direction of the line, "cross" the
 * other one.
 */
export abstract class LinearLayout extends PaddedLayout {
  /**
   * Subclasses set this with a field initialiser, so it is still undefined while this class's
   * constructor runs and must not be read there.
   */
  protected abstract readonly horizontal: boolean
  private between = 0
  private alignX: 'left' | 'center' | 'right' | 'justify' | 'contentJustify' = 'left'
  private alignY: 'top' | 'middle' | 'bottom' | 'justify' | 'contentJustify' = 'top'
  private readonly extents = new Extents()
  /** Widest element of the last pass, for virtual lines. */
  private crossSeen = 0
  /**
   * The range in view after the last virtual pass. It goes back to -1 when elements come or go,
   * because old indices may then mean other elements.
   */
  private first = -1
  private last = -1

  /** May be negative. */
  get gap(): number {
    return this.between
  }
  set gap(value: number) {
    // Anything that is not a number becomes 0, as a NaN would spread into each start and total.
    this.between = +value || 0
    this.extents.setGap(this.between)
    this.invalidate()
  }

  get horizontalAlign(): 'left' | 'center' | 'right' | 'justify' | 'contentJustify' {
    return this.alignX
  }
  set horizontalAlign(value: 'left' | 'center' | 'right' | 'justify' | 'contentJustify') {
    this.alignX = value
    this.invalidate()
  }
  get verticalAlign(): 'top' | 'middle' | 'bottom' | 'justify' | 'contentJustify' {
    return this.alignY
  }
  set verticalAlign(value: 'top' | 'middle' | 'bottom' | 'justify' | 'contentJustify') {
    this.alignY = value
    this.invalidate()
  }

  measure(): void {
    const { target } = this
    if (!target) return
    let main = 0
    let cross = 0
    let count = 0
    if (this.useVirtualLayout) {
      // Brings the row in step with the target before asking for its total. No element is made
      // here: those not measured yet count with the typical size.
      this.extents.length = target.numElements
      main = this.extents.total
      cross = Math.max(this.crossSeen, this.horizontal ? this.typicalHeight : this.typicalWidth)
    } else {
      eachElement(target, (element) => {
        element.getPreferredBounds(box)
        main += this.horizontal ? box.width : box.height
        cross = Math.max(cross, this.horizontal ? box.height : box.width)
        count++
      })
      // One gap fewer than elements, and none for an empty line: three of 20 with a gap of 5 give
      // 70.
      main += Math.max(0, count - 1) * this.between
    }
    this.tellSize(main, cross, (width, height) => target.setMeasuredSize(width, height))
  }

  updateDisplayList(width: number, height: number): void {
    if (!this.target) return
    if (this.useVirtualLayout) this.placeVisible(width, height)
    else this.placeAll(width, height)
  }

  override scrollPositionChanged(): void {
    const { target } = this
    if (!target || !this.useVirtualLayout) return
    const [first, last] = this.visibleRange(target.width, target.height)
    // While the same indices stay in view, their elements already stand at the right places, so
    // scrolling alone needs no new pass.
    if (first !== this.first || last !== this.last) target.invalidateDisplayList()
  }

  override clearVirtualLayoutCache(): void {
    this.extents.clear()
    this.crossSeen = 0
    this.first = this.last = -1
  }
  override elementAdded(index: number): void {
    this.extents.insert(index)
    this.first = this.last = -1
  }
  override elementRemoved(index: number): void {
    this.extents.remove(index)
    this.first = this.last = -1
  }
  protected override typicalSizeChanged(): void {
    this.extents.setTypical(this.horizontal ? this.typicalWidth : this.typicalHeight)
  }

  private placeAll(width: number, height: number): void {
    const { target, horizontal, between } = this
    const elements: UIElement[] = []
    eachElement(target!, (element) => elements.push(element))
    // Shares are worked out before any size is set, because they depend on what the elements
    // without a share prefer.
    const inner = this.innerMain(width, height)
    const shares = this.shareOut(elements, inner)
    const available = this.innerCross(width, height)
    const { cross: align } = this.aligns()
    let content = 0
    let widest = 0
    for (const element of elements) {
      element.getPreferredBounds(box)
      widest = Math.max(widest, horizontal ? box.height : box.width)
    }
    // With 'contentJustify' elements get at least the preferred size of the widest one, even if
    // that is more than the group has room for.
    const stretch =
      align === 'justify' ? available : align === 'contentJustify' ? Math.max(available, widest) : NaN
    elements.forEach((element, i) => {
      this.giveSize(element, shares[i], stretch, available)
      element.getLayoutBounds(box)
      content += (horizontal ? box.width : box.height) + (i ? between : 0)
    })
    // Possible only now that the sizes are final: what the content leaves free decides where a
    // centred or end-aligned line begins.
    let position = this.mainStart(inner - content)
    widest = 0
    for (const element of elements) {
      element.getLayoutBounds(box)
      this.place(element, position, available, box)
      position += (horizontal ? box.width : box.height) + between
      widest = Math.max(widest, horizontal ? box.height : box.width)
    }
    this.tellSize(content, widest, (w, h) => target!.setContentSize(w, h))
  }

  /** Elements with a share of the line divide what the others leave; NaN for those that keep their own size. */
  private shareOut(elements: UIElement[], available: number): number[] {
    const { horizontal } = this
    // With 300 available, a gap of 10, one element of 80 and two with a share of 50, 200 is left
    // and each share gets 100.
    let left = available - Math.max(0, elements.length - 1) * this.between
    let percents = 0
    for (const element of elements) {
      const percent = horizontal ? element.percentWidth : element.percentHeight
      // NaN fails this comparison, so an element without a share is counted with its preferred
      // size.
      if (percent >= 0) percents += percent
      else left -= horizontal ? element.getPreferredBounds(box).width : element.getPreferredBounds(box).height
    }
    // Shares that add up to less than 100 leave room free; above 100 they are scaled down to fit.
    // With 200 left, two shares of 25 get 50 each, two of 100 get 100 each.
    const unit = Math.max(0, left) / Math.max(100, percents)
    return elements.map((element) => {
      const percent = horizontal ? element.percentWidth : element.percentHeight
      return percent >= 0 ? Math.round(percent * unit) : NaN
    })
  }

  private placeVisible(width: number, height: number): void {
    const { target, extents } = this
    extents.length = target!.numElements
    let widest = 0
    let moved = 0
    // Repeats until a pass leaves the anchor row where it was. If row 4 was assumed to be 20 high
    // and turns out to be 50 when scrolled in from above, row 5 starts 30 later, so the scroll
    // position moves by 30 and the rows are placed again.
    do {
      const seen = this.firstSeen(width, height)
      const before = extents.start(seen)
      widest = Math.max(widest, this.placeRange(width, height))
      // Rows above those that are read are measured only now. What is read stays where it is.
      moved = extents.start(seen) - before
      if (moved) this.position += moved
    } while (moved)
    // Asked again, since the sizes just measured can change which rows are in view. This range is
    // also what later scrolling is compared with.
    const [first, last] = this.visibleRange(width, height)
    target!.setVirtualElementIndicesInView(first, last)
    this.first = first
    this.last = last
    this.crossSeen = widest
    this.tellSize(extents.total, this.crossSeen, (w, h) => target!.setContentSize(w, h))
  }

  /** The first row that was in view before and still is; 0, which never moves, when there is none or the top is wanted. */
  private firstSeen(width: number, height: number): number {
    const [first, last] = this.visibleRange(width, height)
    // An anchor is needed only when rows have come into view above the old first one, since their
    // sizes push it along.
    return this.position > 0 && first < this.first && this.first <= last ? this.first : 0
  }

  private get position(): number {
    return this.horizontal ? this.target!.scrollH : this.target!.scrollV
  }
  private set position(value: number) {
    if (this.horizontal) this.target!.scrollH = value
    else this.target!.scrollV = value
  }

  /** Makes, measures and places the rows in view; answers how wide the widest is. */
  private placeRange(width: number, height: number): number {
    const { target, horizontal, extents } = this
    const available = this.innerCross(width, height)
    const { cross: align } = this.aligns()
    const stretch = align === 'justify' || align === 'contentJustify' ? available : NaN
    // No free room is passed, so a virtual line begins right at its margin whatever the alignment
    // along it.
    const start = this.mainStart(0)
    let [first, last] = this.visibleRange(width, height)
    // Told first, so that rows that left the view can be used again for those that come into it.
    target!.setVirtualElementIndicesInView(first, last)
    let widest = 0
    // The check for 0 keeps an empty range of -1 to -1 from asking for element -1.
    for (let i = first; i >= 0 && i <= last; i++) {
      const element = target!.getVirtualElementAt(i) as UIElement | null
      if (!element) continue
      if (!element.includeInLayout) {
        // Takes no length of its own, so the rows after it do not keep the typical size free for
        // it.
        extents.set(i, 0)
        continue
      }
      this.giveSize(element, NaN, stretch, available)
      element.getLayoutBounds(box)
      extents.set(i, horizontal ? box.width : box.height)
      widest = Math.max(widest, horizontal ? box.height : box.width)
      // The start depends only on sizes before this row, and those in view have just been
      // measured.
      this.place(element, start + extents.start(i), available, box)
      // Rows smaller than expected leave room for more.
      if (i === last) last = Math.max(last, this.visibleRange(width, height)[1])
    }
    return widest
  }

  private visibleRange(width: number, height: number): [number, number] {
    const { target, horizontal, extents } = this
    if (!target || !extents.length) return [-1, -1]
    // Scroll positions include the leading margin, whereas the row's own starts count from 0.
    const from = this.position - this.mainStart(0)
    // The last unit inside the view is looked up, not the edge itself: for rows of 20 without a
    // gap and a view of 100, position 99 finds row 4, while 100 would also bring in row 5.
    const size = horizontal ? width : height
    // The last one is that after which the next begins too late, which with a negative gap is not where it ends.
    return [extents.indexAt(from), extents.indexAt(from + Math.max(0, size - 1) - this.between)]
  }

  private giveSize(element: UIElement, main: number, stretch: number, available: number): void {
    const percent = this.horizontal ? element.percentHeight : element.percentWidth
    // An element's own percentage across the line wins over the layout's stretching and is capped
    // at 100. NaN from both leaves the element its own size.
    const cross = Number.isNaN(percent) ? stretch : Math.round((available * Math.min(100, percent)) / 100)
    const scaleX = Math.abs(element.scaleX || 1)
    const scaleY = Math.abs(element.scaleY || 1)
    if (this.horizontal) element.setLayoutSize(main / scaleX, cross / scaleY)
    else element.setLayoutSize(cross / scaleX, main / scaleY)
  }

  private place(element: UIElement, position: number, available: number, size: Box): void {
    const { margins } = this
    const { cross: align } = this.aligns()
    const free = available - (this.horizontal ? size.height : size.width)
    // Free room is negative for an element larger than the line is wide: centred it overhangs on
    // both sides, aligned to the end it overhangs at the near side.
    const offset = align === 'middle' ? Math.round(free / 2) : align === 'end' ? free : 0
    if (this.horizontal) element.setLayoutBoundsPosition(position, margins.top + offset)
    else element.setLayoutBoundsPosition(margins.left + offset, position)
  }

  private mainStart(free: number): number {
    const { main } = this.aligns()
    const start = this.horizontal ? this.margins.left : this.margins.top
    // Content that fills or exceeds the room begins at the margin, so that its first element is
    // not pushed out in front.
    if (free <= 0) return start
    // The two justify values shift nothing along the line; they matter only across it.
    return start + (main === 'middle' ? Math.round(free / 2) : main === 'end' ? free : 0)
  }

  /**
   * The same property changes its role with the direction: horizontalAlign moves the whole line in
   * a row, but single elements in a column.
   */
  private aligns(): { main: Align; cross: Align } {
    const x = common[this.alignX]
    const y = common[this.alignY]
    return this.horizontal ? { main: x, cross: y } : { main: y, cross: x }
  }

  private innerMain(width: number, height: number): number {
    return this.horizontal ? this.innerWidth(width) : this.innerHeight(height)
  }

  private innerCross(width: number, height: number): number {
    return this.horizontal ? this.innerHeight(height) : this.innerWidth(width)
  }

  private tellSize(main: number, cross: number, tell: (width: number, height: number) => void): void {
    if (this.horizontal) tell(this.outerWidth(main), this.outerHeight(cross))
    else tell(this.outerWidth(cross), this.outerHeight(main))
  }
}

type Align = 'start' | 'middle' | 'end' | 'justify' | 'contentJustify'

/**
 * Gives both axes one vocabulary, so that placing needs no separate cases for 'right' and
 * 'bottom'.
 */
const common: Record<string, Align> = {
  left: 'start',
  top: 'start',
  center: 'middle',
  middle: 'middle',
  right: 'end',
  bottom: 'end',
  justify: 'justify',
  contentJustify: 'contentJustify',
}

export class HorizontalLayout extends LinearLayout {
  protected readonly horizontal = true
}

export class VerticalLayout extends LinearLayout {
  protected readonly horizontal = false
}
