import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { put } from '../../../framework/runtime/events'
import { Item } from '../../../framework/ui/widgets/item'
import type { PropItemComp } from '../items/propItemComp'
import { buyGoods } from './buyGoods'
import { fillCardLock, fillGoods, type GoodsView, isRecommended } from './goodsView'
import type { ShopItem } from './shopItem'

/** The name by which guides know the first goods of a list. */
const guideName = 'guide_btn_shopBuy1'

/** Goods with a button of their own, for shops inside of features. */
export class ShopItemRenderer extends Item implements GoodsView {
  declare item: PropItemComp
  declare lbl_name: Label
  declare btn_buy: DisplayObject & { img_cost: Image; lbl_cost: Label }
  declare img_recommend?: DisplayObject

  override onReady(): void {
    this.tap(this, this.buy, this)
    this.on('get_comp_by_name', this.getComp, this)
  }

  override onDataUpdate(goods: ShopItem | null): void {
    if (!goods) return
    const isOut = goods.wuxue() && goods.canBuyNum() === 0
    this.currentState = isOut ? 'out' : 'normal'
    fillGoods(this, goods)
    fillCardLock(this, goods)
    if (this.img_recommend) this.img_recommend.visible = isRecommended(goods)
  }

  getComp(name: unknown): unknown {
    return name === guideName && this.itemIndex === 0 && this.visible ? this : name
  }

  private buy(): void {
    const goods: ShopItem | null = this.data
    if (goods && buyGoods(goods) && !goods.isEquip()) put('btn_click', { name: guideName })
  }
}

/** The same where the player first learns what a shop is: nothing but the purchase can be tapped. */
export class ShopTapItemRenderer extends ShopItemRenderer {}
