/*
 * Fills one row per coin pack with its price and yield, and sends the purchase when its button is
 * tapped.
 */
import type { Label } from '../../../engine/text/label'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { formatBigNumber } from '../../core/util/bigNumber'
import { COINS_OF_DIAMOND, coinPacks } from '../../shared/shops'
import { tellSuccess } from '../widgets/tellSuccess'

/**
 * Rows in the skin are numbered from 1, packs from 0, so the pack at 0 fills lbl_gold_num_1.
 */
type Parts = Record<`lbl_gold_num_${number}` | `lbl_cash_num_${number}`, Label>

/** Coins for diamonds, in packs. */
export class CashExchangeBox extends UIComponent {
  constructor() {
    super()
    this.skinName = 'PanelCashExchangeSkin'
  }

  override onReady(): void {
    const parts = this as unknown as Parts
    // Wrapped once, outside the loop, so that all buttons share it.
    const buy = singly((diamonds: number) => this.buy(diamonds))
    coinPacks.forEach((diamonds, at) => {
      parts[`lbl_gold_num_${at + 1}`].text = String(diamonds)
      parts[`lbl_cash_num_${at + 1}`].text = formatBigNumber(diamonds * COINS_OF_DIAMOND)
      this.tap(`btn_buy_${at + 1}`, () => buy(diamonds))
    })
  }

  private async buy(gc: number): Promise<void> {
    // Without enough diamonds no request is sent, and success is told only for a proper reply.
    if (!PropModel.hasEnoughGc(gc, true)) return
    if (isReply(await paidRequest('shop.mg', { gc }))) tellSuccess('main@buyDone')
  }
}
