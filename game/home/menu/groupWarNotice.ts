/*
 * Shows above a button a label that counts down to the start of the sect's war, and then to its
 * end. Each check drops the former countdown, decides anew from sect, module and schedule, and
 * starts one countdown at most, whose completion calls check again.
 */
import type { Group } from '../../../engine/ui/group'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getUserField } from '../../core/player/userField'
import { Countdown } from '../../core/time/countdown'
import { serverNow } from '../../core/time/serverClock'
import { BROWN, DEEP_GREEN } from '../../core/view/colours'
import { disposeNull } from '../../core/view/delays'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import {
  getGroupWarChallengeTime,
  getGroupWarInfo,
  getGroupWarMissionStatus,
  getGroupWarNoticeTime,
} from '../../world/events/eventSchedule'

const atWar = 1
const [coming, running] = [BROWN, DEEP_GREEN]

/** Over the sect's button: how long until the war that the sect is drawn into, or until its end. */
export class GroupWarNotice implements Disposable {
  private countdown: Countdown | null = null

  constructor(
    private readonly view: Group,
    private readonly label: Label,
  ) {}

  check(isBarShown: boolean): void {
    // The former countdown goes first, also for a hidden bar, so that two never write to the same
    // label.
    this.dispose()
    if (!isBarShown) return
    const sect = getUserField('group')
    const war = getGroupWarInfo()
    const isHome = ['group', 'groupMap'].includes(ModuleBehavior.getCurModule())
    this.view.visible = !!war && sect > 0 && !isHome && getGroupWarMissionStatus(sect) === atWar
    if (!war || !this.view.visible) return
    const now = serverNow()
    const start = getGroupWarChallengeTime()
    // At the very moment of the start, now < start fails, so the count turns to war.et.
    if (getGroupWarNoticeTime() < now && now < start) this.count(start, 'main@eventing5', coming)
    else if (now < war.et) this.count(war.et, 'main@eventing6', running)
  }

  dispose(): void {
    this.countdown = disposeNull(this.countdown)
  }

  private count(endTime: number, trKey: string, colour: number): void {
    this.label.textColor = colour
    // check(false) has disposed of the countdown under a hidden bar, so true can be passed here.
    const complete = () => this.check(true)
    this.countdown = new Countdown({ component: this.label, endTime, trKey, format: 'hh:mm:ss', complete })
  }
}
