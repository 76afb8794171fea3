/*
 * Two lists on top of `ListBase`: one that can hold several selected indices, and a row of tabs
 * that can be tied to a `ViewStack`. The first keeps an array beside the single index of the base
 * and updates it before calling the base, which asks `isItemIndexSelected` while it refreshes
 * rows. The tab bar and its stack write each other's `selectedIndex`; the exchange ends because
 * both setters leave the selection alone when the value is the one they have.
 */
import type { ArrayCollection } from '../../data/arrayCollection'
import { PropertyEvent } from '../../events/event'
import { HorizontalLayout, VerticalLayout } from '../layouts/linearLayout'
import { ListBase, shifted } from './listBase'
import type { ViewStack } from './viewStack'

export class List extends ListBase {
  private _multiple = false
  /** In the order of selection; the last one is `selectedIndex`. */
  private _indices: number[] = []

  /** Taps select and deselect one item after the other. */
  get allowMultipleSelection(): boolean {
    return this._multiple
  }
  set allowMultipleSelection(value: boolean) {
    this._multiple = !!value
    if (!value && this._indices.length > 1) this.selectedIndices = this._indices.slice(-1)
  }

  get selectedIndices(): number[] {
    return [...this._indices]
  }
  set selectedIndices(value: number[]) {
    const old = this._indices
    // Duplicates collapse into their first place: [2, 5, 2] becomes [2, 5], which makes 5 the
    // `selectedIndex`. In single mode the same input gives [2].
    this._indices = this._multiple ? [...new Set(value ?? [])] : (value ?? []).slice(-1)
    // Not `this.select`, which would cut the array down to one index.
    super.select(this._indices.at(-1) ?? -1)
    for (const index of [...old, ...this._indices]) this.itemSelected(index, this.isItemIndexSelected(index))
  }

  protected override get tapsToggle(): boolean {
    return this._multiple
  }

  protected override isItemIndexSelected(index: number): boolean {
    return this._indices.includes(index)
  }

  protected override select(index: number): void {
    const old = this._indices
    this._indices = index < 0 ? [] : [index]
    super.select(index)
    // The base refreshes only its own old and new index; the other rows of a multiple selection
    // are cleared here.
    for (const each of old) this.itemSelected(each, this.isItemIndexSelected(each))
  }

  protected override itemTapped(index: number): boolean {
    if (!this._multiple) return super.itemTapped(index)
    const others = this._indices.filter((each) => each !== index)
    // Nothing was filtered out, so the item was not selected yet: with [1, 3], a tap on 5 gives
    // [1, 3, 5], a tap on 3 gives [1].
    if (others.length === this._indices.length) others.push(index)
    else if (!others.length && this.requireSelection) return false
    this.selectedIndices = others
    return true
  }

  protected override itemsShifted(index: number, count: number): void {
    this._indices = this._indices.map((each) => shifted(each, index, count)).filter((each) => each >= 0)
    // Held on to because the base may call `select`, which leaves one index. With [1, 4] and one
    // item inserted at 0, this is [2, 5]; `select(5)` makes it [5], and the assignment below
    // restores [2, 5].
    const kept = this._indices
    super.itemsShifted(index, count)
    if (this._multiple && kept.length) this.selectedIndices = kept
  }

  protected override createChildren(): void {
    this.layout ??= Object.assign(new VerticalLayout(), { horizontalAlign: 'contentJustify' })
    super.createChildren()
  }
}

/** A row of tabs, one of them chosen. Its data may be a view stack, which then shows the page of the chosen tab. */
export class TabBar extends ListBase {
  private _pages: ViewStack | null = null

  constructor() {
    super()
    this.requireSelection = true
    this.useVirtualLayout = false
  }

  override get dataProvider(): ArrayCollection | null {
    return super.dataProvider
  }
  override set dataProvider(value: ArrayCollection | ViewStack | null) {
    // Comes before `_pages` changes, since `follow` works on the current stack.
    this.follow(false)
    const pages = value && 'labels' in value ? value : null
    this._pages = pages
    super.dataProvider = pages ? pages.labels : (value as ArrayCollection | null)
    if (!pages) return
    this.selectedIndex = pages.selectedIndex
    this.follow(true)
  }

  protected override select(index: number): void {
    super.select(index)
    if (this._pages) this._pages.selectedIndex = index
  }

  protected override createChildren(): void {
    this.layout ??= new HorizontalLayout()
    super.createChildren()
  }

  private follow(on: boolean): void {
    const { _pages } = this
    if (on) _pages?.addEventListener(PropertyEvent.PROPERTY_CHANGE, this.pageChanged, this)
    else _pages?.removeEventListener(PropertyEvent.PROPERTY_CHANGE, this.pageChanged, this)
  }

  private pageChanged(event: PropertyEvent): void {
    if (event.property !== 'selectedIndex' || !this._pages) return
    this.selectedIndex = this._pages.selectedIndex
  }
}
