import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { Scroller } from '../../../../engine/ui/scroller'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { TabBar } from '../../../../framework/ui/widgets/lists'
import { checkRes } from '../../../core/activity/activityConfigs'
import type { SwitchName } from '../../../core/const/switches'
import { funOpen } from '../../../core/gates/funOpen'
import { cachedRequest } from '../../../core/net/requests'
import { RechargeTabType as Tab } from '../../../core/openers/viewTypes'
import { setGameSetValue } from '../../../core/player/gameSet'
import { SpotStatEvent as spot } from '../../../core/report/statEvents'
import { spotStat, statClick } from '../../../core/report/statReport'
import { serverNow } from '../../../core/time/serverClock'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { closeOnSwitchOff } from '../../../ui/views/closeOnSwitchOff'
import { followRed } from '../../../ui/views/followRed'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { PictureTabItem } from '../../../ui/views/pictureTab'
import { type TabName, ViewState } from '../../../ui/views/tabHost'
import { UIOpen } from '../../../ui/views/uiOpen'
import { bindScrollerArrows, updateSideRedDots } from '../../../ui/widgets/scrollerHelpers'
import { openTabs } from './tabs'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** A page of the shop has nothing left to show, or leads elsewhere. */
    QUIT_RECHAGE: true
  }
}

/** More tabs than fit are scrolled through. */
const MOST_TABS = 4
const TABS_WIDTH = 525
const GUIDE = 'guide_recharge_tab'

/** The shop for real money: a page for each kind of offer. */
export class RechargePanel extends UIComponent {
  declare container: Group
  declare scroller: Scroller
  declare tab_recharge: TabBar
  declare img_arrow_left: Image
  declare img_arrow_right: Image
  declare red_left: DisplayObject
  declare red_right: DisplayObject
  private host: ViewState | null = null
  private watch: Disposable[] = []

  /** What somebody lacks within the shop leads to another of its tabs, not to a second shop. */
  static async show(tab: Tab = Tab.GC): Promise<void> {
    const open = () => UI.getUIComponent<RechargePanel>(RechargePanel)
    if (open()) {
      open()!.host?.selectByName(tab)
      return
    }
    const tables = ['activity_gift_json', 'activity_json']
    if (funOpen.isOpen1('knightOrder')) tables.push('knight_order_json')
    // What was known of the funds stays when the server does not answer.
    const funds = cachedRequest('fd.a', 'Fund.getList', () => true).catch(() => {})
    await Promise.all([...tables.map(checkRes), funds])
    if (!open()) UIOpen.openBox(new RechargePanel(tab))
  }

  constructor(private readonly first: Tab) {
    super()
    this.name = 'RechargePanel'
    this.skinName = 'RechargeMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.tab_recharge.itemRenderer = PictureTabItem
    this.on('get_comp_by_name', this.getComp, this)
    this.on('Activity_Over', this.buildTabs, this)
    this.on('QUIT_RECHAGE', () => UI.remove(this))
    this.buildTabs()
    const { scroller, img_arrow_left: left, img_arrow_right: right } = this
    this.disposeArr.push(
      bindScrollerArrows(scroller, left, right, () => this.showSideReds()),
      followRed('充值商城', () => this.showSideReds()),
    )
    spotStat({ type: spot.shanghui, name: 'Store' })
  }

  override onExit(): void {
    this.watch = dispose(this.watch)
    this.host?.dispose()
    this.host = null
    releaseFeatureRes('recharge', [], ['tequan_light_1', 'tequan_light_3'])
  }

  /** Whatever begins or ends, the player is back on the page that he came for. */
  private buildTabs(): void {
    const tabs = openTabs()
    if (!tabs.some(({ name }) => name === Tab.fund)) {
      setGameSetValue('fundtaptime', serverNow())
      put('fund_open')
    }
    this.host?.dispose()
    this.host = new ViewState({
      tab: this.tab_recharge,
      container: this.container,
      array: tabs,
      defaultSelectName: this.first,
      height: this.height,
      customSwitchView: true,
      onSelect: this.choose,
      context: this,
    })
    this.scroller.width = tabs.length > MOST_TABS ? TABS_WIDTH : Number.NaN
  }

  private choose(_name: TabName, funKey?: SwitchName, click?: number): void {
    this.watch = dispose(this.watch)
    if (funKey && funOpen.has(funKey)) this.watch.push(closeOnSwitchOff(funKey, this))
    if (click) statClick(click)
  }

  private showSideReds(): void {
    updateSideRedDots(this.scroller, this.tab_recharge, this.red_left, this.red_right)
  }

  /** The tab that a guide points at. */
  private getComp(key: unknown): unknown {
    const [kind, name] = String(key).split('|')
    const tabs = this.tab_recharge.children as readonly PictureTabItem[]
    return (kind === GUIDE && tabs.find((tab) => String(tab.name) === name)) || key
  }
}
