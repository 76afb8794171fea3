import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { Event } from '../../../engine/events/event'
import type { Scroller } from '../../../engine/ui/scroller'
import type { SkinComponent } from '../../../engine/ui/skinComponent'
import { errorHandler } from '../../../framework/net/errorHandler'
import { display } from '../../../framework/runtime/display'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { Component } from '../../../framework/ui/component'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'

/** A page behind a tab. */
export class TabPage extends Component {
  onActive(): void {}
  onDeactive(): void {}
}

export type TabName = string | number

/** A tab; whatever else its renderer shows stands in it too. */
export interface ViewStateEntry {
  name: TabName
  text?: string
  /** Without one the host shows by itself what the tab stands for. */
  type?: new (
    ...args: any[]
  ) => TabPage
  args?: readonly unknown[]
  /** What the page waits for. */
  async?: () => Promise<unknown>
  funKey?: unknown
  clickStat?: number
  [shown: string]: unknown
}

/** Answering false keeps the player on the tab before. */
type SelectHook = (name: TabName, funKey?: any, clickStat?: number) => unknown

interface ViewStateOptions {
  /** Receives the pages. */
  container?: DisplayContainer
  tab: TabBar
  array: readonly ViewStateEntry[]
  defaultSelectName?: TabName
  onSelect?: SelectHook
  context?: unknown
  /** Of the pages: their own when it is not given, the container's for 0. */
  height?: number | string | null
  /** Tell every page at every choice whether it is shown. */
  customSwitchView?: boolean
  /** For a bar that scrolls: skin states of the chosen tab and of the others. */
  scrollerTabArgs?: { scroller: Scroller; downStateName?: string; upStateName?: string }
}

/** Gives a tab bar its tabs, and makes the page of each when it is first chosen. */
export class ViewState implements Disposable {
  private readonly pages = new Map<TabName, TabPage>()
  private listeners: Disposable[] = []
  private hook: SelectHook | null = null
  private hookOwner: unknown
  /** The tab that a refused choice goes back to, and the one whose page has come. */
  private lastIndex = -1
  private shownIndex = -1
  /** Rises with every choice: one that had to wait for its page gives way to later ones. */
  private choice = 0

  constructor(private readonly options: ViewStateOptions) {
    const { tab, array, defaultSelectName, onSelect, context, scrollerTabArgs } = options
    if (onSelect) this.onSelect(onSelect, context)
    tab.dataProvider = new ArrayCollection([...array])
    this.listeners.push(addDisposableListener(tab, Event.CHANGE, this.select, this))
    if (scrollerTabArgs)
      this.listeners.push(
        addDisposableListener(scrollerTabArgs.scroller, Event.CHANGE_END, this.refreshTabs, this),
      )
    tab.selectedIndex = this.lastIndex = Math.max(0, this.getIndex(defaultSelectName))
    void this.select()
  }

  get curSelect(): ViewStateEntry | undefined {
    return this.options.array[this.options.tab.selectedIndex]
  }

  onSelect(hook: SelectHook, context?: unknown): void {
    this.hook = hook
    this.hookOwner = context
  }

  /** As if the player had tapped the tab. */
  selectByName(name: TabName): void {
    const index = this.getIndex(name)
    if (index < 0) return
    this.options.tab.selectedIndex = index
    void this.select()
  }

  getIndex(name?: TabName): number {
    return this.options.array.findIndex((entry) => entry.name === name)
  }

  /** The first one for a name that no tab has. */
  getData(name: TabName): ViewStateEntry {
    return this.options.array[Math.max(0, this.getIndex(name))]
  }

  getView(name: TabName): TabPage | undefined {
    return this.pages.get(name)
  }

  dispose(): void {
    this.choice++
    this.listeners = dispose(this.listeners)
    for (const page of this.pages.values()) {
      page.onDeactive()
      display.removeFromParent(page)
      page.dispose()
    }
    this.pages.clear()
  }

  private async select(): Promise<void> {
    const { curSelect: entry, hook, options } = this
    if (!entry) return
    this.refreshTabs()
    if (hook?.call(this.hookOwner, entry.name, entry.funKey, entry.clickStat) === false) {
      // The bar is still busy with the tap.
      callLaterTwice(() => this.goBack(this.lastIndex))
      return
    }
    const choice = ++this.choice
    this.lastIndex = options.tab.selectedIndex
    try {
      if (entry.async) await entry.async()
    } catch (error) {
      errorHandler(error)
      if (choice === this.choice) this.goBack(this.shownIndex)
      return
    }
    if (choice !== this.choice) return
    this.shownIndex = this.lastIndex
    this.show(entry)
  }

  private goBack(index: number): void {
    this.options.tab.selectedIndex = this.lastIndex = index
    this.refreshTabs()
  }

  private show(entry: ViewStateEntry): void {
    const isNew = !this.pages.has(entry.name)
    if (isNew && entry.type) this.pages.set(entry.name, this.newPage(entry, entry.type))
    const { customSwitchView } = this.options
    for (const [name, page] of this.pages) {
      const isShown = name === entry.name
      if (customSwitchView || page.visible !== isShown) {
        if (isShown) page.onActive()
        else page.onDeactive()
      }
      page.visible = isShown
    }
  }

  private newPage({ args = [] }: ViewStateEntry, Page: new (...args: any[]) => TabPage): TabPage {
    const { container, height } = this.options
    const page = new Page(...args)
    if (height !== undefined && height !== null) page.height = Number(height) || container!.height
    return container!.addChild(page)
  }

  private refreshTabs(): void {
    const { tab, scrollerTabArgs } = this.options
    if (!scrollerTabArgs) return
    const { downStateName = 'down', upStateName = 'up' } = scrollerTabArgs
    callLaterTwice(() => {
      const chosen = tab.getElementAt(tab.selectedIndex)
      for (const each of tab.children as readonly SkinComponent[])
        each.currentState = each === chosen ? downStateName : upStateName
    })
  }
}
