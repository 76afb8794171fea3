/*
 * Draws one pack of a timed offer and sells it. The offer brings only an id and numbers; the
 * contents, the texts and the limit come from the gift row found by that id. The number left
 * decides whether the button shows a price or that the pack is sold out, and it is tested once
 * more at the tap.
 */
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { getOption } from '../../../framework/runtime/options'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { buy } from '../../boot/platforms/buy'
import { getPriceText } from '../../boot/platforms/prices'
import { singly } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { setShownInLayout } from '../../core/view/layout'
import { timedLimit } from '../../shared/packLimit'
import { PaperPropItem } from '../../ui/items/propItem'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import { giftOf, type TimedOffer } from './offers'

/** By how many things are in it: one, up to three, more. */
const stateOf = (count: number) => (count === 1 ? 'state_3' : count < 4 ? 'state_1' : 'state_2')

/** A pack that is offered for a while. */
export class TimePushGiftItem extends Item {
  declare list_reward: List
  declare btn_num: Button
  declare lbl_num: Label
  declare lbl_zhekou_1: Image
  declare lbl_zhekou_2: Image
  declare lbl_zhekou_3: Image
  declare lbl_zhekou_4: Image
  declare lbl_limit_1: Image
  declare lbl_limit_2: Image

  override onReady(): void {
    this.list_reward.itemRenderer = PaperPropItem
    this.tap(
      this.btn_num,
      singly(() => this.onBuy()),
    )
  }

  override onDataUpdate(offer: TimedOffer | null): void {
    if (offer) this.onDetail(offer)
  }

  private onDetail({ id, num }: TimedOffer): void {
    const gift = giftOf(id)
    // Without a gift row the item stays as it was.
    if (!gift) return
    // An empty list of awards gets state_1 too, as 0 is below 4.
    this.currentState = stateOf(gift.awards.length)
    setListData(this.list_reward, gift.awards)
    this.lbl_num.text = `+${getConfig('recharge_json', id)?.vipExp ?? 0}`
    const { lbl_zhekou_1: a, lbl_zhekou_2: b, lbl_zhekou_3: c, lbl_zhekou_4: d } = this
    // A CostPer of 75 would put tip_timegift_7_png and tip_timegift_5_png in the first two places
    // and take the other two out of the layout.
    spell(gift.CostPer, 'tip_timegift', [a, b, c, d])
    const limit = timedLimit(gift, getUserField('vipExp'))
    // There are two places: a limit of 5 uses the first alone, 12 uses both, and a third digit
    // would not show.
    spell(String(limit), 'tip_timegift_limitNum', [this.lbl_limit_1, this.lbl_limit_2])
    // Testers of the maker's own edition tell packs apart by it.
    const mark = getOption('pf') === 'zorbit' ? ` ID:${id}` : ''
    this.btn_num.label = (num > 0 ? getPriceText(id) : tr('main@soldout')) + mark
    setEnabled(this.btn_num, num > 0)
  }

  private async onBuy(): Promise<void> {
    // Read at the tap, so a pack that has been redrawn with 0 left brings the tip and no purchase.
    const { id, num } = this.data as TimedOffer
    if (num > 0) await buy(id)
    else tooltipTR('main@noBuyTimes')
  }
}

/** Shows a text by pictures, one for each character. */
function spell(text: string, stem: string, places: Image[]): void {
  // Goes through the places and not the characters, so each place is either filled or hidden and
  // nothing of a longer, earlier text remains. Characters beyond the last place are dropped.
  for (const [at, place] of places.entries()) {
    const character = text[at]
    setShownInLayout(place, character !== undefined)
    if (character !== undefined) place.source = `${stem}_${character}_png`
  }
}
