import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { TileLayout } from '../../../../engine/ui/layouts/tileLayout'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item, TabItem } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getPriceText } from '../../../boot/platforms/prices'
import { dayStart } from '../../../core/time/gameDay'
import { setShownInLayout } from '../../../core/view/layout'
import type { GiftPack } from '../../../models/rushTop/gifts'
import { PaperPropItem } from '../../../ui/items/propItem'
import { packFace } from '../../../ui/shop/packOffer'
import { setListData } from '../../../ui/widgets/listData'
import { advertsSeen } from '../context'

export interface SoldPack {
  pack: GiftPack & { icon?: number }
  left: number
  take(): void
}

const COLUMNS = 3

/** Whether it costs nothing but a look today. */
export const isNewAdvert = ({ id }: GiftPack): boolean => advertsSeen.get(id) !== dayStart()

/** A pack of an event, what is in it, and how it is had. */
export class CommonActivityGiftItem extends Item {
  declare list_item: List
  declare buy_limit: Label
  declare img_cash_img: Image
  declare icon_discount: Image
  declare g_vipExp: Group
  declare lbl_num: Label
  declare grp_buyout: UIElement
  declare btn_buy: Button & { g_view: Group; g_cost: Group; img_icon: Image; lbl_cost: Label; tip: UIElement }

  override onReady(): void {
    this.list_item.itemRenderer = PaperPropItem
    this.tap(this.btn_buy, () => (this.data as SoldPack | null)?.take())
  }

  override onDataUpdate(sold: SoldPack | null): void {
    if (!sold) return
    const { pack, left } = sold
    const { discount = 0, awards = [], icon } = pack
    const { label, way, vipExp } = packFace(pack, left, { getPriceText })
    ;(this.list_item.layout as TileLayout).requestedColumnCount = Math.min(COLUMNS, awards.length) || 1
    setListData(this.list_item, awards)
    this.buy_limit.text = tr('main@limitBuy', { v: left })
    this.img_cash_img.source = `icon_recharge_libao${icon ? `_${icon}` : ''}_png`
    this.icon_discount.visible = discount > 0
    if (discount > 0) this.icon_discount.source = `icon_shop_${discount}_png`
    this.g_vipExp.visible = vipExp > 0
    this.lbl_num.text = `+${vipExp}`
    const { btn_buy: button } = this
    button.visible = left > 0
    this.grp_buyout.visible = !left
    button.g_view.visible = way === 'advert'
    button.g_cost.visible = way !== 'advert'
    setShownInLayout(button.img_icon, way === 'ingots')
    button.lbl_cost.text = label
    button.tip.visible = way === 'free' || (way === 'advert' && isNewAdvert(pack))
  }
}

export interface GiftTab {
  text: string
  red: boolean
}

export class CommonActivityGiftTabItem extends TabItem {
  declare labelDisplay: Label
  declare tip: UIElement

  override onDataUpdate(tab: GiftTab | null, key: string): void {
    super.onDataUpdate(tab, key)
    if (!tab) return
    this.labelDisplay.text = tab.text
    this.tip.visible = tab.red
  }
}
