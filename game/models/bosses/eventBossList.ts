import { ActivityManager } from '../../core/activity/activityManager'
import { getUserField } from '../../core/player/userField'
import { isGmMode } from '../../core/session/accountFlags'
import { isOver } from '../../core/time/gameDay'
import type { ActivityRecord } from '../../shared/userRecord'
import { TrialBossList } from './trialBossList'

/** Bosses whom players of several servers find while an event runs; it has the name of their reminders. */
export abstract class EventBossList extends TrialBossList<'cr.a'> {
  protected get activity(): (ActivityRecord & { mapType?: number; servers?: number[] }) | undefined {
    return ActivityManager.getActivity(this.kind.reminders)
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
