import type { CollectionEvent } from '../../engine/data/arrayCollection'
import type { DisplayObject } from '../../engine/display/displayObject'
import { Point } from '../../engine/display/geometry'
import type { Stage } from '../../engine/display/stage'
import { TouchEvent } from '../../engine/display/touch'
import { Event } from '../../engine/events/event'
import { type ItemRenderer, ItemTapEvent } from '../../engine/ui/lists'
import { contains, type FastItem } from './fastItem'
import { FastRows } from './fastRows'
import { type AddItemsEffect, ListEffects, type RemoveItemEffect } from './listEffects'
import { ListSelection } from './listSelection'

const point = new Point()

/**
 * A list for many or heavy items. Only those in view have renderers, and these are no display objects: their elements lie
 * in layers that all items share, so that a screen of items is drawn as a few runs of like things. The list stands in a
 * scroller, mostly. CHANGE when a tap or `selectedIndex` changed the selection, ITEM_TAP after every tap on an item.
 */
export class FastList extends FastRows {
  allowMultipleSelection = false
  /** There is always a selected item, once there was one. */
  requireSelection = false
  /** Taps deselect selected items. */
  swapSelect = false
  readonly _selection = new ListSelection((index, selected) => {
    const renderer = this._indexToRenderer.get(index)
    if (renderer) renderer.selected = selected
  })
  private readonly _effects = new ListEffects(this)
  /** The one that the finger went down on. */
  private _touched: FastItem | null = null
  private _touchStage: Stage | null = null

  // Selection

  get selectedIndex(): number {
    return this._selection.index
  }
  set selectedIndex(value: number) {
    if (value === this._selection.index) return
    if (value >= 0 && value < this.numElements) this.setSelectedIndex(value, true)
    else if (this.requireSelection) this.setSelectedIndex(0, true)
    else this._selection.clear()
  }

  get selectedItem(): any {
    return this.dataProvider?.at(this._selection.index) ?? null
  }
  set selectedItem(value: any) {
    const index = this.dataProvider?.indexOf(value) ?? -1
    if (index >= 0) this.selectedIndex = index
  }

  get selectedIndices(): readonly number[] {
    return this._selection.indices
  }
  set selectedIndices(value: readonly (number | string)[]) {
    this._selection.clear()
    const chosen = this.allowMultipleSelection ? value : value.slice(-1)
    for (const index of chosen) this._selection.add(Number(index), true)
  }

  /** `toggle` deselects it when it is selected. */
  setSelectedIndex(index: number, notify = false, toggle = false): void {
    this.itemSelected(index, !toggle || !this.isSelected(index))
    if (notify) this.dispatch(Event.CHANGE)
  }

  itemSelected(index: number, selected: boolean): void {
    if (selected) this._selection.add(index, this.allowMultipleSelection)
    else this._selection.remove(index, this.requireSelection)
  }

  protected override isSelected(index: number): boolean {
    return this._selection.has(index)
  }

  protected override dataReplaced(): void {
    this._selection.cutAt(this.numElements)
  }

  // Effects

  /** On, every item appears at once; off, one after the other, or when `itemAppearFunction` says so. */
  get onceAppear(): boolean {
    return this._gate.onceAppear
  }
  set onceAppear(value: boolean) {
    this._gate.onceAppear = !!value
    this.invalidateDisplayList()
  }
  get itemAppearFunction(): ((index: number, item: any) => boolean) | null {
    return this._gate.itemAppearFunction
  }
  set itemAppearFunction(value: ((index: number, item: any) => boolean) | null) {
    this._gate.itemAppearFunction = value
  }

  get removeItemEffect(): RemoveItemEffect | null {
    return this._effects.removeItemEffect
  }
  set removeItemEffect(value: RemoveItemEffect | null) {
    this._effects.removeItemEffect = value
  }
  get addItemsEffect(): AddItemsEffect | null {
    return this._effects.addItemsEffect
  }
  set addItemsEffect(value: AddItemsEffect | null) {
    this._effects.addItemsEffect = value
  }

  /** An effect runs; the list takes no touches meanwhile. */
  get playing(): boolean {
    return this._effects.playing
  }

  /** These three change the data with a motion. False when they wait for another one to end. */
  playRemoveItem(index: number): boolean {
    return this._effects.playRemoveItem(index)
  }
  playAddItem(index: number, items: unknown): boolean {
    return this._effects.playAddItem(index, items)
  }
  playMoveItem(from: number, to: number, duration?: number): boolean {
    return this._effects.playMoveItem(from, to, duration)
  }

  protected override endEffects(): void {
    this._effects.finish()
  }

  protected override dataChanged(event: CollectionEvent): void {
    super.dataChanged(event)
    this._effects.finishLater()
  }

  override hit(parentX: number, parentY: number): DisplayObject | null {
    return this.playing ? null : super.hit(parentX, parentY)
  }

  // The finger

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.addEventListener(TouchEvent.BEGIN, this.touchBegun, this)
    this.addEventListener(TouchEvent.END, this.touchEnded, this)
    this.addEventListener(TouchEvent.CANCEL, this.touchCancelled, this)
  }

  protected override onRemoveFromStage(): void {
    this.removeEventListener(TouchEvent.BEGIN, this.touchBegun, this)
    this.removeEventListener(TouchEvent.END, this.touchEnded, this)
    this.removeEventListener(TouchEvent.CANCEL, this.touchCancelled, this)
    this.letGo()
    super.onRemoveFromStage()
  }

  private touchBegun({ stageX, stageY }: TouchEvent): void {
    this.letGo()
    const { x, y } = this.toLocal(stageX, stageY, point)
    const item = this.itemAt(x, y)
    if (!item) return
    this._touched = item
    this._touchStage = this.stage
    this._touchStage?.addEventListener(TouchEvent.END, this.letGo, this)
    item.touchCaptured = true
    item.onTouch('begin', x, y)
  }

  private touchEnded({ stageX, stageY }: TouchEvent): void {
    const touched = this._touched
    if (!touched) return
    const { x, y } = this.toLocal(stageX, stageY, point)
    const item = this.itemAt(x, y)
    touched.touchCaptured = false
    item?.onTouch('end', x, y)
    if (item !== touched) return
    this._touched = null
    const { itemIndex: index } = touched
    if (this.swapSelect || !this.isSelected(index)) this.setSelectedIndex(index, true, true)
    touched.onTouch('tap', x, y)
    this.tellTap(touched)
  }

  private touchCancelled({ stageX, stageY }: TouchEvent): void {
    const touched = this._touched
    this.letGo()
    if (!touched) return
    const { x, y } = this.toLocal(stageX, stageY, point)
    touched.onTouch('cancle', x, y)
  }

  private letGo(): void {
    this._touchStage?.removeEventListener(TouchEvent.END, this.letGo, this)
    this._touchStage = null
    if (this._touched) this._touched.touchCaptured = false
    this._touched = null
  }

  private tellTap(item: FastItem): void {
    const event = new ItemTapEvent(ItemTapEvent.ITEM_TAP)
    event.itemRenderer = item as unknown as ItemRenderer
    event.itemIndex = item.itemIndex
    event.item = item.data
    this.dispatchEvent(event)
  }

  /** The first one whose box the point is in, edges included. */
  private itemAt(x: number, y: number): FastItem | null {
    let found: FastItem | null = null
    for (const item of this._indexToRenderer.values())
      if ((!found || item.itemIndex < found.itemIndex) && contains(item, x, y, this.scaleX, this.scaleY))
        found = item
    return found
  }
}
