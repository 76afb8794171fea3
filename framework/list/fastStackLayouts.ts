import { FastLayoutType, type ItemPosition, RecordingLayout } from './fastLayout'

/**
 * Items in a line. It is walked from the first item to the first one beyond the view, by the records where there are
 * any; the rest counts as being like that one.
 */
abstract class FastLayoutStack extends RecordingLayout {
  protected abstract readonly horizontal: boolean
  protected readonly reach = 1

  override updateDisplayList(width: number, height: number): void {
    const { list, horizontal, gap, paddingLeft, paddingTop } = this
    if (!list) return
    this.recycleRowsOutOfView(list)
    const count = list.numElements
    const scroll = horizontal ? list.scrollH : list.scrollV
    const view = horizontal ? width : height
    let end = 0
    let size = 0
    let first = count - 1
    let last = -1
    for (let i = 0; i < count; i++) {
      const element = this.records[i] ?? list.getVirtualElementAt(i)!
      size = horizontal ? element.width : element.height
      // Leading items without a size take no gap either.
      const start = end ? end + gap : horizontal ? paddingLeft : paddingTop
      end = start + size
      const begun = end > scroll
      const inView = begun && start - scroll < view
      if (begun) first = Math.min(first, i)
      if (start - scroll < view) last = i
      this.setElementPosition(
        element,
        i,
        horizontal ? start : paddingLeft,
        horizontal ? paddingTop : start,
        inView,
      )
      if (inView) continue
      list.recycleItemRenderer(i)
      if (i > last) {
        end = start - gap
        break
      }
    }
    this.setVirtualElementIndicesInView(first, last)
    const content = end + (count - last - 1) * (size + gap)
    if (horizontal) list.setContentSize(content + this.paddingRight, height)
    else list.setContentSize(width, content + this.paddingBottom)
  }

  protected extrapolate(known: ItemPosition, steps: number): ItemPosition {
    const { x, y, width, height } = known
    return this.horizontal
      ? { x: x + steps * (width + this.horizontalGap), y, width, height }
      : { x, y: y + steps * (height + this.verticalGap), width, height }
  }
}

export class FastLayoutVertical extends FastLayoutStack {
  override readonly layoutType = FastLayoutType.vertical
  protected readonly horizontal = false
}

export class FastLayoutHorizontal extends FastLayoutStack {
  override readonly layoutType = FastLayoutType.horizontal
  protected readonly horizontal = true
}
