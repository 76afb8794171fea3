/*
 * Feeds a tab bar from a list of entries and turns its selection into callbacks. Tabs, selection
 * and change function can be set before the view enters; enter hands them to the bar, listens for
 * changes and reports the first tab itself. Each later change runs through follow, which may put
 * the bar back. The page switch is independent of this: it keeps pages by name and can serve as
 * the change function.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { Event } from '../../../engine/events/event'
import type { TabBar } from '../../../engine/ui/lists'
import { type Disposable, dispose } from '../../runtime/disposable'
import { BaseBehavior } from './behavior'

export interface TabEntry {
  key?: string
  label: string
  onSelect?: () => unknown
}

type ChangeFunction = (name: string) => unknown

/** Gives a tab bar its tabs and follows which one is chosen. */
export class TabBarBehavior extends BaseBehavior {
  private readonly items = new ArrayCollection<TabEntry>()
  private selected: string | null = null
  /**
   * The last index the change function accepted, or -1 before that; a refusal returns the bar to
   * it.
   */
  private lastIndex = -1
  private disposables: Disposable[] = []
  private tabBar: TabBar | null = null
  private changed: ChangeFunction | null = null
  private receiver: unknown = null

  constructor(private readonly partName: string) {
    super()
  }

  override get type(): string {
    return 'tabbar'
  }

  get dataProvider(): ArrayCollection<TabEntry> {
    return this.items
  }

  add(item: TabEntry): this {
    this.items.add(item)
    return this
  }

  select(name: string): this {
    this.selected = name
    // Before enter there is no bar yet, so the name is only remembered and enter applies it.
    if (this.tabBar) this.tabBar.selectedIndex = this.selectedIndex
    return this
  }

  /** The function gets the chosen tab's key, or its label; answering false keeps the bar at the tab before. */
  onChange(changed: ChangeFunction, receiver: unknown = null): this {
    this.changed = changed
    this.receiver = receiver
    return this
  }

  override enter(component: any): void {
    const tabBar: TabBar | null = component.getView(this.partName)
    this.tabBar = tabBar
    if (!tabBar) return
    tabBar.dataProvider = this.items
    tabBar.selectedIndex = this.selectedIndex
    const follow = () => this.follow(tabBar.selectedIndex)
    tabBar.addEventListener(Event.CHANGE, follow)
    this.disposables.push({ dispose: () => tabBar.removeEventListener(Event.CHANGE, follow) })
    // Without a chosen tab the first page shows.
    this.follow(Math.max(0, this.selectedIndex))
  }

  override exit(): void {
    this.disposables = dispose(this.disposables)
    this.changed = this.receiver = null
  }

  private get selectedIndex(): number {
    const { selected, items } = this
    // The first entry whose key or label matches wins; no selection or an unknown name gives -1.
    return selected ? items.source.findIndex(({ key, label }) => key === selected || label === selected) : -1
  }

  private follow(index: number): void {
    // Setting the bar back below can raise another change event; its index equals lastIndex, so it
    // ends here.
    const item = index === this.lastIndex ? undefined : this.items.at(index)
    if (!item) return
    item.onSelect?.()
    if (!this.changed) return
    // An empty key falls back to the label. Only an exact false refuses: undefined or a promise
    // counts as consent. The entry's onSelect has run by then, even if the change is refused.
    if (this.changed.call(this.receiver, item.key || item.label) !== false) {
      this.lastIndex = index
      return
    }
    this.tabBar!.selectedIndex = this.lastIndex
    this.tabBar!.validateNow()
  }
}

interface Page {
  visible: boolean
}

/** Makes the pages of a tab bar when they are first chosen. */
export class TabBarUISwitch {
  private readonly pages = new Map<string, Page>()

  constructor(private readonly factory: ((name: string) => Page | null) | null = null) {}

  /** Gives a function that shows the page of a name. */
  static create(factory: (name: string) => Page | null): (name: string) => void {
    const pages = new TabBarUISwitch(factory)
    return (name) => pages.show(name)
  }

  show(name: string): void {
    // A null from the factory is not stored, so the next call asks again. Showing a page leaves
    // the others as they are; hideAllComponents hides them.
    const page = this.pages.get(name) ?? this.factory?.(name)
    if (!page) return
    this.pages.set(name, page)
    page.visible = true
  }

  hideAllComponents(): void {
    for (const page of this.pages.values()) page.visible = false
  }
}
