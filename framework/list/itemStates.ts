import type { Group } from '../../engine/ui/group'
import { AddItems, type Override, type Skin } from '../../engine/ui/skin'
import type { ItemElement, ItemElements } from './itemElements'

/** What holds items: a list, or the layers of an item that holds smaller ones. */
export interface ItemHost extends Group {
  /** Puts what a state adds into the layers, at a position among the skin's elements and in the item's slot. */
  addOverrideChild(element: ItemElement, position: number, slot: number): void
  removeOverrideChild(element: ItemElement): void
}

export interface StatefulItem {
  readonly parent: ItemHost | null
  readonly depth: number
}

/** Shows one state of an item's skin at a time, in the item's own pixels, wherever the item has moved meanwhile. */
export class ItemStates {
  /** Name of the state that was applied last. */
  current = ''
  private applied: Override[] = []

  constructor(
    private readonly item: StatefulItem,
    private readonly elements: ItemElements,
  ) {}

  /** For another skin, which has its own. */
  forget(): void {
    this.current = ''
    this.applied = []
  }

  show(skin: Skin, name: string): void {
    const state = skin.states.find((each) => each.name === name)
    if (!state || name === this.current) return
    this.elements.inOwnPixels(() => {
      // Last change first, so that a property changed twice gets back its very first value.
      for (const override of this.applied.toReversed()) this.undo(override, skin)
      this.applied = state.overrides
      for (const override of state.overrides) this.apply(override, skin)
    })
    this.current = name
    skin.currentState = name
  }

  private apply(override: Override, skin: Skin): void {
    if (!isTopElement(override)) {
      override.apply(skin)
      return
    }
    const element = override.elementIn(skin)
    const { parent, depth } = this.item
    if (!element || !parent || skin.elements.includes(element)) return
    parent.addOverrideChild(element, override.indexIn(skin.elements, skin), depth)
    skin.elements.push(element)
    this.elements.join(element)
  }

  private undo(override: Override, skin: Skin): void {
    if (!isTopElement(override)) {
      override.remove(skin)
      return
    }
    const element = override.elementIn(skin)
    const at = element ? skin.elements.indexOf(element) : -1
    if (!element || at < 0) return
    this.item.parent?.removeOverrideChild(element)
    skin.elements.splice(at, 1)
  }
}

/** Elements that a state adds to a named part lie in that part, as everywhere. */
function isTopElement(override: Override): override is AddItems {
  return override instanceof AddItems && !override.property
}
