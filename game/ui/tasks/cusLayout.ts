import { BasicLayout, placeChildren } from '../../../engine/ui/layouts/basicLayout'

/** Children stand where they are put; below the last one there is room to scroll on. */
export class cusLayout extends BasicLayout {
  paddingBottom = 0

  override measure(): void {
    super.measure()
    const { target } = this
    target?.setMeasuredSize(Math.ceil(target.measuredWidth), this.padded(target.measuredHeight))
  }

  override updateDisplayList(width: number, height: number): void {
    if (!this.target) return
    const { right, bottom } = placeChildren(this.target, width, height)
    this.target.setContentSize(Math.ceil(right), this.padded(bottom))
  }

  private padded(height: number): number {
    return Math.ceil(height) + this.paddingBottom
  }
}
