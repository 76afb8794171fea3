/*
 * Holds the recharge pages as picture tabs in one box. Opening waits for the activity table, then
 * either brings back a panel that is already there or creates one. The set of tabs is worked out
 * anew on opening, when the day changes and when an activity ends, and the panel removes itself
 * once no tab is left. Choosing a tab also sets the title above the page.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import { UI } from '../../../../framework/ui/ui'
import type { BitmapLabel } from '../../../../framework/ui/widgets/labels'
import { checkRes } from '../../../core/activity/activityConfigs'
import type { SwitchName } from '../../../core/const/switches'
import { funOpen } from '../../../core/gates/funOpen'
import { DailyWelfareType as Tab } from '../../../core/openers/viewTypes'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { PictureTabsPanel } from '../../../ui/views/pictureTabsPanel'
import type { TabName } from '../../../ui/views/tabHost'
import { UIOpen } from '../../../ui/views/uiOpen'
import { openTabs, titleOf } from './tabs'

/** What paying brings besides: a page for each activity that runs. */
export class DailyWelfareMainPanel extends PictureTabsPanel {
  declare lbl_title: BitmapLabel
  declare g_title: DisplayObject

  static async show(tab?: Tab): Promise<void> {
    await checkRes('activity_json')
    // A true answer means that an open panel has taken the request over, so no second one is
    // created.
    if (!DailyWelfareMainPanel.showAgain(tab)) UIOpen.openBox(new DailyWelfareMainPanel(tab))
  }

  /** Asked for when it was opened; later the first tab is. */
  constructor(first?: Tab) {
    super('RechangeTotalMainSkin', '充值献礼', first)
  }

  override onReady(): void {
    super.onReady()
    this.on('Activity_Over', this.onActivityOver, this)
    this.on('next_day_change', this.refreshView, this)
    this.refreshView()
  }

  override onExit(): void {
    super.onExit()
    releaseFeatureRes('dailyWelfare')
  }

  private refreshView(): void {
    const tabs = openTabs()
    // Runs on opening too, so a panel without a single open tab goes away at once.
    if (!tabs.length) {
      UI.remove(this)
      return
    }
    const { first } = this
    // The wish is used up before the tabs are shown; otherwise each later refresh would lead back
    // to the tab asked for at the start.
    this.first = undefined
    this.showTabs(tabs, first)
    this.tab.visible = tabs.length > 1
  }

  protected override choose(name: TabName, funKey?: SwitchName): void {
    super.choose(name, funKey)
    const title = titleOf(name)
    // A tab without a title clears the label, and tr is not asked for a text.
    this.lbl_title.text = title && tr(title)
    this.g_title.visible = name === Tab.welfare
  }

  private onActivityOver(): void {
    // One open gate of the two is enough to go on, though refreshView may still remove the panel
    // when no tab is open.
    if (funOpen.isOpen('dailyWelfare') || funOpen.isOpen('rechargeWelfare')) this.refreshView()
    else UI.remove(this)
  }
}
