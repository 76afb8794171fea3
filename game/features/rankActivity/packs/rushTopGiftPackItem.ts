import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getPriceText } from '../../../boot/platforms/prices'
import { setShownInLayout } from '../../../core/view/layout'
import type { GiftPack } from '../../../models/rushTop/gifts'
import { PaperPropItem } from '../../../ui/items/propItem'
import { packFace, wayOf } from '../../../ui/shop/packOffer'
import { setEnabled } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'

export interface SoldPack {
  pack: GiftPack
  left: number
  take(): void
}

const pictures = {
  free: 'icon_recharge_5_png',
  ingots: 'icon_recharge_5_png',
  money: 'icon_recharge_libao_png',
  advert: 'icon_recharge_libao_3_png',
}

/** A pack, what is in it, and how it is had. */
export class RushTopGiftPackItem extends Item {
  declare list_item: List
  declare buy_limit: Label
  declare icon_discount: Image
  declare g_vipExp: Group
  declare lbl_num: Label
  declare img_cash_img: Image
  declare btn_buy: Button & { g_cost: Group; img_icon: Image; g_view: Group; lbl_cost: Label }

  override onReady(): void {
    this.list_item.itemRenderer = PaperPropItem
    this.tap(this.btn_buy, () => (this.data as SoldPack | null)?.take())
  }

  override onDataUpdate(sold: SoldPack | null): void {
    if (!sold) return
    const { pack, left } = sold
    const { discount = 0, awards = [] } = pack
    const { label, way, vipExp } = packFace(pack, left, { getPriceText })
    setListData(this.list_item, awards)
    this.buy_limit.text = tr('main@limitBuy', { v: left })
    this.icon_discount.visible = discount > 0
    if (discount > 0) this.icon_discount.source = `icon_shop_${discount}_png`
    this.img_cash_img.source = pictures[wayOf(pack)]
    this.g_vipExp.visible = vipExp > 0 && left > 0
    this.lbl_num.text = `+${vipExp}`
    const { btn_buy: button } = this
    button.g_view.visible = way === 'advert'
    button.g_cost.visible = way !== 'advert'
    setShownInLayout(button.img_icon, way === 'ingots')
    button.lbl_cost.text = label
    setEnabled(button, left > 0)
  }
}
