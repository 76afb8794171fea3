/*
 * Offers one of two cards, chosen by the kind that show is given. The offer waits its turn in
 * offerLater and opens the view only if the card's time is over. The view then derives the good,
 * its pictures, its movie and its price from the kind, and the button buys that good.
 */
import type { Image } from '../../../engine/ui/image'
import { getConfig } from '../../../framework/data/tables'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import { buy } from '../../boot/platforms/buy'
import { getPriceText } from '../../boot/platforms/prices'
import { singly } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { isOver } from '../../core/time/gameDay'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { offerLater } from '../../ui/offers/offerLater'
import { UIOpen } from '../../ui/views/uiOpen'
import type { MovieView } from '../../ui/widgets/movieView'

/** Recommends the month's card or the year's to somebody who has none. */
export class TequanPushView extends UIComponent {
  declare img_bg: Image
  declare img_icon: Image
  declare img_title: Image
  declare img_des_1: Image
  declare img_des_2: Image
  declare img_des_3: Image
  declare lbl_num: Label
  declare btn_buy: Button
  declare mv_1: MovieView
  /**
   * Holds 0 until refresh has chosen the good. The button reads it at the tap, so refresh has to
   * come first, as it does in onReady.
   */
  private _rechargeId = 0

  static async show(kind: string): Promise<void> {
    offerLater('tequanPush', () => {
      // The shop, which kept it waiting, sells the same card.
      const { time } = getUserField(kind === 'tq1' ? 'tq1' : 'tq2') ?? {}
      // Tested when the offer's turn comes and not when show is called, since the time may have
      // changed meanwhile. A missing record or time is tested as 0.
      if (isOver(time ?? 0)) UIOpen.openBox(new TequanPushView(kind))
    })
  }

  constructor(private readonly type: string) {
    super()
    this.skinName = 'PanelTequanTimeGiftSkin'
  }

  override onReady(): void {
    this.tap(
      this.btn_buy,
      singly(() => this.onBtnBuy()),
    )
    this.refresh()
  }

  override onExit(): void {
    releaseFeatureRes('tequanPush')
  }

  private refresh(): void {
    // Any kind other than tq1 gets the second pair. The look is part of each picture's name: for
    // tq1 img_des_1 gets tip_panel_rechange_des_1_3_png, because the loop below deals parts 3, 1
    // and 2 to the places 1, 2 and 3.
    const [good, look] = this.type === 'tq1' ? [2001, 1] : [2002, 3]
    this._rechargeId = good
    this.img_bg.source = `bg_recharge_tequan_panel_${look}_png`
    this.img_title.source = `tip_panel_rechange_${look}_png`
    this.img_icon.source = `tip_rechange_${look}_png`
    // How long it lasts, what it brings at once, and what every day.
    for (const [at, part] of [3, 1, 2].entries())
      this[`img_des_${(at + 1) as 1 | 2 | 3}`].source = `tip_panel_rechange_des_${look}_${part}_png`
    this.mv_1.file = `recharge_tequan_${look}_ske_json`
    this.btn_buy.label = getPriceText(good)
    // A good without a row shows +0.
    this.lbl_num.text = `+${getConfig('recharge_json', good)?.vipExp ?? 0}`
  }

  private async onBtnBuy(): Promise<void> {
    await buy(this._rechargeId)
  }
}
