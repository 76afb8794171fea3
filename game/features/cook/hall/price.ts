/*
 * Works out what laying or joining a table costs and in which currency it is paid. `showPrice`
 * displays the price that `priceOf` picks, while `payable` makes the same choice at the moment of
 * paying and may tell the player what he lacks. Both prefer things to diamonds and must go on
 * doing so alike, or the player would pay something other than he was shown.
 */
import type { Image } from '../../../../engine/ui/image'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../../core/items/itemIcons'
import { PropModel } from '../../../core/items/propModel'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { INK } from '../../../core/view/colours'
import { BanquetCost } from '../../../models/foodService'
import { PropId } from '../../../shared/propIds'
import type { AwardRow } from '../../../shared/tables'
import { FoodRecord } from '../records/foodRecord'

const [enough, tooFew] = [INK, 0xb8321a]

interface Price extends AwardRow {
  cost: BanquetCost
}

const inThings = (kind: number): Price => ({
  cost: BanquetCost.item,
  ...FoodRecord.establishBanquetCost(kind),
})
const inDiamonds = (kind: number): Price => ({
  cost: BanquetCost.diamonds,
  propId: PropId.gc,
  num: FoodRecord.establishBanquetGold(kind),
})

/** What a table for a kind of dish costs: things where the player has them, else diamonds. */
function priceOf(kind: number): Price {
  const things = inThings(kind)
  return PropModel.hasEnough(things.propId, things.num) ? things : inDiamonds(kind)
}

/** Nothing where the player cannot pay, which he hears. With `askForThings` he also hears that he lacks these. */
export function payable(kind: number, askForThings = false): Price | undefined {
  const { propId, num } = inThings(kind)
  // The things must cover the whole price; it is not split between things and diamonds.
  if (PropModel.hasEnough(propId, num, askForThings)) return inThings(kind)
  const price = inDiamonds(kind)
  return PropModel.hasEnoughGc(price.num, true) ? price : undefined
}

export function showPrice(
  { img_coin, lbl_coin_num }: { img_coin: Image; lbl_coin_num: Label },
  kind: number,
): void {
  // With three of the thing and a price of one this reads "3/1". If the things fall short it turns
  // to diamonds, such as "500/60", so the warning colour is met there.
  const { propId, num } = priceOf(kind)
  const owned = PropModel.getNum(propId)
  img_coin.source = getItemIcon(propId)
  lbl_coin_num.text = `${formatBigNumber(owned)}/${num}`
  lbl_coin_num.textColor = owned >= num ? enough : tooFew
}
