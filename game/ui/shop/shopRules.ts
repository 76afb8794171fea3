import { getConfig } from '../../../framework/data/tables'
import { getVipValue } from '../../models/offers/vip'
import { countStep, RESTOCK } from '../../shared/counts'
import type { ShopItem } from './shopItem'
import type { ShopBlock } from './shopService'

const USUAL_PRICE = 100

/** What it costs to have the market restocked now, in diamonds. */
export function restockPrice(block: ShopBlock | undefined): number {
  if (!block) return USUAL_PRICE
  if (getVipValue('storeFree') > block.i.ref) return 0
  return countStep(getConfig('count_json', RESTOCK), block.i.refYb)?.cost ?? USUAL_PRICE
}

/** What all that is left costs, of the goods that are sold for this coin. */
export function priceOfAll(goods: readonly ShopItem[], coin: number): number {
  const own = goods.filter(({ costId }) => costId === coin)
  return own.reduce((sum, item) => sum + item.canBuyNum() * item.costNum, 0)
}

/** The bands up to the first one that the player has still to reach, and the one that he is in. */
export function levelBands(levels: readonly number[], lv: number): { bands: number[]; current: number } {
  const all = [...new Set(levels)].sort((a, b) => a - b)
  const next = all.find((band) => band > lv) ?? Number.POSITIVE_INFINITY
  return { bands: all.filter((band) => band <= next), current: all.findLast((band) => band <= lv) ?? 0 }
}
