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
  private arranger: Layout | null = null
  private scrolls = false
  private positionH = 0
  private positionV = 0
  private contentW = 0
  private contentH = 0
  private view: Rect | null = null
  /** Its layout is moving the children at this moment. */
  private arranging = false

  /** Without one, children stand where their own distances put them. */
  get layout(): Layout | null {
    return this.arranger
  }
  set layout(value: Layout | null) {
    if (value === this.arranger) return
    if (this.arranger) this.arranger.target = null
    this.arranger = value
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
    return this.scrolls
  }
  set scrollEnabled(value: boolean) {
    if (value === this.scrolls) return
    this.scrolls = value
    this.updateScrollRect()
  }

  get scrollH(): number {
    return this.positionH
  }
  set scrollH(value: number) {
    value = +value || 0
    if (value === this.positionH) return
    this.positionH = value
    this.scrolled('scrollH')
  }

  get scrollV(): number {
    return this.positionV
  }
  set scrollV(value: number) {
    value = +value || 0
    if (value === this.positionV) return
    this.positionV = value
    this.scrolled('scrollV')
  }

  get contentWidth(): number {
    return this.contentW
  }
  get contentHeight(): number {
    return this.contentH
  }

  setContentSize(width: number, height: number): void {
    width = Math.ceil(width - 1e-6) || 0
    height = Math.ceil(height - 1e-6) || 0
    const wider = width !== this.contentW
    const higher = height !== this.contentH
    this.contentW = width
    this.contentH = height
    if (!this.watched) return
    if (wider) propertyChanged(this, 'contentWidth')
    if (higher) propertyChanged(this, 'contentHeight')
  }

  updateScrollRect(): void {
    if (!this.scrolls) {
      if (this.view) this.scrollRect = this.view = null
      return
    }
    this.view ??= new Rect()
    this.scrollRect = this.view.setTo(this.positionH, this.positionV, this.width, this.height)
  }

  // Elements, as its layout sees them

  get numElements(): number {
    return this.numChildren
  }
  getElementAt(index: number): DisplayObject | null {
    return this.getChildAt(index)
  }
  /** A list that makes its rows only in view overrides these two. */
  getVirtualElementAt(index: number): DisplayObject | null {
    return this.getElementAt(index)
  }
  setVirtualElementIndicesInView(_start: number, _end: number): void {}

  // Validation

  protected override measure(): void {
    if (this.arranger) this.arranger.measure()
    else measureBasic(this)
  }

  protected override updateDisplayList(width: number, height: number): void {
    this.arranging = true
    try {
      if (this.arranger) this.arranger.updateDisplayList(width, height)
      else placeBasic(this, width, height)
    } finally {
      this.arranging = false
    }
    this.updateScrollRect()
  }

  protected override childAdded(child: DisplayObject, index: number): void {
    super.childAdded(child, index)
    this.invalidateSize()
    this.invalidateDisplayList()
  }

  protected override childRemoved(child: DisplayObject, index: number): void {
    super.childRemoved(child, index)
    this.invalidateSize()
    this.invalidateDisplayList()
  }

  protected override childMoved(child: DisplayObject, from: number, to: number): void {
    super.childMoved(child, from, to)
    if (this.arranger && !(this.arranger instanceof BasicLayout)) this.invalidateDisplayList()
  }

  /**
   * A child that moves itself changes what this group measures, but is not put back. One that takes another shape takes
   * other room.
   */
  override childChanged(child: DisplayObject, property: string): void {
    if (this.arranging || property === 'alpha' || property === 'visible') return
    const basic = !this.arranger || this.arranger instanceof BasicLayout
    if (property === 'x' || property === 'y') {
      if (!basic) return
      this.invalidateSize()
      if (this.scrolls) this.invalidateDisplayList()
    } else {
      this.invalidateSize()
      if (!basic || this.scrolls || (child as Group).hasLayoutRules) this.invalidateDisplayList()
    }
  }

  private scrolled(property: 'scrollH' | 'scrollV'): void {
    this.updateScrollRect()
    this.arranger?.scrollPositionChanged()
    if (this.watched) propertyChanged(this, property)
  }
}

/** Always as large as the stage; the root of full-screen layers. */
export class UILayer extends Group {
  private host: Stage | null = null

  protected override onAddToStage(): void {
    this.host = this.stage
    this.host?.addEventListener(Event.RESIZE, this.fillStage, this)
    this.fillStage()
    super.onAddToStage()
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    this.host?.removeEventListener(Event.RESIZE, this.fillStage, this)
    this.host = null
  }

  private fillStage(): void {
    if (!this.host) return
    this.width = this.host.width
    this.height = this.host.height
  }
}
