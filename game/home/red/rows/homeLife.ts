/*
 * Decides the badges for banquets, the kitchen, the food bag and partners. The banquet rows prefer
 * the full list once it is cached and fall back on the summary that the server sent for its
 * badges. The kitchen row goes by time as well as by events, and the partner row combines the bag
 * with the state of the partners shown.
 */
import { PropModel } from '../../../core/items/propModel'
import { getBlock } from '../../../core/net/getBlock'
import { serverBadge } from '../../../core/net/serverBadge'
import { isOver } from '../../../core/time/gameDay'
import { getCookedList, getFoodList, getSeenCooking, isFoodBagRed } from '../../../models/food'
import { PartnerModel } from '../../../models/partner/partnerModel'
import { BanquetInviteState } from '../../../shared/food'
import { FunKey } from '../../../shared/funKey'
import { partnerExpItem, partnerIds, partnerInvitation } from '../../../shared/growth/ids'
import { PropId } from '../../../shared/propIds'
import type { RedRow } from '../redRow'

/** At the player's own house: banquets, the kitchen and companions. */

const banquet = { feature: 'cook', fun: FunKey.banquet, later: true } as const

export const GoBanquetRed: RedRow = {
  ...banquet,
  hears: ['Food.getPersonalInviteList', 'RedDot.getInfo'],
  test: () => {
    const invitations = getBlock('Food.getPersonalInviteList')?.l
    // A loaded list settles the matter even when it is empty; the summary below may be older and
    // must not light the badge again.
    if (invitations) return invitations.length > 0
    const counts = Object.values(getBlock('RedDot.getInfo')?.food?.state ?? {})
    // The summary holds a number per key, so they are added up: 0 and 2 give 2 and light the
    // badge, and a missing summary gives 0.
    return counts.reduce((sum, count) => sum + count, 0) > 0
  },
}

const { REJECT, TIMEOUT } = BanquetInviteState

export const InviteBanquetRed: RedRow = {
  ...banquet,
  hears: ['Food.getCookedList', 'Food.getFoodList', 'RedDot.getInfo'],
  test: () => {
    // An invitation that was refused or ran out lights the badge by itself, before the list of
    // meals is looked at.
    if (getCookedList().some(({ status }) => status === REJECT || status === TIMEOUT)) return true
    const eaten = getBlock('Food.getFoodList')?.l
    return eaten ? eaten.some((each) => each.new) : serverBadge('eatFood.state')
  },
}

export const EatFoodRed: RedRow = {
  feature: 'cook',
  fun: FunKey.cooking,
  later: true,
  hears: ['eatfood_red_change', 'Food.getList', 'Food.getCookedList'],
  test: (red) => {
    const [pits, seen] = [getFoodList(), getSeenCooking()]
    // A dish gets ready by time alone, so a look is asked for at each finish time.
    for (const { finishTime } of pits) red.at(finishTime)
    // Lit for a dish that is finished, and also for one still cooking whose id the player has not
    // seen yet. With no dishes it is dark.
    return pits.some(({ id, finishTime }) => isOver(finishTime) || !seen.includes(id))
  },
}

export const FoodBagRed: RedRow = {
  feature: 'bag',
  fun: FunKey.banquet,
  hears: ['food_bag_change'],
  test: isFoodBagRed,
}

export const PartnerRed: RedRow = {
  feature: 'partner',
  fun: FunKey.fate,
  hears: ['Partner.getList'],
  later: true,
  counts: [PropId.invitePoint, ...partnerIds.flatMap((id) => [partnerExpItem(id), partnerInvitation(id)])],
  test: () => {
    const shown = PartnerModel.getShowList(true, false)
    // Invitation points count only if at least one partner is shown to spend them on.
    const canInvite = shown.length > 0 && PropModel.getNum(PropId.invitePoint) > 0
    return canInvite || shown.some(({ isRed }) => isRed)
  },
}
