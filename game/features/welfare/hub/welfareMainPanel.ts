import { callLater } from '../../../../engine/time/frame'
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import { UI } from '../../../../framework/ui/ui'
import { checkRes } from '../../../core/activity/activityConfigs'
import { ActivityManager } from '../../../core/activity/activityManager'
import { funOpen } from '../../../core/gates/funOpen'
import type { WelfareType as Tab } from '../../../core/openers/viewTypes'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import type { CoinItem } from '../../../ui/shop/coinItem'
import { PictureTabsPanel } from '../../../ui/views/pictureTabsPanel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { allSwitches, openTabs } from './tabs'

const rounds = ['sevenDayLogin', 'sign', 'freeBuy', 'leagueAssemble', 'leagueRename']

/** Out of sight, for a show that needs the whole screen. */
const AWAY = -150
const SLIDE_MS = 200

/** What the game gives its players: a tab for each kind, as long as there is something of it. */
export class WelfareMainPanel extends PictureTabsPanel {
  declare g_bottom: Group
  declare cop_up: Group & { bcItem: CoinItem }
  private listed: readonly Tab[] = []
  private isDeciding = false

  static async show(tab?: Tab): Promise<void> {
    await checkRes('activity_json')
    if (!WelfareMainPanel.showAgain(tab)) UIOpen.openBox(new WelfareMainPanel(tab))
  }

  constructor(first?: Tab) {
    super('FullFuliMainSkin', '福利', first)
    // By which other features close it.
    this.name = 'WelfareMainPanel'
  }

  override onReady(): void {
    super.onReady()
    this.on('Activity_Over', this.decideSoon, this)
    this.on('module_unlock', this.decideSoon, this)
    const decide = () => this.decideSoon()
    for (const name of allSwitches()) this.disposeArr.push(funOpen.watch1(name, decide))
    ActivityManager.onActivityTimer(rounds, ['open'], decide, this, this.disposeArr)
    this.on('welfare_show_hide', this.moveBars, this)
    this.on('welfate_top_item', (id) => {
      this.cop_up.bcItem.propId = id as number
    })
    // A page may say so while it is still being made.
    this.on('QUIT_BY_ONOFF', () => callLater(() => UI.remove(this)))
    this.decideTabs()
  }

  override onExit(): void {
    super.onExit()
    releaseFeatureRes('welfare')
  }

  /** After everybody has heard of the change: the open tab's own watch may close the hub. */
  private decideSoon(): void {
    if (this.isDeciding) return
    this.isDeciding = true
    callLater(() => {
      this.isDeciding = false
      if (this.isEnter) this.decideTabs()
    })
  }

  /** Pages stay as they are while the same tabs do. */
  private decideTabs(): void {
    const tabs = openTabs()
    const names = tabs.map(({ name }) => name)
    if (String(names) === String(this.listed)) return
    this.listed = names
    this.showTabs(tabs, this.first)
  }

  private moveBars(isShown: unknown): void {
    const place = isShown ? 0 : AWAY
    for (const bar of [this.g_bottom, this.cop_up]) removeTweens(bar)
    tween(this.g_bottom).to({ bottom: place }, SLIDE_MS)
    tween(this.cop_up).to({ top: place }, SLIDE_MS)
  }
}
