import { type ArrayCollection, CollectionEvent } from '../../data/arrayCollection'
import type { DisplayObject } from '../../display/displayObject'
import { Group } from '../group'
import type { Layout } from '../layouts/layoutBase'
import type { SkinClass } from '../skin'
import { ItemRenderer, type ItemRendererClass } from './itemRenderer'

/** Rows made for what is in view when its layout is virtual, for all otherwise. */
export class DataGroup extends Group {
  private _data: ArrayCollection | null = null
  private _itemRenderer: ItemRendererClass | null = null
  private _rendererFunction: ((item: any) => ItemRendererClass) | null = null
  private _rendererSkin: string | SkinClass | null = null
  private _virtual = true
  /** Rows in use, by the index of their item. */
  private _rows = new Map<number, ItemRenderer>()
  /** Rows out of use. In a scrolling list they stay hidden children: using them again costs no coming and going. */
  private _spare: ItemRenderer[] = []
  /** Rows whose item has to be given to them anew. */
  private _stale = new Set<ItemRenderer>()
  private _typicalKnown = false

  get dataProvider(): ArrayCollection | null {
    return this._data
  }
  set dataProvider(value: ArrayCollection | null) {
    if (value === this._data) return
    this.listen(false)
    this._data = value
    if (this.hasEntered) this.listen(true)
    this.startAnew()
    this.dataReplaced()
  }

  get itemRenderer(): ItemRendererClass | null {
    return this._itemRenderer
  }
  set itemRenderer(value: ItemRendererClass | null) {
    if (value === this._itemRenderer) return
    this._itemRenderer = value
    this.dropRows()
  }

  get itemRendererFunction(): ((item: any) => ItemRendererClass) | null {
    return this._rendererFunction
  }
  set itemRendererFunction(value: ((item: any) => ItemRendererClass) | null) {
    if (value === this._rendererFunction) return
    this._rendererFunction = value
    this.dropRows()
  }

  get itemRendererSkinName(): string | SkinClass | null {
    return this._rendererSkin
  }
  set itemRendererSkinName(value: string | SkinClass | null) {
    if (value === this._rendererSkin) return
    this._rendererSkin = value
    this.dropRows()
  }

  /** Off, every row is made. A list that does not scroll makes every row anyway. */
  get useVirtualLayout(): boolean {
    return this._virtual
  }
  set useVirtualLayout(value: boolean) {
    this._virtual = !!value
    this.tellLayout()
  }

  override get scrollEnabled(): boolean {
    return super.scrollEnabled
  }
  override set scrollEnabled(value: boolean) {
    super.scrollEnabled = value
    this.tellLayout()
  }

  override get layout(): Layout | null {
    return super.layout
  }
  override set layout(value: Layout | null) {
    super.layout = value
    this._typicalKnown = false
    this.tellLayout()
  }

  // Binding rows to items

  /** Last step of binding a row; overriders come after the engine. */
  updateRenderer(renderer: ItemRenderer, index: number, item: any): ItemRenderer {
    renderer.itemIndex = index
    renderer.data = item
    return renderer
  }

  protected rendererAdded(_renderer: ItemRenderer, _index: number, _item: any): void {}
  protected rendererRemoved(_renderer: ItemRenderer, _index: number, _item: any): void {}

  /** Another collection was set. */
  protected dataReplaced(): void {}
  /** Items came (positive) or went (negative) at the index. */
  protected itemsShifted(_index: number, _count: number): void {}

  /** The row that shows the item, none while it has no row. */
  protected rowAt(index: number): ItemRenderer | undefined {
    return this._rows.get(index)
  }
  protected get rows(): Iterable<ItemRenderer> {
    return this._rows.values()
  }

  override get numElements(): number {
    return this._data?.length ?? 0
  }

  override getElementAt(index: number): DisplayObject | null {
    return this._rows.get(index) ?? null
  }

  override getVirtualElementAt(index: number): DisplayObject | null {
    if (index < 0 || index >= this.numElements) return null
    const item = this._data!.at(index)
    let row = this._rows.get(index)
    if (row && this._rendererFunction && row.constructor !== this.classFor(item)) {
      this.putAside(index)
      row = undefined
    }
    if (!row) {
      row = this.takeSpare(item, index) ?? this.newRow(item, index)
      this._rows.set(index, row)
      this.sortIn(row, index)
    }
    if (this._stale.delete(row) || row.itemIndex !== index) this.updateRenderer(row, index, item)
    return row
  }

  /** Rows that leave the view still show, beyond its edge, until another needs them: hiding each would change the picture twice. */
  override setVirtualElementIndicesInView(start: number, end: number): void {
    for (const [index, row] of this._rows) if (index < start || index > end) this.letGo(index, row)
  }

  protected override updateDisplayList(width: number, height: number): void {
    const left = this._spare.filter((row) => row.visible)
    super.updateDisplayList(width, height)
    // The layout may have moved the view's edge past them.
    for (const row of left) if (this._spare.includes(row)) this.hide(row)
  }

  private classFor(item: any): ItemRendererClass {
    return this._rendererFunction?.(item) ?? this._itemRenderer ?? ItemRenderer
  }

  private newRow(item: any, index: number): ItemRenderer {
    const row = new (this.classFor(item))()
    // Before it comes to the stage, where it would take the theme's default skin.
    if (this._rendererSkin && !row.skinName) row.skinName = this._rendererSkin
    this._stale.add(row)
    this.addChild(row)
    this.rendererAdded(row, index, item)
    return row
  }

  /** One that still shows the item is right already. */
  private takeSpare(item: any, index: number): ItemRenderer | undefined {
    const Kind = this.classFor(item)
    const usable = this._spare.filter((row) => row.constructor === Kind)
    const row = usable.find((each) => each.data === item && each.itemIndex === index) ?? usable.at(-1)
    if (!row) return undefined
    this._spare.splice(this._spare.indexOf(row), 1)
    if (row.data !== item || row.itemIndex !== index) this._stale.add(row)
    // Owners may have taken hidden rows off the display.
    if (row.parent !== this) this.addChild(row)
    row.visible = true
    return row
  }

  private putAside(index: number): void {
    const row = this._rows.get(index)
    if (!row) return
    this.letGo(index, row)
    this.hide(row)
  }

  private letGo(index: number, row: ItemRenderer): void {
    this._rows.delete(index)
    row.touchCaptured = false
    this._spare.push(row)
  }

  private hide(row: ItemRenderer): void {
    row.visible = false
    // On top of the others, where it disturbs nobody's index.
    this.setChildIndex(row, this.numChildren - 1)
  }

  /** Children stand in the order of their items, for rows that overlap and for code that asks by child index. */
  private sortIn(row: ItemRenderer, index: number): void {
    let before = -1
    for (const each of this._rows.keys()) if (each < index && each > before) before = each
    const place = before < 0 ? 0 : this.getChildIndex(this._rows.get(before)!) + 1
    this.setChildIndex(row, this.getChildIndex(row) < place ? place - 1 : place)
  }

  // Changes

  private collectionChanged(event: CollectionEvent): void {
    const { kind, location, items } = event
    if (kind === 'add') this.shift(location, items.length)
    else if (kind === 'remove') this.shift(location, -items.length)
    else if (kind === 'update' || kind === 'replace') this.markStale(location)
    else this.startAnew()
    this.invalidateProps()
    this.invalidateSize()
    this.invalidateDisplayList()
  }

  private shift(location: number, count: number): void {
    const { layout } = this
    for (let i = 0; i < Math.abs(count); i++) {
      if (count > 0) layout?.elementAdded(location + i)
      else layout?.elementRemoved(location)
    }
    for (let i = location; i < location - count; i++) this.putAside(i)
    this.moveRows(location, count)
    this.itemsShifted(location, count)
  }

  private moveRows(location: number, count: number): void {
    let any = false
    for (const index of this._rows.keys()) any ||= index >= location
    if (!any) return
    const moved = [...this._rows].map(
      ([index, row]) => [index < location ? index : index + count, row] as const,
    )
    this._rows = new Map(moved.sort(([a], [b]) => a - b))
    // Rows keep their item when only their index changed.
    for (const [index, row] of this._rows) row.itemIndex = index
  }

  private markStale(index: number): void {
    const row = this._rows.get(index)
    if (row) this._stale.add(row)
    const item = this._data!.at(index)
    for (const each of this._spare) if (each.itemIndex === index || each.data === item) each.itemIndex = -1
  }

  /** All rows stay and are given the items that now stand at their indices. */
  private startAnew(): void {
    for (const row of this._rows.values()) this._stale.add(row)
    for (const row of this._spare) row.itemIndex = -1
    this._typicalKnown = false
    this.layout?.clearVirtualLayoutCache()
    this.invalidateProps()
    this.invalidateSize()
    this.invalidateDisplayList()
  }

  private dropRows(): void {
    for (const row of [...this._rows.values(), ...this._spare]) {
      this.rendererRemoved(row, row.itemIndex, row.data)
      this.removeChild(row)
    }
    this._rows.clear()
    this._spare = []
    this._stale.clear()
    this.startAnew()
  }

  private tellLayout(): void {
    if (this.layout) this.layout.useVirtualLayout = this._virtual && this.scrollEnabled
  }

  private listen(on: boolean): void {
    if (on) this._data?.addEventListener(CollectionEvent.COLLECTION_CHANGE, this.collectionChanged, this)
    else this._data?.removeEventListener(CollectionEvent.COLLECTION_CHANGE, this.collectionChanged, this)
  }

  // Validation

  protected override commitProps(): void {
    super.commitProps()
    const count = this.numElements
    for (const index of [...this._rows.keys()]) if (index >= count) this.putAside(index)
    if (this.layout?.useVirtualLayout) this.learnTypicalSize()
    else {
      for (let i = 0; i < count; i++) this.getVirtualElementAt(i)
      // Where every item has its row, whoever walks over the children takes each of them for an item.
      for (const row of this._spare) this.removeChild(row)
    }
    // Rows in view stay there in most cases, and the layout asks for them only if it has to run.
    for (const [index, row] of [...this._rows]) if (this._stale.has(row)) this.getVirtualElementAt(index)
  }

  private learnTypicalSize(): void {
    if (this._typicalKnown || !this.numElements) return
    const row = this.getVirtualElementAt(0) as ItemRenderer
    row.validateNow()
    this._typicalKnown = true
    const { width, height } = row.getPreferredBounds()
    this.layout!.setTypicalSize(width, height)
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.listen(true)
    // Nobody listened while it was away, and rows may have let go of their items.
    if (this._rows.size) this.startAnew()
  }

  protected override onRemoveFromStage(): void {
    this.listen(false)
    super.onRemoveFromStage()
  }
}
