/*
 * Keeps an array and tells listeners what changed in it, where, and with which items. Methods that
 * change the list write to it first and then call the private `tell`, so a listener finds the list
 * as it stands after that step. The array is held by reference and shared with whoever passed it:
 * what is changed there directly stays untold until `update`, `refresh` or a new `source` reports
 * it.
 */
import { Event } from '../events/event'
import { EventDispatcher } from '../events/eventDispatcher'

export type CollectionChange = 'add' | 'remove' | 'update' | 'replace' | 'reset' | 'refresh'

export class CollectionEvent<T = any> extends Event {
  static readonly COLLECTION_CHANGE = 'collectionChange'
  kind: CollectionChange = 'reset'
  /**
   * Stays -1 for 'reset' and 'refresh', which concern no single position.
   */
  location = -1
  items: T[] = []
  oldItems: T[] = []
}

/** A list that says what changed in it. */
export class ArrayCollection<T = any> extends EventDispatcher {
  private list: T[]

  constructor(source: T[] = []) {
    super()
    this.list = source
  }

  get source(): T[] {
    return this.list
  }

  /** Another list altogether: followers begin anew. */
  set source(value: T[]) {
    this.list = value ?? []
    this.tell('reset')
  }

  get length(): number {
    return this.list.length
  }

  at(index: number): T | undefined {
    return this.list[index]
  }

  indexOf(item: T): number {
    return this.list.indexOf(item)
  }

  add(item: T): void {
    this.list.push(item)
    this.tell('add', this.list.length - 1, [item])
  }

  addAt(item: T, index: number): void {
    const at = Math.max(0, Math.min(index, this.list.length))
    this.list.splice(at, 0, item)
    this.tell('add', at, [item])
  }

  removeAt(index: number): T | undefined {
    if (index < 0 || index >= this.list.length) return undefined
    const [item] = this.list.splice(index, 1)
    this.tell('remove', index, [item])
    return item
  }

  /**
   * Empties the array in place, so whoever shares it finds it empty too. An empty list still tells
   * 'remove' at 0, with no items.
   */
  clear(): void {
    const items = this.list.splice(0)
    this.tell('remove', 0, items)
  }

  replaceAt(item: T, index: number): T | undefined {
    if (index < 0 || index >= this.list.length) return undefined
    const old = this.list[index]
    this.list[index] = item
    this.tell('replace', index, [item], [old])
    return old
  }

  /** New content in the same list: followers keep what they show and bind it again by position. */
  replaceAll(items: readonly T[]): void {
    // A copy, since listeners run between the steps below and may change the array that was
    // passed.
    const next = [...items]
    const common = Math.min(next.length, this.list.length)
    // From the end, so that the positions in front stay valid. From [a, b, c] to [x]: remove at 2,
    // remove at 1, replace at 0. From [a] to [x, y, z]: replace at 0, then a single add at 1 with
    // [y, z].
    while (this.list.length > next.length) this.removeAt(this.list.length - 1)
    for (let i = 0; i < common; i++) this.replaceAt(next[i], i)
    const added = next.slice(common)
    if (!added.length) return
    for (const item of added) this.list.push(item)
    this.tell('add', common, added)
  }

  /** The item's own fields changed. */
  update(item: T): void {
    const index = this.list.indexOf(item)
    if (index >= 0) this.tell('update', index, [item])
  }

  /** The order changed. */
  refresh(): void {
    this.tell('refresh')
  }

  private tell(kind: CollectionChange, location = -1, items: T[] = [], oldItems: T[] = []): void {
    if (!this.hasEventListener(CollectionEvent.COLLECTION_CHANGE)) return
    const event = new CollectionEvent<T>(CollectionEvent.COLLECTION_CHANGE)
    event.kind = kind
    event.location = location
    event.items = items
    event.oldItems = oldItems
    this.dispatchEvent(event)
  }
}
