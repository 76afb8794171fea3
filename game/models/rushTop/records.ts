import type { RushRankRow } from '../../shared/growth/rows/activityRank'
import type { ActivityRecord } from '../../shared/userRecord'

/** How far the player is with an achievement. */
export interface AchievementEntry {
  id: number
  /** Above 0 once it was claimed. */
  award: number
  buyNum?: number
  /** The player's own count, where a guild's counts together. */
  person?: number
}

/** A round of a competition with the player's part in it. */
export interface RushRecord extends ActivityRecord {
  awardStart: number
  awardEnd: number
  /** How many places are rewarded. */
  num: number
  svNum?: number
  award?: number
  svAward?: number
  achieveNum?: number
  rechargeNum?: number
  adNum?: number
  dailyNum?: number
  multiAchieveNum?: Record<string, number>
  buyNum?: number
  vote?: number
  /** Achievements by what they ask for. */
  l?: AchievementEntry[]
  rl?: AchievementEntry[]
  adl?: AchievementEntry[]
  dl?: AchievementEntry[]
  tl?: AchievementEntry[]
  bl?: AchievementEntry[]
  /** How often each gift was bought, and when gifts change. */
  gifts?: Record<string, number>
  giftsExpire?: number
}

export type RushRound = RushRankRow['list'][number]
export type RushReward = RushRound['detail'][number]
