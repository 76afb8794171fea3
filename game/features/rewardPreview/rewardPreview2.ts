/*
 * Opens a reward box that shows one ranking directly or several behind tabs. show loads the table,
 * onReady decides from tabsOf whether tabs are needed, and both ways end in select, which swaps
 * the list page in the container.
 */
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { setShownInLayout } from '../../core/view/layout'
import { TabPage, ViewState, type ViewStateEntry } from '../../ui/views/tabHost'
import { UIOpen } from '../../ui/views/uiOpen'
import { TextTabItem } from '../../ui/widgets/textTabItem'
import { bandsOf, loadBands, RewardPreviewListItem, showBands } from './bands'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The war for the city is over, and whatever shows it closes. */
    cityWarClose: undefined
  }
}

/**
 * The names are pages that bandsOf knows, and the texts are locale keys that onReady translates.
 */
const tabsOf: Record<string, ViewStateEntry[]> = {
  cityWar: [
    { name: 'cityWar_def', text: 'rewardPreview@cityWarTabDef' },
    { name: 'cityWar_boss', text: 'rewardPreview@cityWarTabBoss' },
  ],
}

class RewardPreviewList extends TabPage {
  declare list_reward: List

  constructor(private readonly page: string) {
    super()
    this.skinName = 'GrpCommonRewardListSkin'
  }

  override onReady(): void {
    // The bands are read here without waiting, so the table has to be loaded before a page is
    // made.
    showBands(this.list_reward, RewardPreviewListItem, bandsOf(this.page))
  }
}

/** What each place of a ranking is rewarded with; some events have several rankings. */
export class RewardPreview2 extends UIComponent {
  declare tab: TabBar
  declare container: Group
  /**
   * Empty until the first selection, so that one is never taken for a repeat.
   */
  private page = ''

  static async show(kind: string): Promise<RewardPreview2> {
    await loadBands(kind)
    return UIOpen.openBox(new RewardPreview2(), kind)
  }

  constructor() {
    super()
    this.skinName = 'PanelRewardPreviewSkin'
  }

  override onReady(kind: string): void {
    if (kind === 'cityWar') this.on('cityWarClose', () => UI.remove(this))
    const array = (tabsOf[kind] ?? []).map(({ name, text }) => ({ name, text: tr(text!) }))
    this.currentState = array.length > 1 ? 'tab_n' : 'tab_1'
    setShownInLayout(this.tab, array.length > 1)
    if (!array.length) {
      // Without tabs the kind itself is the page, as with 'group_bro'.
      this.select(kind)
      return
    }
    this.tab.itemRenderer = TextTabItem
    const onSelect = (name: string | number) => this.select(String(name))
    // Kept in disposeArr so that the tab handling is given up together with the box.
    this.disposeArr.push(new ViewState({ tab: this.tab, array, onSelect }))
  }

  private select(page: string): void {
    // Choosing the open page again keeps its list as it is instead of building a new one.
    if (page === this.page) return
    this.page = page
    this.container.removeChildren()
    // A page without bands leaves the container empty, the former list being gone already.
    if (bandsOf(page).length) this.container.addChild(new RewardPreviewList(page))
  }
}
