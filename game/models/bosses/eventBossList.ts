import { ActivityManager } from '../../core/activity/activityManager'
import type { RoundOf } from '../../core/net/replies'
import { getUserField } from '../../core/player/userField'
import { isGmMode } from '../../core/session/accountFlags'
import { isOver } from '../../core/time/gameDay'
import { TrialBossList } from './trialBossList'

/** Bosses whom players of several servers find while an event runs; it has the name of their reminders. */
export abstract class EventBossList extends TrialBossList<'cr.a'> {
  protected get activity(): RoundOf<'practice' | 'yumenPass'> | undefined {
    return ActivityManager.getActivity(this.kind.reminders as 'practice' | 'yumenPass')
  }

  serverList(): number[] {
    return this.activity?.servers ?? [getUserField('sId')]
  }

  isFightNotBegin(): boolean {
    return !this.activity || !isOver(this.activity.start)
  }

  isFightOver(): boolean {
    return !this.activity || isOver(this.activity.end)
  }

  isActOver(): boolean {
    return !this.activity || isOver(this.activity.awardEnd ?? this.activity.end)
  }

  /** Who tries the game out may look at rounds that are not open yet. */
  protected roundToTest(): { checkId?: number } {
    const checkId = isGmMode() ? this.activity?.idx : undefined
    return checkId ? { checkId } : {}
  }
}
