import type { DisplayObject } from '../../engine/display/displayObject'
import { TouchEvent } from '../../engine/display/touch'
import { Event } from '../../engine/events/event'
import { EventDispatcher, type EventListener } from '../../engine/events/eventDispatcher'
import { guard } from '../../engine/events/failures'
import { callLater } from '../../engine/time/frame'
import type { Skin } from '../../engine/ui/skin'
import { type Disposable, dispose } from '../runtime/disposable'
import { type ItemElement, ItemElements } from './itemElements'
import { dependsOnSize, placeByRules } from './itemRules'
import { type ItemSkin, makeItemSkin, nameOfSkin } from './itemSkin'
import { type ItemHost, ItemStates } from './itemStates'

/** What the finger does on an item. */
export type ItemTouch = 'begin' | 'end' | 'tap' | 'cancle'

/**
 * An item of a fast list, or a smaller one inside its skin. It is no display object: the elements of its skin lie in
 * layers that all items share, and it moves, scales, hides and shows them. Skins and game code give items members of
 * any name, so what is private here begins with "_".
 */
export class FastCompBase extends EventDispatcher {
  includeInLayout = true
  /** Slot of its elements in the layers. */
  depth = 0
  /** The item index that it is bound to. */
  itemIndex = -1
  disposeArr: Disposable[] = []
  protected _enabled = true
  private _width = 0
  private _height = 0
  private _selected = false
  private _touched = false
  private _item: any
  private _ownSkinName: ItemSkin | null = null
  private _skin: Skin | null = null
  private _measurePlanned = false
  private readonly _elements = new ItemElements()
  private readonly _states = new ItemStates(this, this._elements)
  /** Elements that are placed by their own size, with the place they were given last. */
  private _followed = new Map<ItemElement, { x: number; y: number }>()

  // Overridable

  onTouch(kind: ItemTouch, _x: number, _y: number): void {
    if (kind === 'tap') this.onTap()
  }
  /** Its skin's parts are there; once for each skin. */
  onReady(): void {}
  onTap(): void {}
  /** On every layout of the list while the item is in view: keep it cheap. */
  onDataUpdate(_data: any): void {}

  /** Its elements stay in the layers, which go as a whole. */
  dispose(): void {
    for (const element of this._elements.list) if (element instanceof FastCompBase) element.dispose()
    this.disposeArr = dispose(this.disposeArr)
  }

  // Place and looks

  get x(): number {
    return this._elements.x
  }
  set x(value: number) {
    this._elements.moveTo(value, this._elements.y)
  }
  get y(): number {
    return this._elements.y
  }
  set y(value: number) {
    this._elements.moveTo(this._elements.x, value)
  }
  setLayoutBoundsPosition(x: number, y: number): void {
    this._elements.moveTo(x, y)
  }

  get scaleX(): number {
    return this._elements.scaleX
  }
  set scaleX(value: number) {
    this._elements.setScale(value, this._elements.scaleY)
  }
  get scaleY(): number {
    return this._elements.scaleY
  }
  set scaleY(value: number) {
    this._elements.setScale(this._elements.scaleX, value)
  }

  get visible(): boolean {
    return this._elements.visible
  }
  set visible(value: boolean) {
    this._elements.setVisible(!!value)
  }

  /** Times each element's own. */
  get alpha(): number {
    return this._elements.alpha
  }
  set alpha(value: number) {
    this._elements.setAlpha(value)
  }

  get width(): number {
    return this.includeInLayout ? this._width : 0
  }
  set width(value: number) {
    this._width = value
  }
  get height(): number {
    return this.includeInLayout ? this._height : 0
  }
  set height(value: number) {
    this._height = value
  }

  // Skin

  get skinName(): ItemSkin | null {
    return this._ownSkinName
  }
  set skinName(value: ItemSkin | null) {
    this._ownSkinName = value
    const skin = this.getItemSkin(value)
    if (skin) this.setSkin(skin)
  }

  getItemSkin(skin: ItemSkin | null): Skin | null {
    return makeItemSkin(skin, (name) => console.warn(`${name} not loaded`))
  }

  getSkin(): Skin | null {
    return this._skin
  }

  setSkin(skin: Skin): void {
    for (const name of this._skin?.partNames ?? []) this.setSkinPart(name, undefined)
    this._skin = skin
    this._followed = new Map()
    this._states.forget()
    this._elements.adopt(skin.elements)
    this.updateBound(skin)
    for (const name of skin.partNames) this.setSkinPart(name, skin[name])
    // One that fails still takes its place in the list.
    guard(() => this.onReady())
    if (this._item !== undefined && this._item !== null) guard(() => this.onDataUpdate(this._item))
  }

  setSkinPart(name: string, value: unknown): void {
    ;(this as any)[name] = value
  }

  /** The list, or the layers of the item that holds this one. */
  get parent(): ItemHost | null {
    return (this._skin?.hostComponent ?? null) as ItemHost | null
  }

  /**
   * Takes the skin's size, and places the elements that have distances from its edges and centre. That is the skin's one
   * word on them: from then on the item alone decides on its size and moves its parts.
   */
  updateBound(skin: Skin): void {
    const { width, height } = skin
    if (!(width && height)) throw new Error(`${nameOfSkin(skin)} didn't set width/height`)
    this.width = width
    this.height = height
    this._elements.inOwnPixels(() => {
      for (const element of skin.elements) {
        const place = placeByRules(element, width, height, !this._ownSkinName)
        Object.assign(element, place)
        if (dependsOnSize(element)) this.followSize(element, place)
      }
    })
  }

  /** Places elements that took another size, before the next frame is drawn. */
  invalidateSize(): void {
    if (this._measurePlanned) return
    this._measurePlanned = true
    callLater(() => {
      this._measurePlanned = false
      if (this._skin) this._elements.inOwnPixels(() => this.placeFollowed(this._skin!))
    })
  }

  private placeFollowed({ width, height }: Skin): void {
    for (const [element, given] of this._followed) {
      const { x, y } = placeByRules(element, width, height, !this._ownSkinName)
      // What the item has moved since stays where it is.
      if (Math.abs(element.x - given.x) < 0.01) element.x = given.x = x
      if (Math.abs(element.y - given.y) < 0.01) element.y = given.y = y
    }
  }

  /** Texts and pictures get their size with their content, and another one with other content. */
  private followSize(element: DisplayObject, place: { x: number; y: number }): void {
    const known = this._followed.has(element)
    this._followed.set(element, place)
    if (known) return
    element.addEventListener(Event.RESIZE, this.invalidateSize, this)
    this.disposeArr.push({
      dispose: () => element.removeEventListener(Event.RESIZE, this.invalidateSize, this),
    })
  }

  // Data and states

  get data(): any {
    return this._item
  }
  set data(value: any) {
    this._item = value
    if (this._skin) this.onDataUpdate(value)
  }

  get enabled(): boolean {
    return this._enabled
  }

  get selected(): boolean {
    return this._selected
  }
  set selected(value: boolean) {
    if (!!value === this._selected) return
    this._selected = !!value
    this.setState(this.getApplyState())
  }

  /** The finger that pressed it is still down. */
  get touchCaptured(): boolean {
    return this._touched
  }
  set touchCaptured(value: boolean) {
    if (!!value === this._touched) return
    this._touched = !!value
    this.setState(this.getApplyState())
  }

  getApplyState(): string {
    const state = !this.enabled ? 'disabled' : this._touched ? 'down' : 'up'
    if (!this._selected) return state
    if (this._skin?.hasState(`${state}AndSelected`)) return `${state}AndSelected`
    return this.enabled ? 'down' : 'disabled'
  }

  getCurrentState(): string {
    return this._states.current || this._skin?.currentState || this.getApplyState()
  }

  /** A state that the skin does not have changes nothing. */
  setState(name: string): void {
    if (this._skin && this.parent) this._states.show(this._skin, name)
  }

  // Touches

  /** Parts are display objects, which get touches of their own; the item as a whole has `onTap`. */
  tap(part: string | DisplayObject, listener: EventListener<TouchEvent>, context?: unknown): Disposable {
    const target: DisplayObject | undefined = typeof part === 'string' ? (this as any)[part] : part
    if (!target) {
      console.error(`${this.constructor.name} has no part "${part}" to be tapped`)
      return { dispose() {} }
    }
    target.addEventListener(TouchEvent.TAP, listener, context)
    const handle = { dispose: () => target.removeEventListener(TouchEvent.TAP, listener, context) }
    this.disposeArr.push(handle)
    return handle
  }
}

/** A smaller item inside an item's skin. */
export class FastComp extends FastCompBase {}
