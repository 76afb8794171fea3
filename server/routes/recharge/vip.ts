/*
 * Gives the reward of a reached patron level once, remembering the taken levels as bits of one
 * number.
 */
import { vip } from '../../../game/shared/growth/rows/vip'
import { checkClaim, Refusal, Status } from '../../refusal'
import { give } from '../../world/holdings'
import type { Routes } from '../route'

export const vipRoutes = {
  /** The reward of a level of patrons, once. */
  'u.va': ({ player, params }) => {
    const { i } = player
    const level = params.within('vip', 1, 30)
    // Level 30 is the highest that works here: `1 << 31` is negative, and the test for more than 0
    // would miss it.
    const taken = 1 << level
    if (level > i.vip) throw new Refusal(Status.failed, '贵客等级不足')
    checkClaim((i.vipAward & taken) > 0)
    i.vipAward |= taken
    return { awds: give(player, vip[level]!.awards) }
  },
} satisfies Routes
