import { DisplayContainer } from '../display/displayContainer'
import type { DisplayObject } from '../display/displayObject'
import { Rect } from '../display/geometry'
import type { Stage } from '../display/stage'
import { Event } from '../events/event'
import { BasicLayout, measureBasic, placeBasic } from './layouts/basicLayout'
import type { Layout } from './layouts/layoutBase'
import { propertyChanged } from './propertyChange'

/** A container that lays its children out and can scroll. Touches hit its whole area unless `passThrough`. */
export class Group extends DisplayContainer {
  override followsChildren = true
  private _arranger: Layout | null = null
  private _scrolls = false
  private _positionH = 0
  private _positionV = 0
  private _contentW = 0
  private _contentH = 0
  private _window: Rect | null = null
  /** Its layout is moving the children at this moment. */
  private _arranging = false

  /** Without one, children stand where their own distances put them. */
  get layout(): Layout | null {
    return this._arranger
  }
  set layout(value: Layout | null) {
    if (value === this._arranger) return
    if (this._arranger) this._arranger.target = null
    this._arranger = value
    if (value) value.target = this
    this.invalidateProps()
    this.invalidateSize()
    this.invalidateDisplayList()
  }

  /** Assigned by skins. */
  get elementsContent(): readonly DisplayObject[] {
    return this.children
  }
  set elementsContent(value: readonly DisplayObject[]) {
    for (const element of value ?? []) this.addChild(element)
  }

  // Scrolling

  /** Shows only its own area; the rest of the content is reached by the scroll position. */
  get scrollEnabled(): boolean {
    return this._scrolls
  }
  set scrollEnabled(value: boolean) {
    if (value === this._scrolls) return
    this._scrolls = value
    this.updateScrollRect()
  }

  get scrollH(): number {
    return this._positionH
  }
  set scrollH(value: number) {
    value = +value || 0
    if (value === this._positionH) return
    this._positionH = value
    this.scrolled('scrollH')
  }

  get scrollV(): number {
    return this._positionV
  }
  set scrollV(value: number) {
    value = +value || 0
    if (value === this._positionV) return
    this._positionV = value
    this.scrolled('scrollV')
  }

  get contentWidth(): number {
    return this._contentW
  }
  get contentHeight(): number {
    return this._contentH
  }

  setContentSize(width: number, height: number): void {
    width = Math.ceil(width - 1e-6) || 0
    height = Math.ceil(height - 1e-6) || 0
    const wider = width !== this._contentW
    const higher = height !== this._contentH
    this._contentW = width
    this._contentH = height
    if (!this.watched) return
    if (wider) propertyChanged(this, 'contentWidth')
    if (higher) propertyChanged(this, 'contentHeight')
  }

  updateScrollRect(): void {
    if (!this._scrolls) {
      if (this._window) this.scrollRect = this._window = null
      return
    }
    this._window ??= new Rect()
    this.scrollRect = this._window.setTo(this._positionH, this._positionV, this.width, this.height)
  }

  // Elements, as its layout sees them

  get numElements(): number {
    return this.numChildren
  }
  getElementAt(index: number): DisplayObject | null {
    return this.getChildAt(index)
  }
  /**
   * A list that makes its rows only in view overrides these two. With a layout of its own, its elements need not be
   * display objects.
   */
  getVirtualElementAt(index: number): object | null {
    return this.getElementAt(index)
  }
  setVirtualElementIndicesInView(_start: number, _end: number): void {}

  // Validation

  protected override measure(): void {
    if (this._arranger) this._arranger.measure()
    else measureBasic(this)
  }

  protected override updateDisplayList(width: number, height: number): void {
    this._arranging = true
    try {
      if (this._arranger) this._arranger.updateDisplayList(width, height)
      else placeBasic(this, width, height)
    } finally {
      this._arranging = false
    }
    this.updateScrollRect()
  }

  protected override childAdded(child: DisplayObject, index: number): void {
    super.childAdded(child, index)
    if (this._arranging) return
    this.invalidateSize()
    this.invalidateDisplayList()
  }

  protected override childRemoved(child: DisplayObject, index: number): void {
    super.childRemoved(child, index)
    if (this._arranging) return
    this.invalidateSize()
    this.invalidateDisplayList()
  }

  protected override childMoved(child: DisplayObject, from: number, to: number): void {
    super.childMoved(child, from, to)
    if (this._arranging || !this._arranger || this._arranger instanceof BasicLayout) return
    this.invalidateDisplayList()
  }

  /**
   * A child that moves itself changes what this group measures, but is not put back. One that takes another shape takes
   * other room.
   */
  override childChanged(child: DisplayObject, property: string): void {
    if (this._arranging || property === 'alpha' || property === 'visible') return
    const basic = !this._arranger || this._arranger instanceof BasicLayout
    if (property === 'x' || property === 'y') {
      if (!basic) return
      this.invalidateSize()
      if (this._scrolls) this.invalidateDisplayList()
    } else {
      this.invalidateSize()
      if (!basic || this._scrolls || (child as Group).hasLayoutRules) this.invalidateDisplayList()
    }
  }

  private scrolled(property: 'scrollH' | 'scrollV'): void {
    this.updateScrollRect()
    this._arranger?.scrollPositionChanged()
    if (this.watched) propertyChanged(this, property)
  }
}

/** Always as large as the stage; the root of full-screen layers. */
export class UILayer extends Group {
  private _host: Stage | null = null

  protected override onAddToStage(): void {
    this._host = this.stage
    this._host?.addEventListener(Event.RESIZE, this.fillStage, this)
    this.fillStage()
    super.onAddToStage()
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    this._host?.removeEventListener(Event.RESIZE, this.fillStage, this)
    this._host = null
  }

  private fillStage(): void {
    if (!this._host) return
    this.width = this._host.width
    this.height = this._host.height
  }
}
