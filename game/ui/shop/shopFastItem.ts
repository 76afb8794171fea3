/*
 * Shows the goods of the shop panel in two nested lists: each row of the outer one hands its goods
 * to an inner `FastList`, whose cells draw them and start a purchase on a tap.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { FastItem } from '../../../framework/list/fastItem'
import { Item } from '../../../framework/ui/widgets/item'
import type { PropItemComp } from '../items/propItemComp'
import type { FastList } from '../widgets/fastList'
import { setListData } from '../widgets/listData'
import { buyGoods } from './buyGoods'
import { fillGoods, type GoodsView, isRecommended } from './goodsView'
import type { ShopItem } from './shopItem'

/** Goods on the shelves of the shop panel. */
class ShopFastItem extends FastItem implements GoodsView {
  declare item: PropItemComp
  declare lbl_name: Label
  declare img_cost: Image
  declare lbl_cost: Label
  declare img_recommend: DisplayObject
  /** Equipment is weighed once, and not at every layout. */
  private weighed: ShopItem | null = null

  override onDataUpdate(goods: ShopItem | null): void {
    if (!goods) return
    // Done at every update, since the same goods may say something else by now.
    fillGoods(this, goods)
    // Compared by identity: another object is weighed anew, the same one keeps its mark.
    if (goods !== this.weighed) this.img_recommend.visible = isRecommended(goods)
    this.weighed = goods
  }

  override onTap(): void {
    buyGoods(this.data)
  }
}

/** Three goods side by side. */
export class ShopRowItem extends Item {
  declare list_shop: FastList

  override onReady(): void {
    // Set before the first row arrives, so that the inner list knows how to draw it.
    this.list_shop.itemRenderer = ShopFastItem
  }

  override onDataUpdate(row: ShopItem[] | null): void {
    if (row) setListData(this.list_shop, row)
  }
}
