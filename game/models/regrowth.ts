/*
 * Tells whether an amount that refills by itself has reached its cap, reading the cap from the
 * player's configuration, position row or invite limit and the amount from `PropModel`.
 */
import { singleton } from '../../framework/runtime/singleton'
import { PropModel } from '../core/items/propModel'
import { getPositionRow } from '../core/player/sectPosition'
import { UserInfoService } from '../core/player/userInfoService'
import { PropId } from '../shared/propIds'
import { getInvitePointMax } from './partner/partnerModel'

/** Up to where an amount grows back by itself; nothing for amounts that do not. */
export function growsBackTo(itemId: number): number | undefined {
  if (itemId === PropId.tili) return singleton(UserInfoService).conf.power
  if (itemId === PropId.tourPoint) return getPositionRow().travelMax
  return itemId === PropId.invitePoint ? getInvitePointMax() : undefined
}

export function isFull(itemId: number): boolean {
  const most = growsBackTo(itemId)
  // Without a cap nothing is ever full; holding more than the cap still counts.
  return most !== undefined && PropModel.getNum(itemId) >= most
}
