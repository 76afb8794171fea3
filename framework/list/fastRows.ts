import { type ArrayCollection, CollectionEvent } from '../../engine/data/arrayCollection'
import { guard } from '../../engine/events/failures'
import { Group } from '../../engine/ui/group'
import { HorizontalLayout, type Layout, TileLayout, VerticalLayout } from '../../engine/ui/layout'
import { display } from '../runtime/display'
import { AppearGate } from './appearGate'
import { FastGroupManager, type LayerRules } from './fastGroupManager'
import { FastItem } from './fastItem'
import { FastLayoutBase, type LayoutSettings } from './fastLayout'
import { FastLayoutTile } from './fastLayoutTile'
import { FastLayoutHorizontal, FastLayoutVertical } from './fastStackLayouts'
import type { ItemElement } from './itemElements'
import { type ItemSkin, makeItemSkin } from './itemSkin'
import type { ItemHost } from './itemStates'

export type FastItemClass = new () => FastItem

/** The half of a fast list that gives data items their renderers and these their place in the layers. */
export class FastRows extends Group implements ItemHost {
  itemRenderer: FastItemClass | null = null
  itemRendererFunction: ((item: any) => FastItemClass | null | undefined) | null = null
  itemRendererSkinName: ItemSkin | null = null
  /** Renderers in use, by the index of their item. */
  readonly _indexToRenderer = new Map<number, FastItem>()
  /** Hidden renderers that wait for another item; their elements stay in the layers. */
  _freeRenderers: FastItem[] = []
  /** Stands in for all items that have not appeared yet. */
  _tempRenderer: FastItem | null = null
  /** Renderers made since the layers were: the next one's slot. */
  protected _fastItemCount = 0
  protected readonly _gate = new AppearGate(() => this.invalidateDisplayList())
  private _layers: FastGroupManager | null = null
  private _collection: ArrayCollection | null = null
  /** Index of the item that is being bound: its size is asked for right after. */
  private _binding = -1

  constructor() {
    super()
    this.openLayers()
  }

  protected get layerRules(): LayerRules {
    return { knowsMovies: false, compLayerIndex: 3 }
  }

  get dataProvider(): ArrayCollection | null {
    return this._collection
  }
  set dataProvider(value: ArrayCollection | null) {
    if (value === this._collection) return
    this.endEffects()
    this.listen(false)
    this._collection = value
    if (this.hasEntered) this.listen(true)
    this._gate.restart()
    this.dataReplaced()
    this.invalidateDisplayList()
  }

  protected dataReplaced(): void {}
  /** Before the items are taken from whoever moves them. */
  protected endEffects(): void {}

  /** The skin of its items. */
  get skinName(): ItemSkin | null {
    return this.itemRendererSkinName
  }
  set skinName(value: ItemSkin | null) {
    if (value === this.itemRendererSkinName) return
    this.itemRendererSkinName = value
    this.diposeItemRenderers()
    if (this._layers) {
      this.closeLayers()
      this.openLayers()
    }
    this.invalidateDisplayList()
  }

  // Layout

  /** Takes the settings of an engine layout into a fast one of its kind. */
  override get layout(): Layout | null {
    return super.layout
  }
  override set layout(value: Layout | null) {
    if (value === super.layout) return
    super.layout = fastLayoutFor(value)
  }

  get fastLayout(): FastLayoutBase {
    return this.layout as FastLayoutBase
  }

  protected override createChildren(): void {
    super.createChildren()
    if (!this.layout) this.layout = new FastLayoutBase()
  }

  /** Layouts walk items, not children. */
  override get numElements(): number {
    return this._collection?.length ?? 0
  }

  /** Forgets where one item lies, or all, so that the next layout measures anew. */
  clearItemPos(index?: number): void {
    if (index !== undefined && index === this._binding) return
    this.fastLayout?.clearItemPos(index)
    this.invalidateDisplayList()
  }

  removeItemPos(index: number): void {
    this.fastLayout?.removeItemPos(index)
  }

  // Renderers

  /** The item's renderer, bound to it once more; a stand-in while the item has not appeared. */
  override getVirtualElementAt(index: number): any {
    const item = this._collection?.at(index)
    if (!this._gate.getAppear(index, item, this.numElements)) {
      this.recycleItemRenderer(index)
      return this.standIn(item)
    }
    let renderer = this._indexToRenderer.get(index)
    if (renderer && !(renderer instanceof this.classFor(item))) {
      this.recycleItemRenderer(index)
      renderer = undefined
    }
    if (!renderer) {
      renderer = this.getItemRenderer(item)
      this._indexToRenderer.set(index, renderer)
    }
    this.bindRenderer(renderer, index, item)
    return renderer
  }

  /** An item that cannot be shown is reported; the others still are. */
  bindRenderer(renderer: FastItem, index: number, item: unknown): void {
    this._binding = index
    renderer.itemIndex = index
    guard(() => {
      renderer.data = item
    })
    renderer.selected = this.isSelected(index)
    this._binding = -1
  }

  protected isSelected(_index: number): boolean {
    return false
  }

  /** A free renderer of the right class, best the one that still shows the item, or a new one. */
  getItemRenderer(item: unknown, withEffect = true): FastItem {
    const Kind = this.classFor(item)
    const free = this.takeFree(Kind, item)
    const renderer = free ?? this.newRenderer(Kind)
    renderer.scaleX = renderer.scaleY = 1
    renderer.setLayoutBoundsPosition(0, 0)
    renderer.visible = true
    if (!free && withEffect) renderer.playEffect()
    return renderer
  }

  private classFor(item: unknown): FastItemClass {
    return this.itemRendererFunction?.(item) ?? this.itemRenderer ?? FastItem
  }

  private takeFree(Kind: FastItemClass, item: unknown): FastItem | undefined {
    const free = this._freeRenderers
    let found = -1
    for (let i = 0; i < free.length; i++) {
      if (!(free[i] instanceof Kind)) continue
      found = i
      if (free[i].data === item) break
    }
    if (found < 0) return undefined
    const [renderer] = free.splice(found, 1)
    renderer.isVirtual = false
    return renderer
  }

  private newRenderer(Kind: FastItemClass): FastItem {
    const renderer = new Kind()
    renderer.depth = this._fastItemCount++
    const skin = makeItemSkin(renderer.skinName ?? this.itemRendererSkinName)
    if (!skin) return renderer
    skin.hostComponent = this
    renderer.setSkin(skin)
    this._layers?.apartSkinToLayer(skin, renderer.depth)
    renderer.setState(renderer.getCurrentState())
    return renderer
  }

  private standIn(item: unknown): FastItem {
    if (!this._tempRenderer) {
      const renderer = this.getItemRenderer(item, false)
      renderer.isVirtual = true
      renderer.visible = false
      renderer.data = item
      this._tempRenderer = renderer
    }
    return this._tempRenderer
  }

  recycleItemRenderer(index: number): void {
    const renderer = this._indexToRenderer.get(index)
    if (!renderer) return
    this._indexToRenderer.delete(index)
    renderer.visible = false
    this._freeRenderers.push(renderer)
  }

  /** Items came or went before these: they are the same ones under other indices. */
  shiftRenderers(start: number, by: number): void {
    const renderers = [...this._indexToRenderer]
    this._indexToRenderer.clear()
    for (const [index, renderer] of renderers)
      this._indexToRenderer.set(index < start ? index : index + by, renderer)
  }

  /** Gives the index a renderer that an effect has moved there. */
  useRenderer(index: number, renderer: FastItem): void {
    this.recycleItemRenderer(index)
    renderer.itemIndex = index
    this._indexToRenderer.set(index, renderer)
  }

  override setVirtualElementIndicesInView(first: number, last: number): void {
    for (const index of this._indexToRenderer.keys())
      if (index < first || index > last) this.recycleItemRenderer(index)
  }

  diposeItemRenderers(): void {
    for (const renderer of this.allRenderers()) renderer.dispose()
    this._indexToRenderer.clear()
    this._freeRenderers = []
    this._tempRenderer = null
  }

  private allRenderers(): FastItem[] {
    const all = [...this._indexToRenderer.values(), ...this._freeRenderers]
    return this._tempRenderer ? [...all, this._tempRenderer] : all
  }

  // Layers

  addOverrideChild(element: ItemElement, position: number, slot: number): void {
    this._layers?.addChild(element, position, slot)
  }
  removeOverrideChild(element: ItemElement): void {
    this._layers?.removeChild(element)
  }

  raiseRenderer(renderer: FastItem): void {
    this.setItemRendererDepth(renderer, this._fastItemCount - 1)
  }

  /** Raises an item above all others up to the slot. */
  setItemRendererDepth(renderer: FastItem, slot: number): void {
    for (const each of this.allRenderers())
      if (each.depth > renderer.depth && each.depth <= slot) each.depth--
    this._layers?.setDepth(renderer, slot)
  }

  private openLayers(): void {
    this._layers = new FastGroupManager(this.layerRules)
    this._fastItemCount = 0
    this.addChild(this._layers.container)
  }

  private closeLayers(): void {
    display.removeFromParent(this._layers?.container)
    this._layers?.dispose()
    this._layers = null
  }

  // On the stage

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.listen(true)
    if (!this._layers) this.openLayers()
    this.invalidateDisplayList()
  }

  protected override onRemoveFromStage(): void {
    this.listen(false)
    this.endEffects()
    this.diposeItemRenderers()
    this.closeLayers()
    super.onRemoveFromStage()
  }

  private listen(on: boolean): void {
    if (on) this._collection?.addEventListener(CollectionEvent.COLLECTION_CHANGE, this.dataChanged, this)
    else this._collection?.removeEventListener(CollectionEvent.COLLECTION_CHANGE, this.dataChanged, this)
  }

  /** Renderers stay with their indices, and are bound to whatever stands there now. */
  protected dataChanged({ kind, location, items }: CollectionEvent): void {
    if (kind === 'remove') this.fastLayout?.removeItemPos(location, items.length)
    else if (kind === 'update' || kind === 'replace') this.fastLayout?.itemReplaced(location)
    else if (kind === 'reset' || kind === 'refresh') this.fastLayout?.clearItemPos()
    this.invalidateDisplayList()
  }
}

function fastLayoutFor(layout: Layout | null): Layout {
  if (layout instanceof FastLayoutBase) return layout
  const fast =
    layout instanceof VerticalLayout
      ? new FastLayoutVertical()
      : layout instanceof HorizontalLayout
        ? new FastLayoutHorizontal()
        : layout instanceof TileLayout
          ? new FastLayoutTile()
          : new FastLayoutBase()
  if (layout) fast.cloneSetting(layout as LayoutSettings)
  return fast
}
