/*
 * Sells searches of the tomb, for diamonds at a price that depends on the purchases already made,
 * or for one ticket. Both ways end in `done`, which tells of success, sends `tili_buy_done` and
 * refreshes the labels. The box does not listen to the cache, so it reads the stock anew only on
 * opening, after a purchase and when the countdown ends.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { getItemIcon } from '../../core/items/itemIcons'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { disposeNull } from '../../core/view/delays'
import { PropId } from '../../shared/propIds'
import { tellSuccess } from '../widgets/tellSuccess'
import { StaminaExchangeBox } from './staminaExchangeBox'
import { countRows, nextStep, searchParams, showStock, tombSearches } from './stock'

const TICKET = PropId.tombTicket

/** More searches of the tomb, for diamonds or tickets. */
export class TicketBuyBox extends UIComponent {
  declare lbl_title: Label
  declare lbl_power: Label
  declare lbl_power_num: Label
  declare lbl_gold_num: Label
  declare lbl_count_num_1: Label
  declare img_cost_ex: Image
  declare lbl_gold_num_ex: Label
  declare lbl_power_num_ex: Label
  declare lbl_count_num_ex: DisplayObject

  private stock: Disposable | null = null

  /** Stamina has a box of its own. */
  static show(itemId: number): void {
    if (itemId === PropId.tili) UI.openBox(new StaminaExchangeBox(), itemId)
    else UI.openBox(new TicketBuyBox())
  }

  constructor() {
    super()
    this.skinName = 'DailyBossBuySkin'
  }

  override onReady(): void {
    this.lbl_title.text = tr('main@tiliTitle4')
    this.img_cost_ex.source = getItemIcon(TICKET)
    this.lbl_gold_num_ex.text = 'x1'
    this.lbl_power_num_ex.text = '1'
    this.lbl_count_num_ex.visible = false
    this.refresh()
    this.tap(
      'btn_buy',
      singly(() => this.buy()),
    )
    this.tap(
      'btn_buy_ex',
      singly(() => this.useTicket()),
    )
  }

  override onExit(): void {
    this.stock = disposeNull(this.stock)
  }

  private refresh(): void {
    // A purchase or the delay below can end after the box was left, and `onExit` would no longer
    // be there to dispose of a new countdown.
    if (!this.isEnter) return
    const searches = tombSearches()
    // The old countdown goes first, or two would write to the same label.
    this.stock = disposeNull(this.stock)
    this.stock = showStock(this.lbl_power, searches, () => this.delayFun(() => this.refresh(), 500))
    const { cost, value } = nextStep(PropId.tombNum, searches.bought)
    this.lbl_gold_num.text = `x${cost}`
    this.lbl_power_num.text = `x${value}`
    // Each row of the count table stands for one purchase: with 5 rows and 2 bought, 3 are left.
    this.lbl_count_num_1.text = tr('main@lft1', { v: countRows(PropId.tombNum).length - searches.bought })
  }

  private async buy(): Promise<void> {
    const { bought, has } = tombSearches()
    const most = countRows(PropId.tombNum).length
    if (most && bought >= most) {
      tooltipTR('main@powerMaxBuy')
      return
    }
    if (!PropModel.hasEnoughGc(nextStep(PropId.tombNum, bought).cost, true)) return
    // The number sent comes from the count before the request: after 2 purchases `num` is 3.
    if (!isReply(await paidRequest('ac.tbby', searchParams(bought)))) return
    // The stock is read again after the reply. If it has not grown, `done` leaves out the message
    // but still does the rest.
    this.done(tombSearches().has > has)
  }

  private async useTicket(): Promise<void> {
    if (!PropModel.hasEnough(TICKET, 1, true)) return
    // Here the reply alone counts as success, without comparing the stock.
    if (isReply(await paidRequest('b.c', { cId: TICKET, num: 1 }))) this.done(true)
  }

  private done(hasMore: boolean): void {
    if (hasMore) tellSuccess('main@buyDone')
    // Sent even if the box was left meanwhile, when `refresh` does nothing.
    put('tili_buy_done')
    this.refresh()
  }
}
