/*
 * Once a second it adds to the player's record what has grown since the last look, so that amounts
 * rise without asking the server. Stamina and the two kinds of points are altered in place, arena
 * fights through cache updates. For all of them `periodsSince` counts the periods, and the due
 * time moves on by as many. Ticking starts with the first use of `RegenTicker.i` and lasts until
 * `dispose`.
 */
import { cache } from '../../framework/data/cache'
import type { Disposable } from '../../framework/runtime/disposable'
import { singleton } from '../../framework/runtime/singleton'
import { setInterval } from '../../framework/runtime/timers'
import { ActivityManager } from '../core/activity/activityManager'
import { getBlock } from '../core/net/getBlock'
import { UserInfoService } from '../core/player/userInfoService'
import { serverNow } from '../core/time/serverClock'
import { paramNumber } from '../core/util/param'
import { PropId } from '../shared/propIds'
import { growsBackTo, isFull } from './regrowth'

/** Free fights in an arena. */
interface Attempts {
  num: number
  /**
   * When the next fight is due, on the clock of `serverNow`.
   */
  nextTime: number
}

/** How many periods have ended since the next grant was due; none where nothing grows. */
function periodsSince(next: number, period: number): number {
  const now = serverNow()
  // The due moment itself counts as one. Due at 100 with a period of 60, at 230 it is floor(130 /
  // 60) + 1 = 3. Testing the period first keeps a zero out of the division.
  return period > 0 && now >= next ? Math.floor((now - next) / period) + 1 : 0
}

/** Lets stamina, points and free fights grow between two answers of the server, which later put them right. */
export class RegenTicker {
  private static running: RegenTicker | null = null

  static get i(): RegenTicker {
    RegenTicker.running ??= new RegenTicker()
    return RegenTicker.running
  }

  static dispose(): void {
    RegenTicker.running?.tick.dispose()
    // Forgotten as well as stopped, so that the next use of `i` builds one that ticks and reads
    // the limit anew.
    RegenTicker.running = null
  }

  readonly isFull = isFull
  private readonly tick: Disposable = setInterval(this.onTick, this, 1000)
  private freeFights: number | undefined

  /** Written in place: who shows an amount follows its field in the record. */
  onTick(): void {
    const { info } = singleton(UserInfoService)
    if (!info) return
    const { phyInfo: stamina, tourPoint, invitePoint } = info
    if (stamina && stamina.phy < growsBackTo(PropId.tili)!) {
      const grown = periodsSince(stamina.nextTime, stamina.phyCd)
      if (grown) {
        // Moved by whole periods and not set to now, so the part of a period already waited is
        // kept: from 100 by 3 × 60 to 280, fifty seconds after 230. Without this step the same
        // periods would be granted again at the next tick.
        stamina.nextTime += grown * stamina.phyCd
        stamina.phy += grown
      }
    }
    // The item beside each amount serves to look up the limit to which it grows back.
    for (const [item, points] of [
      [PropId.tourPoint, tourPoint],
      [PropId.invitePoint, invitePoint],
    ] as const) {
      if (!points || points.point >= growsBackTo(item)!) continue
      const grown = periodsSince(points.nextTime, points.cd)
      if (!grown) continue
      points.nextTime += grown * points.cd
      points.point += grown
    }
    this.growFights()
  }

  private growFights(): void {
    const arena = this.getArenaUpdate(getBlock('NewArena.getInfo'))
    // Written only if something has grown, so the cache is not updated every second for nothing.
    if (arena) cache.update({ 'NewArena.getInfo': settingBoth(arena) })
    const cross = this.getArenaUpdate(ActivityManager.getActivity('crossArena') as Attempts | undefined)
    if (cross) cache.update({ 'Activity.getList': { l: { '@f_id_@crossArena': settingBoth(cross) } } })
  }

  /** Fights never grow beyond their limit. */
  getArenaUpdate(held: Attempts | undefined): Attempts | undefined {
    const most = this.getFreeArenaNum()
    // Put as a negation so that a missing `num`, which compares as false, ends here too.
    if (!held || !(held.num < most)) return undefined
    const period = paramNumber('pvpFreeTime')
    // With a limit of 5, 4 fights held and 3 periods gone, one fight is added.
    const grown = Math.min(periodsSince(held.nextTime, period), most - held.num)
    return grown ? { num: held.num + grown, nextTime: held.nextTime + grown * period } : undefined
  }

  getFreeArenaNum(): number {
    // Read once and kept for as long as this ticker lives; a limit of 0 is kept too.
    this.freeFights ??= paramNumber('pvpFreeNum')
    return this.freeFights
  }
}

/**
 * The new totals are set, not added, so `num` must already include what was held.
 */
const settingBoth = ({ num, nextTime }: Attempts) => ({ '@s.num': num, '@s.nextTime': nextTime })
