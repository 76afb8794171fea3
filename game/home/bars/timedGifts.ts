/*
 * Keeps the button for short-lived gifts in step with the activity list. Every trigger, be it a
 * changed list, a switched function or a finished countdown, leads to check, which reads the list
 * afresh, offers a gift if the list has grown, and then counts down to the nearest end or hides
 * the button. The number of gifts in known and the end in shownEnd carry over from one check to
 * the next.
 */
import { cache } from '../../../framework/data/cache'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { UI } from '../../../framework/ui/ui'
import { findActivity } from '../../core/activity/activityList'
import { ActivityManager } from '../../core/activity/activityManager'
import { funOpen } from '../../core/gates/funOpen'
import { OpenModule } from '../../core/openers/openModule'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { Countdown } from '../../core/time/countdown'
import { serverNow } from '../../core/time/serverClock'
import type { ActivityView } from './activityView'

const giftsNow = () => findActivity('timePushGift')?.l ?? []

/** Gifts that are offered to this player for a short while: the newest opens by itself, the next to go counts down. */
export class TimedGifts implements Disposable {
  private readonly handles: Disposable[] = []
  private countdown: Disposable[] = []
  /**
   * End time of the running countdown; -1 when there is none.
   */
  private shownEnd = -1
  /** How many there were before the list changed; several changes may come before it is told of any. */
  private known: number | undefined

  constructor(private readonly bar: ActivityView) {
    const { handles } = this
    this.check()
    // Only fills in a missing count, which is the case when the functions were closed at the first
    // check. Without it the first list after that would have nothing to be compared with.
    cache.onBeforeChange('Activity.getList', () => (this.known ??= giftsNow().length), null, handles)
    ActivityManager.onActivityModify('timePushGift', null, this.check, this, handles)
    for (const name of ['timePushGift', 'rechargeOnoff'] as const)
      handles.push(funOpen.watch1(name, () => this.check()))
  }

  check(): void {
    if (!funOpen.isOpen('timePushGift') || !funOpen.isOpen('rechargeOnoff')) this.hide()
    else {
      const gifts = giftsNow()
      // Growth from 2 to 3 opens the page. On a first check with no known count nothing opens, so
      // gifts that were already there only get the button.
      if (this.known !== undefined && gifts.length > this.known) this.offer()
      this.known = gifts.length
      const now = serverNow()
      // Gifts that are used up or past their end do not count. At time 100, ends of 90, 150 and
      // 300 leave 150 and 300, and the button counts to 150.
      const ends = gifts.filter(({ num, ext }) => num > 0 && ext > now).map(({ ext }) => ext)
      if (ends.length) this.countTo(Math.min(...ends))
      else this.hide()
    }
    this.bar.refreshFirstRecharge()
  }

  /** Players in the tower see it when they come out. */
  private offer(): void {
    if (getSessionValue('timePush_load') === 1) return
    // Kept as a function, so that it can either run now or be stored in the session for later.
    const open = () => void OpenModule.openTimePushGift(true)
    if (UI.hasUIComponent('NewTowerPanel')) setSessionValue('open_timegift', open)
    else open()
  }

  private countTo(end: number): void {
    const { btn_timepush1: button } = this.bar
    // An unchanged end keeps its countdown running; only a new one replaces it.
    if (end !== this.shownEnd) {
      this.stop()
      this.shownEnd = end
      // At the end of one gift check drops it and moves on to the next end, or hides the button.
      const complete = () => this.check()
      this.countdown.push(new Countdown({ component: button.lbl_time, endTime: end, complete }))
    }
    this.bar.show(button, true)
  }

  private hide(): void {
    this.stop()
    this.bar.show(this.bar.btn_timepush1, false)
  }

  private stop(): void {
    this.countdown = dispose(this.countdown)
    // Forgetting the end lets countTo start again even if the same gift comes back.
    this.shownEnd = -1
  }

  dispose(): void {
    this.stop()
    dispose(this.handles)
  }
}
