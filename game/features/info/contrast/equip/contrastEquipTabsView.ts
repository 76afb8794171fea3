/*
 * Builds a tab page that switches between four comparison views inside one container. A table ties
 * each tab to its caption and view class, and onReady hands that table to a ViewState along with
 * the tab bar.
 */
import type { Group } from '../../../../../engine/ui/group'
import type { TabBar } from '../../../../../framework/ui/widgets/lists'
import { TabPage, ViewState } from '../../../../ui/views/tabHost'
import { TextTabItem } from '../../../../ui/widgets/textTabItem'
import { ContrastEntryView } from './contrastEntryView'
import { ContrastEquipView } from './contrastEquipView'
import { ContrastFashionView } from './contrastFashionView'
import { ContrastGemView } from './contrastGemView'

/**
 * The values match the positions of the rows in the table below, so a new tab takes the next
 * number and the next place there.
 */
enum ContrastEquipTab {
  equip = 0,
  gem = 1,
  fashion = 2,
  entry = 3,
}

const tabs = [
  { name: ContrastEquipTab.equip, text: 'main@module4', type: ContrastEquipView },
  { name: ContrastEquipTab.gem, text: 'main@gem', type: ContrastGemView },
  { name: ContrastEquipTab.fashion, text: 'main@module19', type: ContrastFashionView },
  { name: ContrastEquipTab.entry, text: 'main@entry', type: ContrastEntryView },
]

/** All that is worn: pieces, gems, costumes, and what the pieces can do beside. */
export class ContrastEquipTabsView extends TabPage {
  declare tab: TabBar
  declare grp_main: Group

  constructor() {
    super()
    this.skinName = 'GrpDataContrastEquipAllSkin'
    this.top = this.bottom = 0
  }

  override onReady(): void {
    const { tab, grp_main: container } = this
    tab.itemRenderer = TextTabItem
    // The ViewState goes into disposeArr, which holds what has to end together with this page.
    this.disposeArr.push(new ViewState({ tab, array: tabs, container }))
  }
}
