/*
 * Holds a reference to one competition model and passes its counts, lists and claim checks
 * through, so that rows can ask the same object whichever competition is set. Nothing is copied:
 * each read goes to the model, which looks at the current record. While `rushTopData` is null,
 * lists are empty, claim checks say false and the plain counts are undefined rather than 0.
 */
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { type AchievementRow, RushTopTaskType } from '../../shared/goals'
import { findEntry } from './achievements'
import type { AchievementEntry } from './records'
import type { RushTopModel } from './rushTopModel'

/** The competition whose achievements are on the screen, for their rows. */
export class RushTopAchieveData {
  rushTopData: RushTopModel | null = null

  constructor() {
    // The manager drops its models when the session ends but can't reach this reference, which
    // would otherwise keep the old one alive.
    onSessionEnd(() => {
      this.rushTopData = null
    })
  }

  get buyList(): AchievementRow[] {
    return this.rushTopData?.buyList ?? []
  }

  get rushTopType(): string | undefined {
    return this.rushTopData?.id
  }

  get achieveNum(): number | undefined {
    return this.rushTopData?.achieveNum
  }

  get buyNum(): number | undefined {
    return this.rushTopData?.buyNum
  }

  get rechargeNum(): number | undefined {
    return this.rushTopData?.rechargeNum
  }

  get adNum(): number | undefined {
    return this.rushTopData?.adNum
  }

  get dailyNum(): number | undefined {
    return this.rushTopData?.dailyNum
  }

  get bl(): AchievementEntry[] {
    return this.rushTopData?.bl ?? []
  }

  getMulNumByType(type: string | number): number {
    return this.rushTopData?.getMulNumByType(type) ?? 0
  }

  isAchieveReceive(id: number, kind: RushTopTaskType): boolean {
    return this.rushTopData?.isAchieveReceive(id, kind) ?? false
  }

  /** The player's own count of what a guild recharges or watches together. */
  getPerson(kind: RushTopTaskType, id: number): AchievementEntry | undefined {
    // For other kinds the answer is undefined without a look at the record.
    const isPersonal = [RushTopTaskType.limitRecharge, RushTopTaskType.limitadvertising].includes(kind)
    return isPersonal ? findEntry(this.rushTopData?.p, kind, id) : undefined
  }
}
