/*
 * List cell for a pack on sale, shared by features that add their own look through `showPack`.
 * Each new `SoldPack` is turned into a `PackFace` by `packFace`, and that face decides which parts
 * of the button show. A tap goes to the pack's own `take`, so the cell knows nothing of how a pack
 * is paid for.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { setShownInLayout } from '../../core/view/layout'
import type { GiftPack } from '../../models/rushTop/gifts'
import { PaperPropItem } from '../items/propItem'
import { setListData } from '../widgets/listData'
import { type PackFace, packFace, type Till } from './packOffer'

export interface SoldPack {
  pack: GiftPack
  left: number
  take(): void
}

/** A pack that is sold while something runs: what is in it, how it is had, and how often. */
export abstract class PackItem extends Item {
  declare list_item: List
  declare buy_limit: Label
  declare icon_discount: Image
  declare g_vipExp: Group
  declare lbl_num: Label
  declare img_cash_img: Image
  declare btn_buy: Button & { g_cost: Group; img_icon: Image; g_view: Group; lbl_cost: Label }
  /**
   * Needed just for price texts; buying goes through `take`.
   */
  protected abstract readonly till: Pick<Till, 'getPriceText'>

  /** How it looks besides. */
  protected abstract showPack(sold: SoldPack, face: PackFace): void

  override onReady(): void {
    this.list_item.itemRenderer = PaperPropItem
    // Reads `data` at the time of the tap, so a cell that the list has given another pack takes
    // the current one, and an empty cell does nothing.
    this.tap(this.btn_buy, () => (this.data as SoldPack | null)?.take())
  }

  override onDataUpdate(sold: SoldPack | null): void {
    if (!sold) return
    const { pack, left } = sold
    const { discount = 0, awards = [] } = pack
    const face = packFace(pack, left, this.till)
    setListData(this.list_item, awards)
    this.buy_limit.text = tr('main@limitBuy', { v: left })
    this.icon_discount.visible = discount > 0
    if (discount > 0) this.icon_discount.source = `icon_shop_${discount}_png`
    // Hidden when sold out, although `vipExp` itself is still filled in then.
    this.g_vipExp.visible = face.vipExp > 0 && left > 0
    this.lbl_num.text = `+${face.vipExp}`
    const { btn_buy: button } = this
    button.g_view.visible = face.way === 'advert'
    // A sold-out pack has the way `soldOut`, so this group shows for it as well and carries the
    // sold-out label, even if the pack was had by advert.
    button.g_cost.visible = face.way !== 'advert'
    setShownInLayout(button.img_icon, face.way === 'ingots')
    button.lbl_cost.text = face.label
    // Comes last, so that a subclass can override anything set above.
    this.showPack(sold, face)
  }
}
