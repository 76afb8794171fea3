/*
 * Presents the purchase of the advanced order with two lists: the rewards up to the last level,
 * and those that come at once. Both are worked out by buyersRewards from the current state of the
 * order. The box listens to the activity and redraws itself, so a purchase that arrives while it
 * is open turns the button into a plain "bought" sign.
 */
import { tr } from '../../../../framework/data/locale'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { buy } from '../../../boot/platforms/buy'
import { getPriceText } from '../../../boot/platforms/prices'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getRechargeRows, RechargeType } from '../../../core/activity/recharge'
import { singly } from '../../../core/net/requests'
import { KnightOrderModel } from '../../../models/offers/knightOrderModel'
import { PaperPropItem } from '../../../ui/items/propItem'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import type { MovieView } from '../../../ui/widgets/movieView'
import { buyersRewards } from './passRewards'

/** What the advanced order brings in all, and what at once. */
export class KnightOrderUnlockBox extends UIComponent {
  declare list_total: List
  declare list_now: List
  declare lbl_vipExp: Label
  declare btn_buy: Button & { mv: MovieView }

  static show(): KnightOrderUnlockBox {
    return UIOpen.openBox(new KnightOrderUnlockBox())
  }

  constructor() {
    super()
    this.skinName = 'PanelXiashiBuySkin'
  }

  override onReady(): void {
    for (const list of [this.list_total, this.list_now]) list.itemRenderer = PaperPropItem
    // The first recharge row of this type is the one sold; without any row the box still opens,
    // shows +0 and the button does nothing.
    const [good] = getRechargeRows(RechargeType.XIA_SHI_LING_NEW)
    this.lbl_vipExp.text = `+${good?.vipExp ?? 0}`
    this.tap(
      this.btn_buy,
      singly(async () => {
        if (good) await buy(good)
      }),
    )
    ActivityManager.onActivityModify('knightOrder', null, this.refresh, this, this.disposeArr)
    // The listener only reacts to later changes, so the first drawing has to be asked for here.
    this.refresh()
  }

  override onExit(): void {
    releaseFeatureRes('', ['panel_xiashi_png'])
  }

  private refresh(): void {
    const order = KnightOrderModel.Inst
    const [good] = getRechargeRows(RechargeType.XIA_SHI_LING_NEW)
    const isBought = order.getProxy('isBuy') === 1
    setListData(this.list_total, buyersRewards(order.maxNum))
    // Buying also adds addLv levels, so these are counted in beforehand: at level 20 with ten
    // added, the list reaches up to 30. After the purchase nothing is left to promise.
    setListData(this.list_now, isBought ? [] : buyersRewards(order.getLv() + order.addLv))
    this.btn_buy.mv.visible = this.btn_buy.touchEnabled = !isBought
    this.btn_buy.label = isBought ? tr('main@bought') : getPriceText(good?.id ?? 0)
  }
}
