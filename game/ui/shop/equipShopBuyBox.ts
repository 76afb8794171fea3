/*
 * Presents one piece of equipment from a shop with its best attributes, rating and price, and buys
 * a single one on request. `onReady` stores the goods before anything else, since
 * `showAttributes`, `showPrice` and `buy` all read them from the field. The price is repainted
 * whenever the owned amount of the currency changes. The box closes after a successful purchase,
 * and also together with its shop where that has a switch.
 */
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List } from '../../../framework/ui/widgets/lists'
import { getItemIcon } from '../../core/items/itemIcons'
import { PropModel } from '../../core/items/propModel'
import { singly } from '../../core/net/requests'
import { getStatusColor, paperColour } from '../../core/view/format'
import { getQualityGradeName } from '../../core/view/wording'
import { withMastery } from '../../models/role/equipMaster'
import { PropertyRowItem } from '../items/propertyRowItem'
import type { PropItemComp } from '../items/propItemComp'
import { CommonRewardPanel } from '../rewards/commonRewardPanel'
import { setListData } from '../widgets/listData'
import { withBestOf } from './goodsView'
import { BUY_BOX, closeWithShop, purchase } from './purchase'
import type { ShopItem } from './shopItem'

const RATING_SHARE = 10

/** Shows what a piece of equipment can be like before the player buys it. */
export class EquipShopBuyBox extends UIComponent {
  declare lbl_name: Label
  declare lbl_quality: Label
  declare lbl_pingfen: Label
  declare lbl_zhanli: Label
  declare zb: PropItemComp
  /** What it costs. */
  declare img_icon: Image
  declare lbl_consume: Label
  declare list_shuxing: List

  private goods!: ShopItem

  constructor() {
    super()
    // Shares the name of the other shop dialogs, so whoever looks for a purchase box by `BUY_BOX`
    // finds this one too.
    this.name = BUY_BOX
    this.skinName = 'PanelEquipBuySkin'
  }

  override onReady(goods: ShopItem): void {
    this.goods = goods
    this.currentState = 'state_other'
    this.lbl_name.text = tr(goods.name)
    this.lbl_quality.text = getQualityGradeName(goods.quality)
    for (const label of [this.lbl_name, this.lbl_quality, this.lbl_pingfen])
      label.textColor = paperColour(goods.quality)
    this.img_icon.source = getItemIcon(goods.costId)
    this.zb.setProp({ propId: goods.itemId, num: goods.oneNum, opts: { nameVisible: false } })
    this.list_shuxing.itemRenderer = PropertyRowItem
    this.showAttributes()
    this.showPrice()
    this.tap(
      'btn_buy',
      singly(() => this.buy()),
    )
    // Keeps the owned amount and its colour current while the box is open; `disposeArr` holds the
    // watch together with the box's other disposables.
    this.disposeArr.push(PropModel.watchNum(goods.costId, this.showPrice, this))
    closeWithShop(this, goods)
  }

  private showAttributes(): void {
    // The callback runs before `withBestOf` returns, and the set goes back to the pool right after
    // it, so `best` must not be kept. For an id without an equipment row the callback is not
    // called, and these labels and the list stay as the skin has them.
    withBestOf(this.goods.itemId, (best) => {
      const { power } = best
      // A power of 1239 gives a rating of 123, shown as `123(123)`.
      const rating = Math.floor(power / RATING_SHARE)
      this.lbl_zhanli.text = String(power)
      this.lbl_pingfen.text = `${rating}(${rating})`
      setListData(
        this.list_shuxing,
        best.getPropertys().map((row) => withMastery(row)),
      )
    })
  }

  private showPrice(): void {
    const { costId, costNum } = this.goods
    // Shows owned against needed, such as `80/120`, coloured by whether it is enough.
    this.lbl_consume.text = `${PropModel.getShowNum(costId)}/${costNum}`
    this.lbl_consume.textColor = getStatusColor(PropModel.hasEnough(costId, costNum), true).text
  }

  private async buy(): Promise<void> {
    const { goods } = this
    // The means are checked before the remaining purchases, so a player who lacks both is stopped
    // here and does not see the tooltip below.
    if (!PropModel.hasEnough(goods.costId, goods.costNum, true)) return
    if (goods.count < 1) {
      tooltipTR('main@shopTip1')
      return
    }
    const awards = await purchase(goods, 1)
    // No awards means that the server refused or did not answer; the box stays open for another
    // try.
    if (!awards) return
    CommonRewardPanel.show(awards)
    UI.remove(this)
  }
}
