/*
 * Offers the next EXTRA_LEVELS levels of the order for ingots and shows what they bring. The
 * rewards are gathered once when the box opens, from the level reached at that moment. A tap
 * checks the ingots, sends the request, tells how many levels were won and closes the box.
 */
import { tr } from '../../../../framework/data/locale'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { List } from '../../../../framework/ui/widgets/lists'
import { PropModel } from '../../../core/items/propModel'
import { mergeRewards, sortByQuality } from '../../../core/items/rewards'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { KnightOrderModel } from '../../../models/offers/knightOrderModel'
import { EXTRA_LEVELS } from '../../../shared/offers/pass'
import { PaperPropItem } from '../../../ui/items/propItem'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'

/** Some levels for ingots, once a day. */
export class KnightOrderLevelBuyBox extends UIComponent {
  declare list: List
  declare btn_buy: Button

  static show(): KnightOrderLevelBuyBox {
    return UIOpen.openBox(new KnightOrderLevelBuyBox())
  }

  constructor() {
    super()
    this.skinName = 'PanelXiashiBuy2Skin'
  }

  override onReady(): void {
    const order = KnightOrderModel.Inst
    const from = order.getLv()
    this.btn_buy.label = `x${order.expCost}`
    this.list.itemRenderer = PaperPropItem
    // The current level is left out and the last one included: from level 10, with five extra
    // levels, rows 11 to 15 count.
    const rows = order.XSLdata.filter(({ id }) => id > from && id <= from + EXTRA_LEVELS)
    const rewards = rows.flatMap(({ awards1, awards2 }) => [...awards1, ...awards2])
    setListData(this.list, sortByQuality(mergeRewards(rewards)))
    this.tap(
      this.btn_buy,
      singly(() => this.buy()),
    )
  }

  override onExit(): void {
    releaseFeatureRes('', ['panel_xiashi_png'])
  }

  private async buy(): Promise<void> {
    const order = KnightOrderModel.Inst
    if (!PropModel.hasEnoughGc(order.expCost, true)) return
    // Must be read before the request, because the message reports the difference: level 10 before
    // and 15 after gives 5.
    const before = order.getLv()
    // Without a proper reply the box stays open and nothing is announced.
    if (!isReply(await paidRequest('ac.ab'))) return
    tellSuccess(tr('main@xslBuyExp', { lv: order.getLv() - before }))
    UI.remove(this)
  }
}
