/*
 * Gives stamina for diamonds or for a watched advert. Both routes first refuse a player who is
 * full, then check the day's limit, and only then count the use and give the stamina.
 */
import { countStep, counts, FULL_STAMINA } from '../../game/shared/counts'
import { param } from '../../game/shared/growth/rows/param'
import { levelGrowth } from '../../game/shared/levels'
import { PropId } from '../../game/shared/propIds'
import { Refusal, Status } from '../refusal'
import { give, take } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import type { Routes } from './route'
import { benefits } from './shop'

playerHas(() => ({ i: { phyAd: 0 } }), { day: () => ({ i: { phyAd: 0 } }) })

export const staminaRoutes = {
  'u.w'({ player, params }) {
    const { phyInfo } = player.i
    checkRoom(player)
    // The number tells a second tap from a second purchase.
    if (params.int('num') !== phyInfo.payPhy + 1) throw new Refusal(Status.failed, '数据已变更')
    if (phyInfo.payPhy >= benefits(player).powerTimes) throw new Refusal(Status.failed, '今日已无购买次数')
    // The price step is read before `payPhy` goes up, so the first purchase uses step 0.
    const { cost, value = 0 } = countStep(counts[PropId.tili], phyInfo.payPhy)!
    take(player, PropId.gc, cost)
    phyInfo.payPhy++
    give(player, [{ propId: PropId.tili, num: value }])
    return undefined
  },
  /** An advert was watched. */
  'u.aa'({ player }) {
    checkRoom(player)
    const { phyAd = 0 } = player.i
    if (phyAd >= Number(param.ad!.value)) throw new Refusal(Status.failed, '今日已无观看次数')
    player.i.phyAd = phyAd + 1
    give(player, [{ propId: PropId.tili, num: Number(param.adphy!.value) }])
    return undefined
  },
} satisfies Routes

function checkRoom({ i }: Player): void {
  const { phy } = i.phyInfo
  // Both bounds must be reached, so the higher of the two decides.
  if (phy >= FULL_STAMINA && phy >= levelGrowth(i.lv).power)
    throw new Refusal(Status.failed, '体力已达到上限')
}
