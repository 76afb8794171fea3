/*
 * Makes one model for each row of the achievement table and keeps the list until the session ends.
 * Progress isn't stored in the models: each read looks up the record of the achievement and branch
 * in the `Achieve.getList` block, so the steps of a branch share one count and one list of claimed
 * ids. The type list then narrows the steps to one for each achievement.
 */
import { getConfig } from '../../../framework/data/tables'
import { getBlock } from '../../core/net/getBlock'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { registerGlobal } from '../../core/util/registerGlobal'
import type { AchievementRow } from '../../shared/growth/rows/achievement'
import { EndSort } from '../endSort'
import { leaders, Place, TaskModel } from './taskModel'

/** How often a kind of deed was done, and the steps whose reward was taken. */
interface BranchData {
  aId: number
  gId: number
  num: number
  awardIds: number[]
}

/**
 * Null means not built yet; the next call of `getList` fills it.
 */
let all: AchievementModel[] | null = null

onSessionEnd(() => {
  all = null
})

/** A step of an achievement. Its record counts for all steps of its branch. */
export class AchievementModel extends TaskModel<AchievementRow, { award?: number }> {
  static readonly marks = new EndSort(Place.claimed)

  static getList(): AchievementModel[] {
    if (!all) {
      const rows = getConfig('achievement_json')
      // A missing table isn't remembered as an empty list, so a later call tries again.
      if (!rows) return []
      all = Object.values(rows).map((row) => Object.assign(new AchievementModel(), { c: row }))
    }
    return all
  }

  /** The step of each achievement that the player is at. */
  static getTypeList(): AchievementModel[] {
    // Only an explicit 0 hides a step here, whereas `getTypeDetailList` wants an explicit 1: a row
    // without `isShow` is in this list but not in that one.
    return leaders(
      AchievementModel.getList().filter(({ c }) => c?.isShow !== 0),
      ({ aId }) => aId,
    )
  }

  static getTypeDetailList(aId: number): AchievementModel[] {
    return AchievementModel.getByAId(aId).filter(({ c }) => c?.isShow === 1)
  }

  static getByAId(aId: number): AchievementModel[] {
    return AchievementModel.getList().filter((model) => model.aId === aId)
  }

  static getByValue1(kind: string): AchievementModel[] {
    return AchievementModel.getList().filter(({ c }) => c?.value1 === kind)
  }

  static getById(id: number): AchievementModel | null {
    return AchievementModel.getList().find(({ cId }) => cId === id) ?? null
  }

  static getBranchCacheData(aId: number, branch: number): BranchData {
    const records = getBlock('Achieve.getList')?.l
    const record = records?.find((each) => each.aId === aId && each.bId === branch)
    // Reported only if the block is there but lacks the record. Either way the caller gets a count
    // of 0 and no claimed steps.
    if (records && !record) console.error('no progress of the achievement', aId, branch)
    const { num = 0, awardIds = [] } = record ?? {}
    return { aId, gId: branch, num, awardIds: awardIds.map(({ id }) => id) }
  }

  get aId(): number {
    return this.c?.aId ?? 0
  }

  get branchData(): BranchData {
    return AchievementModel.getBranchCacheData(this.aId, this.c?.branch ?? 0)
  }

  get isAward(): boolean {
    return this.branchData.awardIds.includes(this.cId)
  }

  override get isClaimed(): boolean {
    return this.isAward
  }

  /** The first digits of its id. */
  get day(): number {
    // Cuts digits from the end until 10 or less is left: 7012 becomes 701, 70, then 7, while 10012
    // becomes 1001, 100 and stops at 10. One digit goes in any case, so an id below 10 gives 0.
    let day = this.cId
    do day = Math.trunc(day / 10)
    while (day > 10)
    return day
  }

  get listSort(): number {
    // A claimable step is sorted by its bare id, without the offset of its place.
    return this.canGet ? this.cId : this.place + this.cId
  }

  protected get marks(): EndSort {
    return AchievementModel.marks
  }

  protected get place(): number {
    return this.isClaimed ? Place.claimed : Place.open
  }

  protected override get count(): number {
    return this.branchData.num
  }
}
registerGlobal('AchievementModel', AchievementModel)
