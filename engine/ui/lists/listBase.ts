import { TouchEvent } from '../../display/touch'
import { Event } from '../../events/event'
import { propertyChanged } from '../propertyChange'
import { DataGroup } from './dataGroup'
import type { ItemRenderer } from './itemRenderer'

export class ItemTapEvent extends Event {
  static readonly ITEM_TAP = 'itemTap'
  item: any = null
  itemIndex = -1
  itemRenderer: ItemRenderer = null!
}

/** CHANGING, whose data is the index asked for, may be prevented; CHANGE after a tap changed the selection, not after an assignment by code. */
export class ListBase extends DataGroup {
  private _selectedIndex = -1
  private _requireSelection = false
  /** Somebody asked for −1, which also a list that requires a selection then keeps. */
  private _noneWanted = false
  /** A tap is changing the selection and sends the events itself, whoever overrides the steps between. */
  private _tapping = false

  get selectedIndex(): number {
    return this._selectedIndex
  }
  set selectedIndex(value: number) {
    value = Number.isFinite(+value) ? Math.max(-1, Math.floor(+value)) : -1
    if (value !== this._selectedIndex) this.setSelectedIndex(value, false)
    else this._noneWanted = value < 0
  }

  get selectedItem(): any {
    return this.dataProvider?.at(this._selectedIndex) ?? null
  }
  set selectedItem(value: any) {
    this.selectedIndex = this.dataProvider?.indexOf(value) ?? -1
  }

  /** With data there, something is selected: the first item when nobody chose. */
  get requireSelection(): boolean {
    return this._requireSelection
  }
  set requireSelection(value: boolean) {
    this._requireSelection = !!value
    this._noneWanted = false
    if (value) this.invalidateProps()
  }

  setSelectedIndex(index: number, notify = false): void {
    this._noneWanted = index < 0
    if (index === this._selectedIndex) return
    if (notify && !this._tapping && !this.mayChange(index)) return
    this.select(index)
    if (notify && !this._tapping) this.dispatch(Event.CHANGE)
  }

  protected isItemIndexSelected(index: number): boolean {
    return index === this._selectedIndex
  }

  /** Shows on the item's row whether it is selected. */
  protected itemSelected(index: number, selected: boolean): void {
    const row = this.rowAt(index)
    if (row) row.selected = selected
  }

  /** Selects what a tap on the item asks for; false when that changes nothing. */
  protected itemTapped(index: number): boolean {
    this.setSelectedIndex(index, true)
    return true
  }

  protected select(index: number): void {
    const old = this._selectedIndex
    this._selectedIndex = index
    this.itemSelected(old, this.isItemIndexSelected(old))
    this.itemSelected(index, this.isItemIndexSelected(index))
    if (!this.watched) return
    propertyChanged(this, 'selectedIndex')
    propertyChanged(this, 'selectedItem')
  }

  override updateRenderer(renderer: ItemRenderer, index: number, item: any): ItemRenderer {
    renderer.selected = this.isItemIndexSelected(index)
    return super.updateRenderer(renderer, index, item)
  }

  protected override rendererAdded(renderer: ItemRenderer, index: number, item: any): void {
    super.rendererAdded(renderer, index, item)
    // Before the row's own listeners, which find the selection as the tap has made it.
    renderer.addEventListener(TouchEvent.TAP, this.rowTapped, this, false, 1)
  }
  protected override rendererRemoved(renderer: ItemRenderer, index: number, item: any): void {
    renderer.removeEventListener(TouchEvent.TAP, this.rowTapped, this)
    super.rendererRemoved(renderer, index, item)
  }

  private rowTapped({ currentTarget }: TouchEvent): void {
    const row = currentTarget as ItemRenderer
    const { itemIndex, data } = row
    if (itemIndex !== this._selectedIndex || this.tapsToggle) this.changeByTap(itemIndex)
    const event = new ItemTapEvent(ItemTapEvent.ITEM_TAP)
    event.itemRenderer = row
    event.itemIndex = itemIndex
    event.item = data
    this.dispatchEvent(event)
  }

  /** A tap on a selected item changes something too. */
  protected get tapsToggle(): boolean {
    return false
  }

  private changeByTap(index: number): void {
    if (!this.mayChange(index)) return
    let changed = false
    this._tapping = true
    try {
      changed = this.itemTapped(index)
    } finally {
      this._tapping = false
    }
    if (changed) this.dispatch(Event.CHANGE)
  }

  private mayChange(index: number): boolean {
    if (!this.hasEventListener(Event.CHANGING)) return true
    const event = new Event(Event.CHANGING, false, true)
    event.data = index
    return this.dispatchEvent(event)
  }

  protected override itemsShifted(index: number, count: number): void {
    super.itemsShifted(index, count)
    const moved = shifted(this._selectedIndex, index, count)
    if (moved === this._selectedIndex) return
    this.select(moved)
    this.invalidateProps()
  }

  protected override commitProps(): void {
    const count = this.numElements
    if (this._selectedIndex >= count && count > 0) this.select(-1)
    const wanted = this._requireSelection && !this._noneWanted
    if (wanted && this._selectedIndex < 0 && count > 0) this.select(0)
    super.commitProps()
  }
}

/** Where an item stands after others came or went; −1 when it went itself. */
export function shifted(index: number, at: number, count: number): number {
  if (index < at) return index
  return index < at - count ? -1 : index + count
}
