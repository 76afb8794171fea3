import { DisplayObject } from '../display/displayObject'

/**
 * The layout half of every display object. Distances are NaN while not set. An object that uses none of this costs
 * nothing: the state is made at the first need.
 */
export declare class UIElement extends DisplayObject {
  left: number
  right: number
  top: number
  bottom: number
  horizontalCenter: number
  verticalCenter: number
  percentWidth: number
  percentHeight: number
  minWidth: number
  maxWidth: number
  minHeight: number
  maxHeight: number
  includeInLayout: boolean
  /** NaN while the size is measured, not set. */
  explicitWidth: number
  explicitHeight: number
  readonly measuredWidth: number
  readonly measuredHeight: number
  /** What a parent's layout calls; passes through the x and y accessors. */
  setLayoutBoundsPosition(x: number, y: number): void
  /** NaN leaves an axis to the element's own measure. */
  setLayoutSize(width: number, height: number): void
  /** Size it wants: explicit, else measured within its limits. */
  readonly preferredWidth: number
  readonly preferredHeight: number
  invalidateProps(): void
  invalidateSize(): void
  invalidateDisplayList(): void
  /** Settles this element and all inside it now. */
  validateNow(): void
  /** Overridable steps of validation: properties from the top down, sizes from the bottom up, places from the top down. */
  protected createChildren(): void
  protected commitProps(): void
  protected measure(): void
  protected setMeasuredSize(width: number, height: number): void
  protected updateDisplayList(width: number, height: number): void
}

/** All invalid elements, once per frame; see frame.ts. */
export declare function validateAll(): void
