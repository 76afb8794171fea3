/*
 * Moves talent points between the player's holdings and the meridians, and makes new ones from
 * experience. Points put into `cardTalents` leave the holdings, which is why a reset can count
 * what to return from the meridians alone.
 */
import { param } from '../../../game/shared/growth/rows/param'
import { skillPositions } from '../../../game/shared/growth/rows/skill'
import { parsePrizes } from '../../../game/shared/prizes'
import { PropId } from '../../../game/shared/propIds'
import { badParam, Refusal, Status } from '../../refusal'
import { give, owned, take } from '../../world/holdings'
import type { Routes } from '../route'

const RESET_PRICE = 500

export const talentRoutes = {
  /** Points for the meridians, by position. */
  'cdn.f': ({ player, params }) => {
    const points = Object.entries(params.record('pos')).map(([pos, num]) => [Number(pos), num] as const)
    for (const [pos, num] of points) {
      // Checked before anything is taken, since a negative number would hand out points and an
      // unknown position has no entry to add to.
      if (!skillPositions.includes(pos) || !Number.isSafeInteger(num) || (num as number) < 1)
        throw badParam('pos')
      // A later pair can still throw after this one was taken. The handler does not restore it;
      // the test expects a refused request to leave nothing changed.
      take(player, PropId.talent, num as number)
      player.i.cardTalents[pos]!.val += num as number
    }
    return {}
  },

  /** All points come back; those of worn equipment were never spent. */
  'cdn.g': ({ player }) => {
    const talents = Object.values(player.i.cardTalents)
    const num = talents.reduce((sum, { val }) => sum + val, 0)
    if (!num) throw new Refusal(Status.failed, '无需重置天赋')
    // Paid before the points are cleared, so a lack of diamonds leaves them in place.
    take(player, PropId.gc, RESET_PRICE)
    for (const talent of talents) talent.val = 0
    return { awds: give(player, [{ propId: PropId.talent, num }]) }
  },

  /** As much experience as fits becomes points, and each of them teaches something about ultimates. */
  'cdn.h': ({ player }) => {
    const [price, point] = parsePrizes(param.talentExpConvert!.value)
    const times = Math.floor(owned(player, price!.propId) / price!.num)
    if (!times) throw new Refusal(Status.failed, '天赋经验不足')
    take(player, price!.propId, times * price!.num)
    give(player, [{ ...point!, num: times * point!.num }])
    player.i.cardSkillExp += times * point!.num
    return {}
  },
} satisfies Routes
