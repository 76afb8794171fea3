/*
 * Adds four margins to a layout and the conversions between a group's outer size and the room
 * inside. Subclasses take margins off before they place children and add them again before
 * reporting sizes. Each margin setter asks for a new layout pass.
 */
import { Layout } from './layoutBase'

/** Keeps room free along the group's edges. */
export abstract class PaddedLayout extends Layout {
  protected readonly margins = { left: 0, right: 0, top: 0, bottom: 0 }

  /** Sets all four. */
  get padding(): number {
    // Answers the left margin alone, which speaks for the others only while all four are equal.
    return this.margins.left
  }
  set padding(value: number) {
    this.paddingLeft = this.paddingRight = this.paddingTop = this.paddingBottom = value
  }
  get paddingLeft(): number {
    return this.margins.left
  }
  set paddingLeft(value: number) {
    this.setMargin('left', value)
  }
  get paddingRight(): number {
    return this.margins.right
  }
  set paddingRight(value: number) {
    this.setMargin('right', value)
  }
  get paddingTop(): number {
    return this.margins.top
  }
  set paddingTop(value: number) {
    this.setMargin('top', value)
  }
  get paddingBottom(): number {
    return this.margins.bottom
  }
  set paddingBottom(value: number) {
    this.setMargin('bottom', value)
  }

  /** What is left of a size between the margins. */
  protected innerWidth(width: number): number {
    // NaN passes through, so a size that is not known stays unknown; margins larger than the size
    // give a negative result.
    return width - this.margins.left - this.margins.right
  }
  protected innerHeight(height: number): number {
    return height - this.margins.top - this.margins.bottom
  }

  /** The size of the content with its margins. */
  protected outerWidth(width: number): number {
    return width + this.margins.left + this.margins.right
  }
  protected outerHeight(height: number): number {
    return height + this.margins.top + this.margins.bottom
  }

  private setMargin(side: keyof PaddedLayout['margins'], value: number): void {
    // Values that are not numbers become 0, which keeps NaN out of the sums above.
    this.margins[side] = +value || 0
    this.invalidate()
  }
}
