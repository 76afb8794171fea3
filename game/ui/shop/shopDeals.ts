/*
 * Restocks a shop or buys all of its goods, each after a question where one is due. The question
 * is kept so that the panel can close it when its goods go. Each request ends in a callback of the
 * panel, which then shows the shop anew.
 */
import { tr } from '../../../framework/data/locale'
import { type ConfirmDialog, getConfirm } from '../../../framework/ui/confirm'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { playSound } from '../../core/audio/sounds'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { PropId } from '../../shared/propIds'
import type { ShopType } from '../../shared/shops'
import { CommonRewardPanel } from '../rewards/commonRewardPanel'
import { ask, askWithCost } from '../views/confirms'
import { tellSuccess } from '../widgets/tellSuccess'
import { shopLooks } from './shopLooks'
import { priceOfAll, restockPrice } from './shopRules'
import { ShopService } from './shopService'

/** What is done with a whole shop: other goods for it, or all of them for the player. */
export class ShopDeals {
  /**
   * While it is true the panel ignores changes of the shop, since `restocked` will show the result
   * as a whole.
   */
  isRestocking = false
  private question: ConfirmDialog | null = null

  constructor(
    private readonly restocked: () => unknown,
    private readonly bought: () => unknown,
  ) {}

  /** True when the player had still to answer. */
  closeQuestion(): boolean {
    return !!this.question && UI.remove(this.question)
  }

  async askToRestock(type: ShopType): Promise<void> {
    // A price of zero means that a free restocking is left, and then nothing is asked.
    const price = restockPrice(ShopService.i.getCacheData(type))
    if (price > 0) {
      const cash = PropModel.getName(PropId.gc)
      this.question = getConfirm(tr('main@shopTip4', { num: price, cash }))
      const answer = await ask(this.question)
      // The purse is looked at after the answer, as it may have changed while the question stood.
      if (answer !== 'yes' || !PropModel.hasEnoughGc(price, true)) return
    }
    this.restock(type)
  }

  private readonly restock = singly(async (type: ShopType) => {
    this.isRestocking = true
    // A failure becomes null, so the flag is cleared and the shop shown again in either case.
    const goods = await ShopService.i.refreshData(type).catch(() => null)
    this.isRestocking = false
    if (goods) {
      tellSuccess('main@refreshDone')
      playSound('store_refresh_mp3')
    } else {
      // It may have been done all the same: what the next one costs hangs on it.
      ShopService.i.removeCacheData(type)
    }
    await this.restocked()
  })

  /** All that costs the shop's own coin. */
  async askToBuyAll(type: ShopType): Promise<void> {
    const { coin } = shopLooks[type]!
    const total = priceOfAll(await ShopService.i.getShopData(type), coin)
    // Goods for another coin do not count, so the sum can be zero while some are left.
    if (!total) {
      tooltipTR('main@shopSoldout')
      return
    }
    this.question = askWithCost('main@shopOneBuy', coin, total)
    const answer = await ask(this.question)
    if (answer === 'yes' && PropModel.hasEnough(coin, total, true)) this.buyAll(type)
  }

  private readonly buyAll = singly(async (type: ShopType) => {
    const reply = await paidRequest('shop.mh', { type })
    if (!isReply(reply)) return
    // The shop is brought up to date before the rewards cover it.
    await this.bought()
    CommonRewardPanel.show(reply.awds)
  })
}
