import type { DisplayObject } from '../display/displayObject'
import { Matrix } from '../display/geometry'
import { Event } from '../events/event'
import { RuledObject } from './layoutRules'
import { propertyChanged } from './propertyChange'
import { maxRounds, validateAll, waitingPlaces, waitingProps, waitingSizes } from './validation'

export { validateAll }

const PROPS = 1
const SIZE = 2
const PLACES = 4

/**
 * The layout half of every display object. An invalid size makes the sizes of all ancestors invalid that depend on it, so
 * that a width read at any moment is right without waiting for a frame.
 */
export class UIElement extends RuledObject {
  private _dirty = PROPS | SIZE | PLACES
  private _created = false
  /** Number of ancestors while on the stage. */
  private _depth = 0
  /** Groups are told what their children change. */
  followsChildren = false
  private _ownWidth = NaN
  private _ownHeight = NaN
  private _givenWidth = NaN
  private _givenHeight = NaN
  private _naturalWidth = 0
  private _naturalHeight = 0
  private _finalWidth = 0
  private _finalHeight = 0

  // Sizes

  override get width(): number {
    if (this._dirty & SIZE && !this.sizeIsSet()) this.validateSize()
    return this._finalWidth
  }
  override set width(value: number) {
    const next = value >= 0 ? +value : NaN
    if (Object.is(next, this._ownWidth)) return
    this._ownWidth = next
    this._givenWidth = NaN
    this.explicitSizeChanged()
  }

  override get height(): number {
    if (this._dirty & SIZE && !this.sizeIsSet()) this.validateSize()
    return this._finalHeight
  }
  override set height(value: number) {
    const next = value >= 0 ? +value : NaN
    if (Object.is(next, this._ownHeight)) return
    this._ownHeight = next
    this._givenHeight = NaN
    this.explicitSizeChanged()
  }

  /** NaN while the size is measured, not set. */
  get explicitWidth(): number {
    return this._ownWidth
  }
  set explicitWidth(value: number) {
    this.width = value
  }
  get explicitHeight(): number {
    return this._ownHeight
  }
  set explicitHeight(value: number) {
    this.height = value
  }

  get measuredWidth(): number {
    if (this._dirty & SIZE) this.validateSize()
    return this._naturalWidth
  }
  get measuredHeight(): number {
    if (this._dirty & SIZE) this.validateSize()
    return this._naturalHeight
  }

  /** Size it wants: explicit, else measured within its limits. */
  get preferredWidth(): number {
    if (this._dirty & SIZE) this.validateSize()
    return this.wantedWidth()
  }
  get preferredHeight(): number {
    if (this._dirty & SIZE) this.validateSize()
    return this.wantedHeight()
  }

  // What a parent's layout calls. An element that is shown in a foreign container replaces the first two on itself.

  /** Puts the upper left corner of what the element covers there, by way of its x and y accessors. */
  setLayoutBoundsPosition(x: number, y: number): void {
    if (!this.plain) {
      const box = this.coveredBox(this._finalWidth, this._finalHeight, scratch)
      x -= box.x
      y -= box.y
    }
    if (this.x !== x) this.x = x
    if (this.y !== y) this.y = y
  }

  /** Own pixels. NaN leaves an axis to the element's own measure. */
  setLayoutSize(width: number, height: number): void {
    const { _rules: rules } = this
    const nextWidth = width >= 0 ? Math.max(rules.minWidth, Math.min(rules.maxWidth, width)) : NaN
    const nextHeight = height >= 0 ? Math.max(rules.minHeight, Math.min(rules.maxHeight, height)) : NaN
    if (!Object.is(nextWidth, this._givenWidth) || !Object.is(nextHeight, this._givenHeight)) {
      this._givenWidth = nextWidth
      this._givenHeight = nextHeight
    }
    this.updateFinalSize()
  }

  /** Width given by the parent's layout, NaN when it leaves the choice to the element. */
  get layoutWidth(): number {
    return this._givenWidth
  }
  get layoutHeight(): number {
    return this._givenHeight
  }

  /** The box it covers in its parent, under its own scale, rotation and anchor. */
  getLayoutBounds(out: Box = { x: 0, y: 0, width: 0, height: 0 }): Box {
    return this.placeBox(this.width, this.height, out)
  }

  /** The box it would cover if it had the size it wants. */
  getPreferredBounds(out: Box = { x: 0, y: 0, width: 0, height: 0 }): Box {
    return this.placeBox(this.preferredWidth, this.preferredHeight, out)
  }

  // Validation

  invalidateProps(): void {
    if (this._dirty & PROPS) return
    this._dirty |= PROPS
    if (this.hasEntered) waitingProps.add(this, this._depth)
  }

  invalidateSize(): void {
    if (this._dirty & SIZE) return
    this._dirty |= SIZE
    if (this.hasEntered) waitingSizes.add(this, this._depth)
    if (this._inLayout && !this.sizeIsSet()) this.parent?.invalidateSize()
  }

  invalidateDisplayList(): void {
    if (this._dirty & PLACES) return
    this._dirty |= PLACES
    if (this.hasEntered) waitingPlaces.add(this, this._depth)
  }

  validateProps(): void {
    if (!(this._dirty & PROPS)) return
    this._dirty &= ~PROPS
    this.commitProps()
  }

  validateSize(): void {
    if (!(this._dirty & SIZE)) return
    for (const child of innerElements(this)) child.validateSize()
    this._dirty &= ~SIZE
    const width = this.wantedWidth()
    const height = this.wantedHeight()
    if (!this.sizeIsSet()) this.measure()
    if (width !== this.wantedWidth() || height !== this.wantedHeight()) {
      if (this._inLayout) this.parent?.invalidateDisplayList()
    }
    this.updateFinalSize()
  }

  validatePlaces(): void {
    if (!(this._dirty & PLACES)) return
    const { width, height } = this
    this._dirty &= ~PLACES
    this.updateDisplayList(width, height)
  }

  /** Settles this element and all inside it now. */
  validateNow(): void {
    for (let round = 0; round < maxRounds && isDirty(this); round++) {
      eachInner(this, (element) => element.validateProps())
      eachInner(this, (element) => element.validateSize())
      eachInner(this, (element) => element.validatePlaces())
    }
  }

  get invalid(): boolean {
    return this._dirty !== 0
  }

  // Overridable steps

  /** Once, when it first comes to the stage. */
  protected createChildren(): void {}
  protected commitProps(): void {}
  protected measure(): void {
    this.setMeasuredSize(0, 0)
  }
  setMeasuredSize(width: number, height: number): void {
    this._naturalWidth = Math.ceil(width - 1e-6) || 0
    this._naturalHeight = Math.ceil(height - 1e-6) || 0
  }
  protected updateDisplayList(_width: number, _height: number): void {}

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.updateDepth()
    if (!this._created) {
      this._created = true
      this.createChildren()
    }
    if (this._dirty & PROPS) waitingProps.add(this, this._depth)
    if (this._dirty & SIZE) waitingSizes.add(this, this._depth)
    if (this._dirty & PLACES) waitingPlaces.add(this, this._depth)
  }

  /** @internal Called parents first, when the way up to the stage has another length. */
  updateDepth(): void {
    this._depth = (this.parent?._depth ?? -1) + 1
  }

  protected override isFollowed(): boolean {
    return this.watched || (this._inLayout && !!this.parent?.followsChildren)
  }

  /** Called by the display object after a transform property, `alpha` or `visible` took another value. */
  protected override changed(property: string): void {
    if (this.watched) propertyChanged(this, property)
    // Asked for with every step of everything that moves, so plain containers are not even called.
    if (this._inLayout && this.parent?.followsChildren) this.parent.childChanged(this, property)
  }

  /** A child's own transform changed; layouts that measure their children follow it. */
  childChanged(_child: DisplayObject, _property: string): void {}

  private explicitSizeChanged(): void {
    this.invalidateSize()
    this.updateFinalSize()
    if (this._inLayout) this.tellParent()
  }

  private sizeIsSet(): boolean {
    return this._ownWidth >= 0 && this._ownHeight >= 0
  }

  private wantedWidth(): number {
    const { _rules: rules } = this
    if (this._ownWidth >= 0) return this._ownWidth
    return Math.max(rules.minWidth, Math.min(rules.maxWidth, this._naturalWidth))
  }

  private wantedHeight(): number {
    const { _rules: rules } = this
    if (this._ownHeight >= 0) return this._ownHeight
    return Math.max(rules.minHeight, Math.min(rules.maxHeight, this._naturalHeight))
  }

  private updateFinalSize(): void {
    const width = this._givenWidth >= 0 ? this._givenWidth : this.wantedWidth()
    const height = this._givenHeight >= 0 ? this._givenHeight : this.wantedHeight()
    const wider = width !== this._finalWidth
    const higher = height !== this._finalHeight
    if (!wider && !higher) return
    this._finalWidth = width
    this._finalHeight = height
    this.invalidateDisplayList()
    if (this.watched) {
      if (wider) propertyChanged(this, 'width')
      if (higher) propertyChanged(this, 'height')
    }
    this.dispatch(Event.RESIZE)
  }

  /** No scale, rotation or anchor: the common case, in which the covered box is the size itself. */
  private get plain(): boolean {
    return (
      this.scaleX === 1 &&
      this.scaleY === 1 &&
      this.rotation === 0 &&
      this.skewX === 0 &&
      this.skewY === 0 &&
      this.anchorOffsetX === 0 &&
      this.anchorOffsetY === 0
    )
  }

  private placeBox(width: number, height: number, out: Box): Box {
    if (this.plain) {
      out.x = out.y = 0
      out.width = width
      out.height = height
    } else this.coveredBox(width, height, out)
    out.x += this.x
    out.y += this.y
    return out
  }

  /** The box around the transformed size, measured from the element's x and y. */
  private coveredBox(width: number, height: number, out: Box): Box {
    const { a, b, c, d } = this.getMatrix(transform)
    const left = -this.anchorOffsetX
    const top = -this.anchorOffsetY
    const right = left + width
    const bottom = top + height
    out.x = Math.min(a * left, a * right) + Math.min(c * top, c * bottom)
    out.y = Math.min(b * left, b * right) + Math.min(d * top, d * bottom)
    out.width = Math.max(a * left, a * right) + Math.max(c * top, c * bottom) - out.x
    out.height = Math.max(b * left, b * right) + Math.max(d * top, d * bottom) - out.y
    return out
  }
}

export interface Box {
  x: number
  y: number
  width: number
  height: number
}

const scratch: Box = { x: 0, y: 0, width: 0, height: 0 }
const transform = new Matrix()
const none: readonly UIElement[] = []

function innerElements(element: UIElement): readonly UIElement[] {
  return (element as { children?: readonly UIElement[] }).children ?? none
}

function eachInner(element: UIElement, step: (element: UIElement) => void): void {
  step(element)
  // Read anew each time: a step may add and take children.
  for (let i = 0; i < innerElements(element).length; i++) eachInner(innerElements(element)[i], step)
}

function isDirty(element: UIElement): boolean {
  return element.invalid || innerElements(element).some(isDirty)
}
