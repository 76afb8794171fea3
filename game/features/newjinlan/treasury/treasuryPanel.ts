/*
 * Opens a box whose tab bar and container are run by a ViewState, built from a constant table of
 * tabs. The pack configuration is checked before the box is created. When an activity ends, the
 * whole ViewState is replaced instead of updated, so the panel holds one at a time and disposes of
 * the last one on exit.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import type { Disposable } from '../../../../framework/runtime/disposable'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { Item } from '../../../../framework/ui/widgets/item'
import type { TabBar } from '../../../../framework/ui/widgets/lists'
import { checkRes } from '../../../core/activity/activityConfigs'
import { GuildTreasuryTab } from '../../../core/openers/viewTypes'
import { disposeNull } from '../../../core/view/delays'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { ViewState, type ViewStateEntry } from '../../../ui/views/tabHost'
import { UIOpen } from '../../../ui/views/uiOpen'
import { JinLanShopView } from './shopView'

const packs = 'activity_gift_json'

interface Tab extends ViewStateEntry {
  redName: string
  icon: string
  tip_up: string
  tip_down: string
}

/**
 * Each entry serves two readers: ViewState takes the page to create from it, and TreasuryTabItem
 * the pictures and the name for the red point.
 */
const tabs: Tab[] = [
  {
    name: GuildTreasuryTab.shop,
    type: JinLanShopView,
    redName: '金兰商店',
    icon: 'icon_libao_yuanbao_png',
    tip_up: 'tip_libao_yuanbao_up_png',
    tip_down: 'tip_libao_yuanbao_down_png',
  },
]

class TreasuryTabItem extends Item {
  declare img_icon: Image
  declare img_up: Image
  declare img_down: Image
  declare red: RedPointView

  override onDataUpdate(tab: Tab | null): void {
    // Without data the item keeps what it showed before.
    if (!tab) return
    this.img_icon.source = tab.icon
    this.img_up.source = tab.tip_up
    this.img_down.source = tab.tip_down
    this.red.funName = tab.redName
  }
}

/** Where members spend what they have earned in their guild. */
export class JinlanBaokuPanel extends UIComponent {
  declare tab_jinlanbaoku: TabBar
  declare container: Group
  private pages: Disposable | null = null

  static async show(): Promise<void> {
    // Some rounds sell other packs than the table names.
    if (getConfig<object | null>(packs)) await checkRes(packs)
    // Reached only once the check has finished; if it fails, the promise of show() rejects and no
    // box opens.
    UIOpen.openBox(new JinlanBaokuPanel())
  }

  constructor() {
    super()
    this.skinName = 'FullJinlanBaokuMain'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    // The renderer is in place before showTabs hands the tab bar to a ViewState.
    this.tab_jinlanbaoku.itemRenderer = TreasuryTabItem
    this.on('Activity_Over', this.showTabs, this)
    this.showTabs()
  }

  override onExit(): void {
    this.pages = disposeNull(this.pages)
    super.onExit()
  }

  private showTabs(): void {
    // The old ViewState must go first, because the new one takes over the same tab bar and
    // container, and the old page would otherwise remain beside the new one.
    this.pages?.dispose()
    const { tab_jinlanbaoku: tab, container, height } = this
    this.pages = new ViewState({ tab, container, array: tabs, height, customSwitchView: true })
  }
}
