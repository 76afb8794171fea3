import { mergeRewards, sortByQuality } from '../../../core/items/rewards'
import { KnightOrderModel } from '../../../models/offers/knightOrderModel'
import { type KnightOrder, unlockedAtOnce } from '../../../shared/offers/pass'
import type { AwardRow } from '../../../shared/tables'

/** All that buyers get up to a level: each thing once, the great reward first, then the best. */
export function buyersRewards(lv: number): AwardRow[] {
  const order = KnightOrderModel.Inst
  const { activity = [], big = [] } = order.getConf() ?? {}
  const conf: KnightOrder = { activity, big }
  const great = big[0]?.award.propId
  const rewards = sortByQuality(mergeRewards(unlockedAtOnce(conf, lv, order.getAwds())))
  return [
    ...rewards.filter(({ propId }) => propId === great),
    ...rewards.filter(({ propId }) => propId !== great),
  ]
}
