import { UIElement } from '../ui/uiElement'
import type { DisplayObject } from './displayObject'

/**
 * The stage is set on the whole subtree before any hook runs; hooks and events run parents before children, children
 * in display order, on entering and on leaving. Adding a child again to its own parent only moves it to the top.
 */
export declare class DisplayContainer extends UIElement {
  touchChildren: boolean
  /** Empty areas let touches pass to what lies below. */
  passThrough: boolean
  readonly numChildren: number
  readonly children: readonly DisplayObject[]
  addChild<T extends DisplayObject>(child: T): T
  addChildAt<T extends DisplayObject>(child: T, index: number): T
  removeChild<T extends DisplayObject>(child: T): T
  removeChildAt(index: number): DisplayObject | null
  removeChildren(): void
  getChildAt(index: number): DisplayObject | null
  getChildIndex(child: DisplayObject): number
  setChildIndex(child: DisplayObject, index: number): void
  swapChildren(a: DisplayObject, b: DisplayObject): void
  /** Direct children only, by the engine name. */
  getChildByName(name: string): DisplayObject | null
  contains(child: DisplayObject): boolean
  /** Overridable steps behind all of the above. */
  protected childAdded(child: DisplayObject, index: number): void
  protected childRemoved(child: DisplayObject, index: number): void
}
