import { ActivityManager } from '../../core/activity/activityManager'
import { getGameSetValue } from '../../core/player/gameSet'
import { isOver } from '../../core/time/gameDay'

/** A purchase whose price is paid back later. */
export interface FreeBuyRow {
  id: number
  /** 1 bought, 2 paid back. */
  status: 0 | 1 | 2
  /** From when on the price can be drawn; 0 at once. */
  rebate: number
}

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
  btnRed: ({ status, rebate }: FreeBuyRow): boolean => status === 1 && (!rebate || isOver(rebate)),

  /** Also calls to what is new, for as long as it is sold. */
  tabRed(row: FreeBuyRow): boolean {
    if (FreeBuyRedHelper.btnRed(row)) return true
    const isSold = !isOver(ActivityManager.getActivity('freeBuy')?.end ?? Infinity)
    return isSold && row.status !== 2 && !Object.hasOwn(lookedAt(), row.id)
  },
}
