/*
 * Shows one pack of the day, week or month and lets the player take it for nothing, for ingots,
 * for money or for an advert. The data names the pack, its seller and how many were bought, and
 * from these come the rewards, the limit and the face of the button. Taking is left to a counter,
 * which picks the route by seller and way. Once a pack is taken an event goes out, so that the
 * page can draw itself anew.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { TileLayout } from '../../../../engine/ui/layouts/tileLayout'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { buy } from '../../../boot/platforms/buy'
import { getPriceText } from '../../../boot/platforms/prices'
import { paidRequest } from '../../../core/net/payments'
import type { RewardRoute } from '../../../core/net/replies'
import { getUserField } from '../../../core/player/userField'
import { isOver } from '../../../core/time/gameDay'
import { setShownInLayout } from '../../../core/view/layout'
import { limitOf } from '../../../models/rushTop/gifts'
import type { PackSeller } from '../../../shared/offers/rows/packs'
import { PaperPropItem } from '../../../ui/items/propItem'
import type { AdSpots } from '../../../ui/shop/adverts'
import { PackCounter, packFace, packsLeft, wayOf } from '../../../ui/shop/packOffer'
import { setEnabled } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import type { MovieView } from '../../../ui/widgets/movieView'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import type { ShownPack } from './packList'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** A pack was taken. */
    rgift_buy_success: true
  }
}

/** Of packs for nothing, and of those for ingots and adverts. */
const routes: Record<PackSeller, [free: RewardRoute, paid: RewardRoute]> = {
  dailyGift: ['ac.q', 'ac.ap'],
  weeklyGift: ['ac.s', 'ac.aq'],
  monthlyGift: ['ac.t', 'ac.ar'],
}

/** Nobody counts the adverts of the month. */
const giftPackAdSpots: Partial<Record<PackSeller, AdSpots>> = {
  dailyGift: [12080, 12081, 12082, 12083],
  weeklyGift: [12084, 12085, 12086, 12087],
}

const MOST_COLUMNS = 3

export class GiftPackItem extends Item {
  declare img_box: Image
  declare img_icon: Image
  declare lbl_title: Label
  declare list_reward: List & { layout: TileLayout }
  declare lbl_limit: Label
  declare img_discount: Image
  declare g_vipExp: DisplayObject
  declare lbl_vipExp: Label
  declare btn_buy: Button & {
    g_price: Group
    img_gc: Image
    lbl_price: Label
    g_ad: DisplayObject
    mv: MovieView
  }

  /**
   * The counter is made once per row, yet a row may be given other packs later. Its functions
   * therefore look up the current offer when they are called and keep none of their own.
   */
  private readonly counter = new PackCounter({
    till: { buy, getPriceText },
    // A free weekly pack goes to ac.s, and one for ingots or an advert to ac.aq. A wrong index
    // would send the pack to the other route of the same seller.
    claim: (pack) => paidRequest(routes[this.offer.act][wayOf(pack) === 'free' ? 0 : 1], { gId: pack.id }),
    spots: () => giftPackAdSpots[this.offer.act],
    // True as long as the time in `tq2` still lies ahead. A pack taken that way gets its own
    // message of success in `done`.
    isSpared: () => !isOver(getUserField('tq2').time),
    done(_pack, isSpared) {
      if (isSpared) tellSuccess('main@watchDone1')
      put('rgift_buy_success')
    },
  })

  override onReady(): void {
    this.list_reward.itemRenderer = PaperPropItem
    // The pack is read at the tap, so it is the one on show and not the one the row began with.
    this.tap(this.btn_buy, () => this.counter.take(this.offer.pack))
  }

  override onDataUpdate(shown: ShownPack | null): void {
    // Without data the row keeps its last contents.
    if (!shown) return
    const { pack, act, buyNum, icon, desc } = shown
    // Who has paid too little for any of it does not see it.
    setShownInLayout(this, limitOf(pack) > 0)
    const awards = pack.awards ?? []
    // There is at least one column, even without rewards: 0 rewards give 1, 2 give 2 and 5 give 3.
    this.list_reward.layout.requestedColumnCount = Math.min(MOST_COLUMNS, awards.length) || 1
    setListData(this.list_reward, awards)
    this.img_box.source = `box_recharge_libao_${act === 'weeklyGift' ? 6 : 5}_png`
    this.img_icon.source = icon ? `icon_recharge_libao_${icon}_png` : 'icon_recharge_libao_png'
    // The place only decides whether there is a title. The words themselves come from the pack's
    // details.
    this.lbl_title.text = desc ? tr(pack.desc ?? '') : ''
    const left = packsLeft(pack, buyNum)
    this.lbl_limit.text = tr('main@limitBuy', { v: left })
    // A discount may come as a number or as text, and the text 0 counts as true, so it is ruled
    // out on its own. Otherwise a picture for no discount would be asked for.
    const hasDiscount = !!pack.discount && String(pack.discount) !== '0'
    this.img_discount.visible = hasDiscount
    if (hasDiscount) this.img_discount.source = `icon_shop_${pack.discount}_png`
    this.showPrice(left)
  }

  /**
   * Gives the row's untyped data its type. It may be read only once the row has been given a pack.
   */
  private get offer(): ShownPack {
    return this.data
  }

  private showPrice(left: number): void {
    const { btn_buy: button, offer } = this
    // Ingots are written as the bare number, since the picture beside them says what they are.
    const words = { free: 'main@free', ingots: String, isNumbered: !!offer.pack.recharge_id }
    const { way, label, vipExp } = packFace(offer.pack, left, { getPriceText }, words)
    // A sold out pack keeps its row and button, but the button is disabled.
    setEnabled(button, left > 0)
    // Advert and price share the button and exclude each other, so both are set each time. A
    // reused row would otherwise keep the other one's look.
    button.g_ad.visible = way === 'advert'
    button.g_price.visible = way !== 'advert'
    setShownInLayout(button.img_gc, way === 'ingots')
    button.lbl_price.text = label
    button.mv.visible = way === 'free'
    this.g_vipExp.visible = vipExp > 0
    this.lbl_vipExp.text = `+${vipExp}`
    if (way === 'advert') this.counter.adverts.tell()
  }
}
