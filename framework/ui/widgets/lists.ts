/*
 * Adds the framework's component members to the engine's lists, tab bars and sliders. Lists and
 * tab bars also put a bus event on selection and can hold their rows in one state, while the
 * sliders get the members alone.
 */
import { HSlider as EngineHSlider, VSlider as EngineVSlider } from '../../../engine/ui/controls'
import type { Group } from '../../../engine/ui/group'
import {
  List as EngineList,
  TabBar as EngineTabBar,
  type ItemRenderer,
  type ListBase,
} from '../../../engine/ui/lists'
import { DEBUG } from '../../runtime/build'
import type { Disposable } from '../../runtime/disposable'
import { put } from '../../runtime/events'
import { withComponentMembers } from '../componentMembers'
import { ownerOf } from './notice'

type Constructor<T> = new (...args: any[]) => T

/** The members of a view without its life: nothing tells these when they leave the stage. */
function withMembersOnly<T extends Constructor<Group>>(Base: T) {
  return class MembersOnly extends withComponentMembers(Base) {
    /**
     * The warning shows in debug builds alone; the array is handed back either way, so pushing to
     * it still works.
     */
    override get disposeArr(): Disposable[] {
      if (DEBUG) console.warn(`Nothing releases the disposeArr of a ${this.constructor.name}: use the view's`)
      return super.disposeArr
    }
  }
}

function withItemNotice<T extends Constructor<ListBase>>(Base: T) {
  return class Noticed extends withMembersOnly(Base) {
    /** The bus event put on selection. */
    itemNotice: string | null = null
    /** A skin state that all rows show. */
    itemState: string | null = null

    override setSelectedIndex(index: number): void {
      super.setSelectedIndex(index)
      // Clearing the selection with -1 puts nothing. Without a data provider the notice still goes
      // out, with undefined as the item.
      if (index >= 0 && this.itemNotice)
        put(this.itemNotice, this.dataProvider?.at(index), this, ownerOf(this))
    }

    override updateRenderer(renderer: ItemRenderer, index: number, item: any): ItemRenderer {
      const updated = super.updateRenderer(renderer, index, item)
      // Set after super, so it wins over the state the engine chose. A new itemState reaches a row
      // only when that row is next updated.
      if (this.itemState) updated.currentState = this.itemState
      return updated
    }
  }
}

export class List extends withItemNotice(EngineList) {}
export class TabBar extends withItemNotice(EngineTabBar) {}
export class HSlider extends withMembersOnly(EngineHSlider) {}
export class VSlider extends withMembersOnly(EngineVSlider) {}
