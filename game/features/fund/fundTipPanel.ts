/*
 * Shows a box that recommends one kind of fund, with all that it pays, its price and the time left
 * to buy it. `show` loads what the box needs and hands the opening to `offerLater`, with a last
 * check of the fund in the callback. The button notes the kind in the session and leads to the
 * fund tab of the recharge page. The box removes itself after that tap or when the countdown
 * completes, and releases the `fundTip` resources on exit.
 */
import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getPriceText } from '../../boot/platforms/prices'
import { checkRes } from '../../core/activity/activityConfigs'
import { fundOffer } from '../../core/activity/recharge'
import { OpenModule } from '../../core/openers/openModule'
import { RechargeTabType } from '../../core/openers/viewTypes'
import { ModuleClickEvent as click } from '../../core/report/statEvents'
import { statClick } from '../../core/report/statReport'
import { setSessionValue } from '../../core/session/sessionValues'
import { Countdown } from '../../core/time/countdown'
import { timeMask } from '../../core/time/timeTexts'
import { loadPictures } from '../../core/util/loadPictures'
import { requestFunds } from '../../models/offers/fund'
import type { FundType } from '../../shared/offers/funds'
import { PaperPropItem } from '../../ui/items/propItem'
import { withLoading } from '../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { offerLater } from '../../ui/offers/offerLater'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { playMovie } from '../../ui/widgets/playMovie'
import { FundModel } from './fundModel'

/**
 * The record type demands a movie for each kind of fund. `click` may be left out, as for
 * `levelFund`, and then `go` reports nothing.
 */
const looks: Record<FundType, { movie: string; click?: number }> = {
  ingotFund: { movie: 'fund_title5_ske_json', click: click.jianghuFund },
  killFund: { movie: 'fund_title6_ske_json', click: click.bingqiFund },
  skillFund: { movie: 'fund_title4_ske_json', click: click.wuxueFund },
  levelFund: { movie: 'fund_title8_ske_json' },
  equipFund: { movie: 'fund_title7_ske_json' },
}

/** More rewards than fit are scrolled through. */
const [MOST_SHOWN, WIDTH] = [3, 380]

/** Recommends a fund to whoever has just become strong enough for it. */
export class FundTipPanel extends UIComponent {
  declare g_ani: Group
  declare lbl_time: Label
  declare scr: Scroller
  declare list: List
  declare lbl_price: Label
  declare btn_go: Button

  static async show(kind: FundType): Promise<void> {
    // All three must be there before the offer is made: its callback reads the own funds without
    // waiting, and `onReady` reads the table in the same way.
    await withLoading([loadPictures('fundTip'), checkRes('fund_json'), requestFunds()])
    offerLater(fundOffer(kind), () => {
      // The fund may have ended or gone by the time the offer's turn comes. This check is also
      // what allows `onReady` and `countDown` to take the fund as present.
      if (FundModel.get(kind) && !FundModel.isEnd(kind)) UIOpen.openBox(new FundTipPanel(kind))
    })
  }

  constructor(private readonly kind: FundType) {
    super()
    this.skinName = 'PanelFundPopSkin'
  }

  override onReady(): void {
    const { kind } = this
    this.currentState = kind
    const { movie } = looks[kind]
    playMovie({ movie, parent: this.g_ani, playTimes: 0, pool: false, context: this })
    const awards = FundModel.getAllAwds(FundModel.get(kind)!.id)
    // Four awards or more hold the scroller at a width of 380; three or fewer set no number for
    // it.
    this.scr.width = awards.length > MOST_SHOWN ? WIDTH : Number.NaN
    this.list.itemRenderer = PaperPropItem
    setListData(this.list, awards)
    this.lbl_price.text = getPriceText(FundModel.rechargeConf(kind)?.id ?? 0)
    this.tap(this.btn_go, () => this.go())
    this.countDown()
  }

  override onExit(): void {
    releaseFeatureRes('fundTip')
  }

  private countDown(): void {
    const { buy, buyTime: endTime } = FundModel.get(this.kind)!
    // A bought fund has no deadline to show, and without a countdown nothing closes the box by
    // itself.
    if (buy) return
    const complete = () => {
      tooltipTR('main@actIsEnd')
      UI.remove(this)
    }
    // Tied to the panel's own disposables, so that a box closed early does not later announce the
    // end of the offer.
    this.disposeArr.push(new Countdown({ component: this.lbl_time, endTime, format: timeMask(), complete }))
  }

  private go(): void {
    // This `click` is the optional event of the kind, and it hides the imported table of the same
    // name within the method.
    const { click } = looks[this.kind]
    if (click) statClick(click)
    // Stored before the page is opened, so that the kind is already there when the fund tab comes
    // up.
    setSessionValue('fundType', this.kind)
    void OpenModule.openRecharge(RechargeTabType.fund)
    UI.remove(this)
  }
}
