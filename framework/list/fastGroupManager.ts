import { DisplayContainer } from '../../engine/display/displayContainer'
import type { DisplayObject } from '../../engine/display/displayObject'
import { TouchEvent } from '../../engine/display/touch'
import { Group } from '../../engine/ui/group'
import type { Skin } from '../../engine/ui/skin'
import { DisplayGroupType, getDefineType } from './displayGroupType'
import type { FastComp, FastCompBase } from './fastComp'
import { FastDisplayGroup, SlotGroup } from './fastDisplayGroup'
import type { ItemElement } from './itemElements'
import type { ItemHost } from './itemStates'

/** What differs between the lists of the game and those of the framework alone. */
export interface LayerRules {
  readonly knowsMovies: boolean
  /** Where among the layers components lie. */
  readonly compLayerIndex: number
}

type AnyGroup = SlotGroup<any>

const layerNames = {
  [DisplayGroupType.img]: 'imgLayer',
  [DisplayGroupType.movieView]: 'imgLayer',
  [DisplayGroupType.fnt]: 'fntLayer',
  [DisplayGroupType.text]: 'textLayer',
  [DisplayGroupType.comp]: 'compLayer',
  [DisplayGroupType.fastComp]: 'fastCompLayer',
}

/**
 * Where the elements of all items of a list lie: a layer for each kind, and in it a group for each place that the kind
 * has in the skin. Like elements next to each other are drawn in one go.
 */
export class FastGroupManager {
  readonly container: ItemHost = new LayerHost(this)
  private readonly layers = new Map<string, DisplayContainer>()
  /** By kind, then by their place in the skin. */
  private readonly kinds = new Map<DisplayGroupType, AnyGroup[]>()
  /** In the order of creation; those that states needed stand at the place of their element. */
  private groups: AnyGroup[] = []

  constructor(private readonly rules: LayerRules) {
    for (const name of ['imgLayer', 'fntLayer', 'textLayer']) this.addLayer(name)
  }

  /** At the end, unless an index is given. */
  addLayer(name: string, index = -1): DisplayContainer {
    const layer = newLayer(name)
    this.layers.set(name, layer)
    return this.container.addChildAt(layer, index < 0 ? this.container.numChildren : index)
  }

  /** Puts the elements of a new item into the groups of their kinds and places, at the item's slot. */
  apartSkinToLayer({ elements }: Skin, slot: number): void {
    const counters = new Map<DisplayGroupType, number>()
    for (const element of elements) {
      // One that a state has put there already.
      if (element.parent) continue
      const type = this.typeOf(element)
      const position = counters.get(type) ?? 0
      counters.set(type, position + 1)
      this.getGroup(type, position).addChildAt(element, slot)
    }
  }

  addGroupToLayer(group: AnyGroup, position = Number.POSITIVE_INFINITY): void {
    if (group.container.parent) return
    const name = layerNames[group.type]
    const layer =
      this.layers.get(name) ?? this.addLayer(name, name === 'compLayer' ? this.rules.compLayerIndex : -1)
    layer.addChildAt(group.container, position)
  }

  /** The group for the n-th element of its kind in a skin. States may have put groups of their own between these. */
  private getGroup(type: DisplayGroupType, position: number): AnyGroup {
    const groups = this.groupsOf(type)
    const found = groups.find((group) => group.initIndex === position)
    if (found) return found
    const group = this.createGroup(type, groups.length, position)
    this.addGroupToLayer(group)
    groups.push(group)
    this.groups.push(group)
    return group
  }

  /** A group for what a state adds, at a position among all groups. */
  insertGroup(type: DisplayGroupType, position: number): AnyGroup {
    const index = this.groups.slice(0, position).filter((group) => group.type === type).length
    const group = this.createGroup(type, index)
    this.addGroupToLayer(group, position)
    this.groups.splice(position, 0, group)
    const groups = this.groupsOf(type)
    groups.splice(index, 0, group)
    for (let i = index + 1; i < groups.length; i++) groups[i].index = i
    return group
  }

  private createGroup(type: DisplayGroupType, index: number, initIndex = -1): AnyGroup {
    if (type === DisplayGroupType.fastComp) return new FastCompGroup(index, initIndex, this.rules)
    const isText = type === DisplayGroupType.text || type === DisplayGroupType.fnt
    return new FastDisplayGroup(type, index, initIndex, isText ? bare(new TextLayer()) : newLayer())
  }

  /** Puts an element into the group at the position, or into a new one there when that is of another kind or full. */
  addChild(element: ItemElement, position: number, slot: number): AnyGroup {
    const type = this.typeOf(element)
    const group = this.groups[position]
    if (group?.type === type && group.addChildAt(element, slot)) return group
    const added = this.insertGroup(type, position)
    added.addChildAt(element, slot)
    return added
  }

  removeChild(element: ItemElement): void {
    this.getGroupByDisplay(element)?.remove(element)
  }

  /** Not by kind, which changes when a group gets its first child. */
  getGroupByDisplay(element: ItemElement): AnyGroup | undefined {
    return this.groups.find((group) => group.getChildIndex(element) >= 0)
  }

  typeOf(element: ItemElement): DisplayGroupType {
    return getDefineType(element, this.rules.knowsMovies)
  }

  /** Raises an item above all others up to the slot. */
  setDepth(item: FastCompBase, slot: number): void {
    for (const element of item.getSkin()?.elements ?? [])
      this.getGroupByDisplay(element)?.swapChildTo(element, slot)
    item.depth = slot
  }

  dispose(): void {
    for (const group of this.groups) group.dispose()
    this.groups = []
    this.kinds.clear()
  }

  private groupsOf(type: DisplayGroupType): AnyGroup[] {
    const groups = this.kinds.get(type) ?? []
    this.kinds.set(type, groups)
    return groups
  }
}

/** Small items, whose own elements lie in layers of their own. */
export class FastCompGroup extends SlotGroup<FastComp> {
  private readonly manager: FastGroupManager

  constructor(index: number, initIndex: number, rules: LayerRules) {
    const manager = new FastGroupManager(rules)
    super(DisplayGroupType.fastComp, index, initIndex, manager.container)
    this.manager = manager
  }

  protected place(item: FastComp, slot: number): void {
    const skin = item.getSkin()
    if (!skin) return
    if (item.parent === this.container) {
      this.manager.setDepth(item, slot)
      return
    }
    skin.hostComponent = this.manager.container
    item.depth = slot
    for (const [i, element] of skin.elements.entries()) this.manager.addChild(element, i, slot)
    item.setState(item.getCurrentState())
  }

  protected take(item: FastComp): void {
    const skin = item.getSkin()
    if (!skin) return
    for (const element of skin.elements) this.manager.removeChild(element)
    skin.hostComponent = null
  }

  override dispose(): void {
    super.dispose()
    this.manager.dispose()
  }
}

/** The root of a manager's layers, and what small items know as their parent. */
class LayerHost extends Group implements ItemHost {
  constructor(private readonly manager: FastGroupManager) {
    super()
    // Lists do not take their size from their items' elements.
    this.includeInLayout = false
  }

  addOverrideChild(element: DisplayObject, position: number, slot: number): void {
    this.manager.addChild(element, position, slot)
  }
  removeOverrideChild(element: DisplayObject): void {
    this.manager.removeChild(element)
  }
}

/**
 * Texts lie above whatever their skin puts over them, as the picture that takes an item's taps: they leave touches to it
 * unless somebody waits for their own.
 */
class TextLayer extends DisplayContainer {
  protected override hitInside(x: number, y: number): DisplayObject | null {
    const text = super.hitInside(x, y)
    return text && touches.some((type) => text.hasEventListener(type)) ? text : null
  }
}

const touches = [TouchEvent.BEGIN, TouchEvent.END, TouchEvent.TAP]

function newLayer(name = ''): DisplayContainer {
  return bare(Object.assign(new DisplayContainer(), { name }))
}

/** Layers have no size, and nobody lays them out. */
function bare(layer: DisplayContainer): DisplayContainer {
  layer.includeInLayout = false
  return layer
}
