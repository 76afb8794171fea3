/*
 * Draws one gift of the shop and carries out its purchase. The gift's row decides the limit,
 * discount, title, price and level, and a countdown runs to its end. A tap passes a pause and then
 * takes one of two ways: real money goes through buy, anything else through a request to the
 * server. A purchase that succeeds and a countdown that ends put the same event, by which
 * listeners learn that the shop has changed.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { resources } from '../../../../engine/resource/resourceManager'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { buy } from '../../../boot/platforms/buy'
import { getItemIcon } from '../../../core/items/itemIcons'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { Countdown } from '../../../core/time/countdown'
import { timeSecFormat } from '../../../core/time/timeTexts'
import { toChineseNumber } from '../../../core/view/wording'
import type { GiftShopRow } from '../../../shared/offers/rows/giftShop'
import { PropId } from '../../../shared/propIds'
import { PaperPropItem } from '../../../ui/items/propItem'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { setGrey } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'

export interface ShopGift {
  json: GiftShopRow
  buyNum: number
}

const MOST_REWARDS = 4
const PAUSE_MS = 1000
/**
 * Price kind for real money. Kind 0 means no price, and kinds above 1 are paid with ingots or
 * items.
 */
const MONEY = 1
const usual = 'title_libao_xsqglb_png'

/** Ingots have three numbers among the kinds of prices; what is above them is an item. */
const payment = (kind: number) => (kind > MONEY && kind <= 4 ? PropId.gc : kind)

export class GiftShopItem extends Item {
  declare img_title: Image
  declare list_reward: List
  declare lbl_limit: Label
  declare img_soldout: DisplayObject
  declare img_discount: Image
  declare img_icon_1: DisplayObject
  declare lbl_price: Label
  declare img_price: Image
  declare g_vip: Group
  declare lbl_vip: Label
  declare lbl_time: Label
  declare btn_buy: Button & { img_cost: Image; lbl_cost: Label }
  private clock: Disposable[] = []
  /**
   * Lets the first tap through however early it comes; with 0 a tap within the first second of the
   * page's clock would be swallowed.
   */
  private tapped = Number.NEGATIVE_INFINITY

  override onReady(): void {
    this.list_reward.itemRenderer = PaperPropItem
    const take = singly(() => this.take())
    this.tap(this.btn_buy, () => {
      const now = performance.now()
      // Drops taps within a second of the last accepted one. After a tap at 5000, one at 5600 is
      // ignored and one at 6100 passes, since the ignored tap does not move the mark.
      if (now - this.tapped < PAUSE_MS) return
      this.tapped = now
      take()
    })
  }

  override onExit(): void {
    this.clock = dispose(this.clock)
  }

  override onDataUpdate(gift: ShopGift | null): void {
    if (!gift) return
    const { json, buyNum } = gift
    const { awards, totalLimit, discount, desc, vipLv, endTs } = json
    setListData(this.list_reward, awards.slice(0, MOST_REWARDS))
    // A negative limit means none: left becomes 0, but the gift is not sold out. With a limit of
    // 5, 3 bought leave 2/5, while 5 or more bought leave 0 and sell it out.
    const left = Math.max(0, totalLimit - buyNum)
    const isSoldOut = totalLimit >= 0 && !left
    this.lbl_limit.text = tr('main@giftLimit', {
      num: totalLimit < 0 ? tr('main@noLimit') : `${left}/${totalLimit}`,
    })
    this.img_soldout.visible = isSoldOut
    this.btn_buy.visible = !isSoldOut
    this.img_icon_1.visible = discount > 0
    this.img_discount.visible = discount > 0 && !isSoldOut
    if (discount > 0) this.img_discount.source = `icon_shop_${discount}_png`
    const title = `title_libao_${desc}_png`
    // A title without a picture among the known resources, or no title, falls back to the usual
    // one.
    this.img_title.source = desc && resources.knows(title) ? title : usual
    this.showPrice(json)
    this.g_vip.visible = vipLv > 0
    this.lbl_vip.text = tr('main@vip', { v: toChineseNumber(vipLv) })
    setGrey(this.btn_buy, getUserField('vip') >= vipLv)
    // Items get new data while they live, so the former gift's clock must go before another one
    // writes to the same label.
    this.clock = dispose(this.clock)
    const trKey = (seconds: number) => timeSecFormat(seconds, 4)
    const complete = () => put('EVENT_GIFT_SHOP_UPDATE')
    this.clock = [new Countdown({ component: this.lbl_time, endTime: endTs, trKey, complete })]
  }

  /**
   * Money shows ¥ and no icon, other kinds an icon and an x before the cost, and kind 0 neither
   * icon nor text. The label takes showMoney, the button the price that is really asked.
   */
  private showPrice({ propId, price, showMoney }: GiftShopRow): void {
    const { btn_buy: button } = this
    // Kinds 2 to 4 share the icon of PropId.gc; kind 20 is an item and keeps its own.
    const icon = propId > MONEY ? getItemIcon(payment(propId)) : ''
    const sign = propId === MONEY ? '¥' : ''
    for (const image of [this.img_price, button.img_cost]) {
      image.source = icon
      // Taken out of the layout as well, so that a missing icon leaves no gap beside the number.
      image.visible = image.includeInLayout = !!icon
    }
    this.lbl_price.text = propId ? sign + showMoney : ''
    button.lbl_cost.text = propId ? (sign || 'x') + price : ''
  }

  private async take(): Promise<void> {
    const { giftId, vipLv, propId, price, rechargeId = 0 } = (this.data as ShopGift).json
    // Comes before both ways of paying, so a player below the level gets a hint and nothing is
    // asked of him.
    if (getUserField('vip') < vipLv) {
      tooltipTR('main@giftShopLvLimit')
      return
    }
    if (propId === MONEY) {
      // The rewards are not shown on this way; the event follows only if buy reports success.
      if (await buy(rechargeId, giftId)) put('EVENT_GIFT_SHOP_UPDATE')
      return
    }
    // A gift of kind 0 skips this check and is requested directly. Ingot kinds are turned into
    // their item first, as for the icon, so the amount compared is that of the currency shown.
    if (propId && !PropModel.hasEnough(payment(propId), price, true)) return
    const reply = await paidRequest('ac.af', { gId: giftId })
    if (!isReply(reply)) return
    CommonRewardPanel.show(reply.awards)
    put('EVENT_GIFT_SHOP_UPDATE')
  }
}
