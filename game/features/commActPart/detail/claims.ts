import { capitalize } from '../../../core/view/wording'
import { DECIDED } from '../../../shared/events/guildBattle'
import type { ActivityRecord } from '../../../shared/userRecord'
import type { RankKind } from '../../../ui/rankBar/activityRankRow'

/** How far an event is: announced, fought for, being settled, giving its awards, or gone. */
type Phase = 'coming' | 'running' | 'settling' | 'awards' | 'gone'

export function phaseOf(
  { start, end, awardStart, awardEnd = end, status }: ActivityRecord,
  now: number,
): Phase {
  if (now >= awardEnd) return 'gone'
  if (now < start) return 'coming'
  if (status === DECIDED || (awardStart !== undefined && now >= Number(awardStart))) return 'awards'
  return now < end ? 'running' : 'settling'
}

/** Under which name the server says that the reward of a tab waits. */
export function badgeOf(activity: string, tab: RankKind): string {
  if (activity === 'tomb') return tab === 'guild' ? activity : `ps${capitalize(activity)}`
  return tab === 'sv' ? `sv${capitalize(activity)}` : activity
}

/** Whether the player has the reward of that tab. */
export function isTaken(round: ActivityRecord, tab: RankKind): boolean {
  const field = round.id === 'tomb' && tab === 'locale' ? 'psAward' : tab === 'sv' ? 'svAward' : 'award'
  return round[field] === 1
}

export interface Standing {
  phase: Phase
  isTaken: boolean
  /** The server has a reward for him. */
  waits: boolean
  /** 0 is none. */
  rank: number
  /** The last place that brings anything. */
  lastRank: number
}

/** Why there is nothing to claim; nothing where there is. The first reason counts. */
export function claimRefusal({ phase, isTaken, waits, rank, lastRank }: Standing): string | undefined {
  if (isTaken) return 'commActPart@tip1'
  if (phase === 'gone') return 'main@activityTip3'
  if (phase !== 'awards') return 'main@activityTip1'
  if (rank > lastRank) return 'commActPart@tip2'
  return waits ? undefined : 'commActPart@tip3'
}
