/*
 * Lists bosses for whom an announcement can be ordered, under two rows of tabs: the kinds above,
 * the parts of the chosen kind below. All open kinds are loaded before the panel opens, so
 * changing tabs only reads what is there. A new kind rebuilds the lower row and then the list,
 * while a new lower tab refills the list alone. The chosen kind is static because the rows name it
 * in the event they send.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { Event } from '../../../engine/events/event'
import type { Scroller } from '../../../engine/ui/scroller'
import { tr } from '../../../framework/data/locale'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import { setShownInLayout } from '../../core/view/layout'
import { withLoading } from '../../ui/loading/withLoading'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { ReviveItem } from './reviveItem'
import { type ReviveKind, type ReviveKindName, reviveKinds } from './reviveKinds'

/**
 * Keeps the order of reviveKinds, which is the order of the tabs.
 */
const openKinds = () =>
  (Object.entries(reviveKinds) as [ReviveKindName, ReviveKind][]).filter(([, kind]) => kind.isOpen())

/** Whose return the player wants to hear of. */
export class BossReviveRemindPanel extends UIComponent {
  /** Those that show. */
  static kind: ReviveKindName = 'main'

  declare tab: TabBar
  declare tab_lv: TabBar
  declare src_tab: Scroller
  declare list: List

  /**
   * The parts of the chosen kind, in the order of tab_lv: its selected index points into this
   * array.
   */
  private tabs: ReturnType<ReviveKind['tabs']> = []

  static async show(kind: ReviveKindName): Promise<void> {
    await withLoading(openKinds().map(([, each]) => each.load()))
    UIOpen.openBox(new BossReviveRemindPanel(kind))
  }

  constructor(private readonly first: ReviveKindName) {
    super()
    this.name = 'BossReviveRemindPanel'
    this.skinName = 'PanelFuHuoRemindSkin'
  }

  override onReady(): void {
    // One array serves the tab bar and the listener below, so an index means the same kind in both
    // even if another kind opens meanwhile.
    const kinds = openKinds()
    this.list.itemRenderer = ReviveItem
    this.tab.dataProvider = new ArrayCollection(
      kinds.map(([name, { label }]) => ({ name, label: tr(label) })),
    )
    this.tab.selectedIndex = Math.max(
      0,
      kinds.findIndex(([name]) => name === this.first),
    )
    // With a single open kind there is nothing to choose.
    setShownInLayout(this.tab, kinds.length > 1)
    this.disposeArr.push(
      addDisposableListener(this.tab, Event.CHANGE, () =>
        this.onTabSelect(kinds[this.tab.selectedIndex]![0]),
      ),
      addDisposableListener(this.tab_lv, Event.CHANGE, this.refreshView, this),
    )
    // The selection was set before the listeners were added, so the first filling is started by
    // hand.
    this.onTabSelect(this.first)
  }

  onTabSelect(kind: ReviveKindName): void {
    BossReviveRemindPanel.kind = kind
    this.refreshTab()
  }

  refreshTab(): void {
    const { src_tab, tab_lv } = this
    this.tabs = reviveKinds[BossReviveRemindPanel.kind]?.tabs() ?? []
    tab_lv.dataProvider = new ArrayCollection(this.tabs.map(({ label }) => ({ label })))
    tab_lv.selectedIndex = 0
    src_tab.stopAnimation()
    // A running scroll is stopped first, and the row goes back to its start later, after the new
    // tabs have been handed over.
    this.disposeArr.push(callLaterTwice(() => (tab_lv.scrollH = 0)))
    this.refreshView()
  }

  refreshView(): void {
    // A kind may have no parts at all, for instance when no type of daily boss is reached; the
    // list is then empty.
    setListData(this.list, this.tabs[this.tab_lv.selectedIndex]?.bosses() ?? [], { resetScrollerHV: true })
  }
}
