/*
 * Draws one offer of ingots and starts its purchase on a tap. The position in the list picks the
 * icon and the movie, while the row's data gives amount, price and bonus.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { Item } from '../../../../framework/ui/widgets/item'
import type { BitmapLabel, Label } from '../../../../framework/ui/widgets/labels'
import { buy } from '../../../boot/platforms/buy'
import { getPriceText } from '../../../boot/platforms/prices'
import type { Block } from '../../../core/net/replies'
import { singly } from '../../../core/net/requests'
import type { RechargeRow } from '../../../shared/tables'
import type { MovieView } from '../../../ui/widgets/movieView'
import { addPressScale } from '../../../ui/widgets/pressScale'

/** A good's row, and what the server says of it: `exNum` ingots come on top, or as many again with the first purchase. */
type GoldPack = RechargeRow & Block<'Pay.getList'>['l'][number]

/** Larger heaps look all the same. */
const HEAPS = 6

export class GoldPackItem extends Item {
  declare img_icon: Image
  declare mv: MovieView
  declare img_first: DisplayObject
  declare g_extra: DisplayObject
  declare lbl_extra: BitmapLabel
  declare lbl_num: BitmapLabel
  declare lbl_price: Label

  override onReady(): void {
    addPressScale(this, this)
    // The data is read at the moment of the tap, so a row that has since been given another pack
    // buys the one it shows now.
    this.tap(
      this,
      singly(async () => buy(this.data)),
    )
  }

  override onDataUpdate(pack: GoldPack | null): void {
    if (!pack) return
    // Places count from 1: the row with index 7 has place 8, shows icon 6 and no movie.
    const place = this.itemIndex + 1
    this.img_icon.source = `icon_recharge_${Math.min(place, HEAPS)}_png`
    this.lbl_num.text = String(pack.num)
    this.lbl_price.text = getPriceText(pack.id)
    // The first purchase replaces the usual bonus and does not add to it. With `num` 60 and
    // `exNum` 5, an unbought doubled pack shows 60 extra, and after one purchase 5.
    const isDoubled = !!pack.firstChargeDouble && !pack.buyNum
    const extra = isDoubled ? pack.num : pack.exNum
    this.img_first.visible = isDoubled
    this.g_extra.visible = extra > 0
    this.lbl_extra.text = String(extra)
    this.mv.visible = place <= HEAPS
    if (place <= HEAPS) this.mv.file = `recharge_main_${place}_ske_json`
    else this.mv.pause()
  }
}
