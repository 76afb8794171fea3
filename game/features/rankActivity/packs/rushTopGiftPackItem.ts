/*
 * Draws one pack for sale: the picture follows from wayOf, and the buy button works only while
 * left is above zero, so a pack that has run out can stay listed.
 */
import { getPriceText } from '../../../boot/platforms/prices'
import { PackItem, type SoldPack } from '../../../ui/shop/packItem'
import { wayOf } from '../../../ui/shop/packOffer'
import { setEnabled } from '../../../ui/widgets/greyed'

const pictures = {
  free: 'icon_recharge_5_png',
  ingots: 'icon_recharge_5_png',
  money: 'icon_recharge_libao_png',
  advert: 'icon_recharge_libao_3_png',
}

/** The picture tells how it is had. */
export class RushTopGiftPackItem extends PackItem {
  protected readonly till = { getPriceText }

  protected showPack({ pack, left }: SoldPack): void {
    this.img_cash_img.source = pictures[wayOf(pack)]
    setEnabled(this.btn_buy, left > 0)
  }
}
