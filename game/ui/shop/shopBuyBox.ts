/*
 * Fills the counting dialog for one kind of goods and carries out the purchase. `onReady` hands
 * price, currency and the highest number to `CountBox`, and from then on changes of the purse or
 * the shop lead to `recount`. `buy` checks the purse and the limit once more, waits for
 * `purchase`, and then closes the dialog, except among sworn brothers, who go on buying in it.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { PropModel } from '../../core/items/propModel'
import { getStatusColor } from '../../core/view/format'
import { FlyPropItem } from '../items/flyPropItem'
import { CommonRewardPanel } from '../rewards/commonRewardPanel'
import { CountBox } from './countBox'
import { BUY_BOX, closeWithShop, purchase } from './purchase'
import type { ShopItem } from './shopItem'
import { ShopService } from './shopService'

/** Asks how many of a shop's goods the player wants. */
export class ShopBuyBox extends CountBox {
  /** Among sworn brothers every purchase makes the next one dearer. */
  declare lbl_guildshoptip: DisplayObject
  declare g_limit: DisplayObject
  declare lbl_limit: Label

  private goods!: ShopItem

  constructor() {
    super()
    // The panel closes the dialog by this name when other goods come.
    this.name = BUY_BOX
  }

  override onReady(goods: ShopItem): void {
    // Must be set first, as `showPrice` and `recount` read it.
    this.goods = goods
    this.currentState = goods.isContract ? 'guildbuy' : 'state_other'
    this.lbl_guildshoptip.visible = goods.isContract
    this.begin(goods.conf, goods.costId, goods.oneNum, goods.count)
    this.showLimit()
    this.disposeArr.push(PropModel.watchNum(goods.costId, this.recount, this))
    // The answer to a purchase may be lost, and only its effects arrive.
    ShopService.i.onShopChange(goods.shopType, this.recount, this, this.disposeArr)
    closeWithShop(this, goods)
  }

  protected override showPrice(): void {
    const { costId } = this.goods
    // Not simply the number times the cost, as contract prices rise from one purchase to the next.
    const price = this.goods.priceOf(this.count)
    this.lbl_need.text = String(price)
    this.lbl_need.textColor = getStatusColor(PropModel.hasEnough(costId, price), true).text
  }

  private showLimit(): void {
    // A missing `dl` or -1 means no limit and hides the line. With 3 left and 2 bought it reads
    // 3/5.
    const { dl = -1, dayBuyNum = 0 } = this.goods.p
    this.g_limit.visible = dl >= 0
    this.lbl_limit.text = `${dl}/${dayBuyNum + dl}`
  }

  private recount(): void {
    // The new maximum has to stand before the number is chosen again.
    this.most = this.goods.count
    this.choose(this.count)
    this.showLimit()
  }

  protected override async buy(): Promise<void> {
    const { goods, count } = this
    // Comes before the limit, because `goods.count` also falls with the purse, and too little coin
    // would otherwise be told as a limit.
    if (!PropModel.hasEnough(goods.costId, goods.priceOf(count), true)) return
    if (count > goods.count) {
      tooltipTR('main@shopTip1')
      return
    }
    const awards = await purchase(goods, count)
    // Without awards the dialog stays as it is.
    if (!awards) return
    if (!goods.isContract) {
      CommonRewardPanel.show(awards)
      UI.remove(this)
      return
    }
    FlyPropItem.show(awards)
    this.recount()
    // Closes when nothing more can be bought or paid for.
    if (this.most > 0) this.choose(1)
    else UI.remove(this)
  }
}
