/*
 * Shows the shop's page of funds: tabs for the funds that still have something to give, the steps
 * of the chosen one, its price and the time left to buy it. Choosing a tab sets the kind and asks
 * for a refresh, and changes of the cache, the player's level or the fund event lead to the same
 * refresh. If the chosen fund is gone, the tabs are built again; if none is left, the page asks
 * the shop to close.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { buy } from '../../boot/platforms/buy'
import { getPriceText } from '../../boot/platforms/prices'
import { funOpen } from '../../core/gates/funOpen'
import { singly } from '../../core/net/requests'
import { setGameSetValue } from '../../core/player/gameSet'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { Countdown } from '../../core/time/countdown'
import { serverNow } from '../../core/time/serverClock'
import { timeLeft } from '../../core/time/timeTexts'
import { callLaterTwice } from '../../core/view/delays'
import { isFundEnded, listedFunds, ownFunds } from '../../models/offers/fund'
import type { FundType } from '../../shared/offers/funds'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { quitShopWith } from '../../ui/offers/quitShop'
import { LivePage } from '../../ui/views/livePage'
import { type TabName, ViewState } from '../../ui/views/tabHost'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import { addMovieTo } from '../../ui/widgets/movies'
import { FundEntryItem } from './fundEntryItem'
import { FundModel } from './fundModel'
import { FundTabItem } from './fundTabItem'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** What funds pay has changed. */
    fund_refresh: true
    /**
     * Put after a claim has gone through.
     */
    fund_refresh_tab: true
    /** The page's movie has shown what it is about: the tabs begin to sway. */
    fund_she_mv_start: true
  }
}

/**
 * Turns the position of a step into a scroll offset, so it has to match the height of a row: step
 * 3 starts at 564.
 */
const ROW_HEIGHT = 188

/** Funds that are bought once and pay out as the player grows. A page of the shop. */
export class FundMainPanel extends LivePage {
  declare img_discount: Image
  declare g_deadline: DisplayObject
  declare lbl_time: Label
  declare btn_buy: Button
  declare lbl_vipExp: Label
  declare g_ani: Group
  declare tab_fund: TabBar
  declare list: List
  private host: ViewState | null = null
  private kind: FundType | undefined
  /**
   * Belongs to the chosen fund and is replaced when another is chosen.
   */
  private watch: Disposable[] = []
  /**
   * The running countdown; each refresh of a fund that is still there ends it and may start a new
   * one.
   */
  private clock: Disposable[] = []

  constructor() {
    super()
    this.skinName = 'FullFundMainSkin'
  }

  override onReady(): void {
    setGameSetValue('fundtaptime', serverNow())
    put('fund_open')
    this.tab_fund.itemRenderer = FundTabItem
    this.list.itemRenderer = FundEntryItem
    this.tap(
      this.btn_buy,
      singly(() => this.buy()),
    )
    // Has to be read before the tabs are built, since that empties the session value. An empty
    // value means no preference.
    this.kind = getSessionValue<FundType>('fundType') || undefined
    this.showMovie()
    this.buildTabs()
    for (const event of ['user_lv_change', 'fund_refresh'] as const) this.on(event, this.refreshLater, this)
    cache.onChange('Fund.getList', this.refreshLater, this, this.disposeArr)
  }

  override onExit(): void {
    this.watch = dispose(this.watch)
    this.clock = dispose(this.clock)
    this.host?.dispose()
    this.host = null
    releaseFeatureRes('fund')
  }

  private buildTabs(): void {
    // Positions among all funds the player has, not just the listed ones. If the first of three is
    // not listed, the second still has index 1.
    const kinds = ownFunds().map(([kind]) => kind)
    const array = listedFunds().map(([name, info]) => ({
      name,
      up: `tab_fund_${name}_up_png`,
      down: `tab_fund_${name}_down_png`,
      info,
      index: kinds.indexOf(name),
    }))
    // The wish for a certain fund counts for one visit only.
    setSessionValue('fundType', '')
    if (!array.length) {
      tooltipTR('main@actIsEnd')
      // The shop may still be about to show this page.
      this.disposeArr.push(callLaterTwice(() => put('QUIT_RECHAGE')))
      return
    }
    // The old host is disposed before a new one takes over the same tab bar. The current kind is
    // passed on as the tab to select.
    this.host?.dispose()
    const { tab_fund: tab, kind: defaultSelectName } = this
    this.host = new ViewState({ tab, array, defaultSelectName, onSelect: this.choose, context: this })
  }

  private choose(name: TabName): void {
    this.kind = name as FundType
    // Ends what was set up for the previous fund, so that its closing no longer affects the page.
    this.watch = dispose(this.watch)
    if (funOpen.has(this.kind)) this.watch.push(quitShopWith(this.kind))
    this.refreshLater()
  }

  protected refresh(): void {
    const { kind } = this
    const fund = kind && FundModel.get(kind)
    // Its offer has ended, and the server no longer tells of it.
    if (!fund) {
      this.buildTabs()
      return
    }
    this.img_discount.source = `tip_fund_${kind}_2_png`
    // Scrolls to the step that the model names as the start, not to the top.
    const offset = { y: ROW_HEIGHT * FundModel.startIndex(kind) }
    setListData(this.list, FundModel.getListByType(kind), { resetScrollerHV: true, offset })
    const good = FundModel.rechargeConf(kind)
    const isEnded = isFundEnded(fund)
    this.g_deadline.visible = !fund.buy
    // The button stays usable after the offer has ended; a tap then says so instead of buying.
    setEnabled(this.btn_buy, !fund.buy)
    const price = isEnded ? tr('fund@actEnd') : getPriceText(good?.id ?? 0)
    // Bought comes before ended, and ended before the price.
    this.btn_buy.label = fund.buy ? tr('main@bought') : price
    this.lbl_vipExp.text = `+${good?.vipExp ?? 0}`
    // Ended first, or two countdowns would write to the same label. A bought fund gets no new one.
    this.clock = dispose(this.clock)
    if (isEnded) this.lbl_time.text = tr('main@actIsEnd')
    else if (!fund.buy) {
      const complete = () => this.endOffer()
      const { lbl_time: component } = this
      this.clock = [new Countdown({ component, endTime: fund.buyTime, trKey: timeLeft, complete })]
    }
  }

  /**
   * Runs when the countdown reaches its end. While another offer is still open, building the tabs
   * anew also refreshes the page; otherwise the shop is asked to close.
   */
  private endOffer(): void {
    if (ownFunds().some(([, fund]) => !isFundEnded(fund))) {
      this.buildTabs()
      return
    }
    tooltipTR('main@actIsEnd')
    put('QUIT_RECHAGE')
  }

  private async buy(): Promise<void> {
    const { kind } = this
    const good = kind && FundModel.rechargeConf(kind)
    // The end is checked again at the tap, as the page may not have been refreshed since. The call
    // below is the imported purchase function, not this method.
    if (!good || FundModel.isEnd(kind)) tooltipTR('main@actIsEnd')
    else await buy(good)
  }

  private showMovie(): void {
    const movie = addMovieTo('fund_1_ske_json', this.g_ani)
    // Listened for before the movie plays, so that the label cannot be missed.
    movie.once(MovieEvent.FRAME_LABEL, () => put('fund_she_mv_start'))
    movie.atLast = true
    movie.play('1', 1)
    // Ends the movie together with the page.
    this.disposeArr.push(movie)
  }
}
