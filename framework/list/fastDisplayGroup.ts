import type { DisplayContainer } from '../../engine/display/displayContainer'
import type { DisplayObject } from '../../engine/display/displayObject'
import type { DisplayGroupType } from './displayGroupType'
import type { ItemElement } from './itemElements'

/**
 * The elements that all items of a list have at one place of their skin, one slot for each item. Slots may be empty; the
 * elements lie in the order of their slots.
 */
export abstract class SlotGroup<T extends ItemElement = ItemElement> {
  protected slots: (T | undefined)[] | null = []

  constructor(
    readonly type: DisplayGroupType,
    /** Its place among the groups of its kind. */
    public index: number,
    /** The place that it was made for while a skin was taken apart; -1 when a state needed it. */
    readonly initIndex: number,
    readonly container: DisplayContainer,
  ) {}

  /** False when it is disposed or another element has the slot. */
  addChildAt(element: T, slot: number): boolean {
    if (!this.slots) return false
    const old = this.slots.indexOf(element)
    if (old >= 0) this.slots[old] = undefined
    if (this.slots[slot]) return false
    // Without holes, which would make every later walk slow.
    while (this.slots.length < slot) this.slots.push(undefined)
    this.slots[slot] = element
    this.place(element, slot)
    return true
  }

  /** Frees the element's slot, and with `detach` takes it off the stage. */
  remove(element: T, detach = true): boolean {
    const slot = this.getChildIndex(element)
    if (slot < 0) return false
    this.slots![slot] = undefined
    if (detach) this.take(element)
    return true
  }

  getChildAt(slot: number): T | undefined {
    return this.slots?.[slot]
  }

  getChildIndex(element: T): number {
    return this.slots?.indexOf(element) ?? -1
  }

  /** Raises an element above those up to the slot, which move down one each. Gives the slot that it reached. */
  swapChildTo(element: T, slot: number): number {
    const { slots } = this
    const from = this.getChildIndex(element)
    if (!slots || from < 0) return -1
    const to = Math.min(slot, slots.length - 1)
    slots.copyWithin(from, from + 1, to + 1)
    slots[to] = element
    this.place(element, to)
    return to
  }

  dispose(): void {
    this.slots = null
  }

  /** How many elements lie below a slot. */
  protected orderOf(slot: number): number {
    let order = 0
    for (let i = 0; i < slot; i++) if (this.slots![i]) order++
    return order
  }

  /** Puts the element where its slot says. */
  protected abstract place(element: T, slot: number): void
  protected abstract take(element: T): void
}

/** Display objects, which lie in the group's container. */
export class FastDisplayGroup extends SlotGroup<DisplayObject> {
  protected place(element: DisplayObject, slot: number): void {
    this.container.addChildAt(element, this.orderOf(slot))
  }
  protected take(element: DisplayObject): void {
    this.container.removeChild(element)
  }
}
