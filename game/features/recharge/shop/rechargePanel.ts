import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { checkRes } from '../../../core/activity/activityConfigs'
import { funOpen } from '../../../core/gates/funOpen'
import { RechargeTabType as Tab } from '../../../core/openers/viewTypes'
import { setGameSetValue } from '../../../core/player/gameSet'
import { SpotStatEvent as spot } from '../../../core/report/statEvents'
import { spotStat } from '../../../core/report/statReport'
import { serverNow } from '../../../core/time/serverClock'
import { requestFunds } from '../../../models/offers/fund'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import type { PictureTabItem } from '../../../ui/views/pictureTab'
import { PictureTabsPanel } from '../../../ui/views/pictureTabsPanel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { openTabs } from './tabs'

const GUIDE = 'guide_recharge_tab'

/** The shop for real money: a page for each kind of offer. */
export class RechargePanel extends PictureTabsPanel {
  /** What somebody lacks within the shop leads to another of its tabs, not to a second shop. */
  static async show(tab: Tab = Tab.GC): Promise<void> {
    if (RechargePanel.showAgain(tab)) return
    const tables = ['activity_gift_json', 'activity_json']
    if (funOpen.isOpen1('knightOrder')) tables.push('knight_order_json')
    await Promise.all([...tables.map(checkRes), requestFunds()])
    if (!UI.hasUIComponent(RechargePanel)) UIOpen.openBox(new RechargePanel(tab))
  }

  constructor(first: Tab) {
    super('RechargeMainSkin', '充值商城', first)
    this.name = 'RechargePanel'
  }

  override onReady(): void {
    super.onReady()
    this.on('get_comp_by_name', this.getComp, this)
    this.on('Activity_Over', this.buildTabs, this)
    this.on('QUIT_RECHAGE', () => UI.remove(this))
    this.buildTabs()
    spotStat({ type: spot.shanghui, name: 'Store' })
  }

  override onExit(): void {
    super.onExit()
    releaseFeatureRes('recharge', [], ['tequan_light_1', 'tequan_light_3'])
  }

  /** Whatever begins or ends, the player is back on the page that he came for. */
  private buildTabs(): void {
    const tabs = openTabs()
    if (!tabs.some(({ name }) => name === Tab.fund)) {
      setGameSetValue('fundtaptime', serverNow())
      put('fund_open')
    }
    this.showTabs(tabs, this.first)
  }

  /** The tab that a guide points at. */
  private getComp(key: unknown): unknown {
    const [kind, name] = String(key).split('|')
    const tabs = this.tab.children as readonly PictureTabItem[]
    return (kind === GUIDE && tabs.find((tab) => String(tab.name) === name)) || key
  }
}
