/*
 * Sells stamina for diamonds or an advert, and shows the stock, the price and how many purchases
 * and adverts are left. `refresh` writes all of that from the player's data: on opening, when
 * `User.getInfo` changes, after a purchase or advert, and when the countdown ends. `buy` and
 * `watch` first turn away what the limits forbid, then ask the server and tell of success only if
 * the stamina has grown.
 */
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { getItemIconRes } from '../../core/items/itemIcons'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { disposeNull } from '../../core/view/delays'
import { getVipValue } from '../../models/offers/vip'
import { FULL_STAMINA } from '../../shared/counts'
import { PropId } from '../../shared/propIds'
import { tellSuccess } from '../widgets/tellSuccess'
import { advertsLeft, advertsOfDay, StaminaAdverts, staminaOfAdvert } from './staminaAdverts'
import { nextStep, showStock, staminaStock } from './stock'

/** Stamina for diamonds, or for an advert. */
export class StaminaExchangeBox extends UIComponent {
  declare icon: Image
  declare icon1: Image
  declare icon2: Image
  declare lbl_title: Label
  declare lbl_power: Label
  declare lbl_power_num: Label
  declare lbl_gold_num: Label
  declare lbl_count_num_1: Label
  declare lbl_count_num_2: Label
  declare lbl_adAdd: Label

  /**
   * The running countdown, or null when the stock is full or its time is already over.
   */
  private stock: Disposable | null = null
  private readonly adverts = new StaminaAdverts()

  constructor() {
    super()
    this.skinName = 'PanelNewPowerExchangeSkin'
  }

  override onReady(itemId: number = PropId.tili): void {
    for (const icon of [this.icon, this.icon1, this.icon2]) icon.source = getItemIconRes(itemId)
    this.lbl_title.text = tr('main@tiliTitle1')
    this.refresh()
    this.tap(
      'btn_buy',
      singly(() => this.buy()),
    )
    this.tap(
      'btn_view',
      singly(() => this.watch()),
    )
    cache.onChange('User.getInfo', this.refresh, this, this.disposeArr)
    this.on('activate_event', () => this.adverts.offer())
    this.adverts.offer()
  }

  override onExit(): void {
    this.stock = disposeNull(this.stock)
  }

  private refresh(): void {
    // Answers and delays can come after the box was left.
    if (!this.isEnter) return
    this.stock = disposeNull(this.stock)
    // The stock is read again a little after the countdown ends. If the time is over but the data
    // is still old, the label shows 00:00 and no new countdown starts until the next refresh.
    this.stock = showStock(this.lbl_power, staminaStock(), () => this.delayFun(() => this.refresh(), 500))
    const { payPhy } = getUserField('phyInfo')
    const { cost, value } = nextStep(PropId.tili, payPhy)
    this.lbl_gold_num.text = `x${cost}`
    this.lbl_power_num.text = `x${value}`
    this.lbl_adAdd.text = `x${staminaOfAdvert()}`
    this.lbl_count_num_1.text = tr('main@lft1', { v: getVipValue('powerTimes') - payPhy })
    this.lbl_count_num_2.text = tr('main@lft1', { v: advertsLeft() })
  }

  private async buy(): Promise<void> {
    const { payPhy } = getUserField('phyInfo')
    const most = getVipValue('powerTimes')
    if (isStaminaFull()) return
    // A limit of 0 turns this check off.
    if (most && payPhy >= most) {
      tooltipTR('main@powerMaxBuy')
      return
    }
    if (!PropModel.hasEnoughGc(nextStep(PropId.tili, payPhy).cost, true)) return
    const before = PropModel.getNum(PropId.tili)
    // `num` says which purchase of the day this is: after 2 it is 3.
    if (!isReply(await paidRequest('u.w', { num: payPhy + 1 }))) return
    if (PropModel.getNum(PropId.tili) > before) tellSuccess('main@buyDone')
    this.refresh()
  }

  private async watch(): Promise<void> {
    if (isStaminaFull()) return
    if (advertsOfDay() && advertsLeft() <= 0) {
      tooltipTR('main@powerMaxWatch')
      return
    }
    const result = await this.adverts.watch()
    // Either the advert or the request came to nothing. After a failed advert `StaminaAdverts` has
    // already made its offer again.
    if (!result) return
    // Patrons get the stamina without an advert, hence the other text.
    if (result.gain > 0) tellSuccess(result.isWatched ? 'main@watchDone' : 'main@watchDone1')
    this.refresh()
    if (result.isWatched && this.isEnter) this.adverts.offer()
  }
}

/**
 * Shows the tooltip as well, so callers just return. The bound is `FULL_STAMINA`, not the `most`
 * that `staminaStock` gives the label.
 */
function isStaminaFull(): boolean {
  const isFull = PropModel.getNum(PropId.tili) >= FULL_STAMINA
  if (isFull) tooltipTR('main@tiliLimit')
  return isFull
}
