import type { ArrayCollection } from '../data/arrayCollection'
import type { DisplayObject } from '../display/displayObject'
import { Event } from '../events/event'
import { Group } from './group'
import type { SkinClass } from './skin'
import { SkinComponent } from './skinComponent'

/** States up, down, disabled, each also with "AndSelected"; without such a state "down" stands in for it. */
export declare class ItemRenderer extends SkinComponent {
  data: any
  itemIndex: number
  selected: boolean
  /** The finger that pressed it is still down. */
  touchCaptured: boolean
  protected dataChanged(): void
}

export type ItemRendererClass = new () => ItemRenderer

/** Rows made for what is in view when its layout is virtual, for all otherwise. */
export declare class DataGroup extends Group {
  dataProvider: ArrayCollection | null
  itemRenderer: ItemRendererClass | null
  itemRendererFunction: ((item: any) => ItemRendererClass) | null
  itemRendererSkinName: string | SkinClass | null
  /** Last step of binding a row; overriders come after the engine. */
  updateRenderer(renderer: ItemRenderer, index: number, item: any): ItemRenderer
  protected rendererAdded(renderer: ItemRenderer, index: number, item: any): void
  protected rendererRemoved(renderer: ItemRenderer, index: number, item: any): void
}

export declare class ItemTapEvent extends Event {
  static readonly ITEM_TAP = 'itemTap'
  item: any
  itemIndex: number
  itemRenderer: ItemRenderer
}

/** CHANGING may be prevented; CHANGE after a tap changed the selection, not after an assignment by code. */
export declare class ListBase extends DataGroup {
  selectedIndex: number
  selectedItem: any
  requireSelection: boolean
  setSelectedIndex(index: number, notify?: boolean): void
  protected isItemIndexSelected(index: number): boolean
  protected itemSelected(index: number, selected: boolean): void
}

export declare class List extends ListBase {
  allowMultipleSelection: boolean
  selectedIndices: number[]
  selectedItems: any[]
}

export declare class TabBar extends ListBase {}

/** Shows one of its children; a tab bar may take it as its data. */
export declare class ViewStack extends Group {
  selectedIndex: number
  selectedChild: DisplayObject | null
}
