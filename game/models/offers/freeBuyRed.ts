import { ActivityManager } from '../../core/activity/activityManager'
import { getGameSetValue } from '../../core/player/gameSet'
import { isOver } from '../../core/time/gameDay'
import { type FreeBuyRow, FreeBuyStatus } from '../../shared/offers/freeBuy'

/** Rows that the player has looked at, by their ids. */
function lookedAt(): object {
  try {
    return Object(JSON.parse(getGameSetValue('freeBuyDailyMap', '{}')))
  } catch {
    return {}
  }
}

export const FreeBuyRedHelper = {
  /** The price can be drawn. */
  btnRed: ({ status, rebate }: FreeBuyRow): boolean =>
    status === FreeBuyStatus.bought && (!rebate || isOver(rebate)),

  /** Also calls to what is new, for as long as it is sold. */
  tabRed(row: FreeBuyRow): boolean {
    if (FreeBuyRedHelper.btnRed(row)) return true
    const isSold = !isOver(ActivityManager.getActivity('freeBuy')?.end ?? Infinity)
    return isSold && row.status !== FreeBuyStatus.paidBack && !Object.hasOwn(lookedAt(), row.id)
  },
}
