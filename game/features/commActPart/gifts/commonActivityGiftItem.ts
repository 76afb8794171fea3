/*
 * Draws one gift pack in the shop list and one tab above it, each with a red dot where something
 * waits. For adverts the dot depends on advertsSeen, which holds for each pack the day on which it
 * was last seen.
 */
import type { TileLayout } from '../../../../engine/ui/layouts/tileLayout'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { TabItem } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getPriceText } from '../../../boot/platforms/prices'
import { dayStart } from '../../../core/time/gameDay'
import type { GiftPack } from '../../../models/rushTop/gifts'
import { PackItem, type SoldPack } from '../../../ui/shop/packItem'
import type { PackFace } from '../../../ui/shop/packOffer'
import { advertsSeen } from '../context'

const COLUMNS = 3

/** Whether it costs nothing but a look today. */
export const isNewAdvert = ({ id }: GiftPack): boolean => advertsSeen.get(id) !== dayStart()

/** What is sold out says so in place of its button. */
export class CommonActivityGiftItem extends PackItem {
  declare grp_buyout: UIElement
  declare btn_buy: PackItem['btn_buy'] & { tip: UIElement }
  protected readonly till = { getPriceText }

  protected showPack({ pack, left }: SoldPack, { way }: PackFace): void {
    const { icon, awards = [] } = pack
    ;(this.list_item.layout as TileLayout).requestedColumnCount = Math.min(COLUMNS, awards.length) || 1
    // A pack with icon 2 uses icon_recharge_libao_2_png, one without an icon the plain
    // icon_recharge_libao_png.
    this.img_cash_img.source = `icon_recharge_libao${icon ? `_${icon}` : ''}_png`
    this.btn_buy.visible = left > 0
    this.grp_buyout.visible = !left
    // A free pack keeps its dot, an advert loses it once seen today, and a pack for money has
    // none.
    this.btn_buy.tip.visible = way === 'free' || (way === 'advert' && isNewAdvert(pack))
  }
}

export interface GiftTab {
  text: string
  red: boolean
}

export class CommonActivityGiftTabItem extends TabItem {
  declare labelDisplay: Label
  declare tip: UIElement

  override onDataUpdate(tab: GiftTab | null, key: string): void {
    super.onDataUpdate(tab, key)
    if (!tab) return
    this.labelDisplay.text = tab.text
    this.tip.visible = tab.red
  }
}
