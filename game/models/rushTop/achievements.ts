/*
 * Decides from a competition's record whether an achievement can be claimed or is already used up.
 * The kind of task picks both the list that holds the entry and the counter that measures
 * progress. isClaimable looks the entry up first, then checks progress through isReached; nothing
 * is stored here.
 */
import { singleton } from '../../../framework/runtime/singleton'
import { type AchievementRow, entryFields, RushTopTaskType, type TaggedRow } from '../../shared/goals'
import { JinLanModel } from '../guild/jinLanModel'
import type { AchievementEntry, RushRecord } from './records'

export function findEntry(
  record: RushRecord | undefined,
  kind: RushTopTaskType,
  id: number,
): AchievementEntry | undefined {
  return record?.[entryFields[kind]]?.find((entry) => entry.id === id)
}

/** Claimed, or bought as often as it can be. */
export function isReceived(
  record: RushRecord | undefined,
  offers: readonly AchievementRow[],
  kind: RushTopTaskType,
  id: number,
): boolean {
  const entry = findEntry(record, kind, id)
  if (!entry?.buyNum) return (entry?.award ?? 0) > 0
  const offer = offers.find((row) => row.id === id)
  // With maxTimes 2, one purchase leaves the offer open and the second closes it. Without maxTimes
  // a single purchase is enough.
  return offer !== undefined && (offer.maxTimes ?? 0) <= entry.buyNum
}

export function isClaimable(record: RushRecord, row: TaggedRow): boolean {
  const { taskType: kind, id } = row
  if (kind === RushTopTaskType.limitBuy) return false
  const entry = findEntry(record, kind, id)
  if (!entry || entry.award > 0 || !isReached(record, row, entry)) return false
  return kind !== RushTopTaskType.limitadvertising || singleton(JinLanModel).isManager()
}

function isReached(record: RushRecord, row: TaggedRow, { person }: AchievementEntry): boolean {
  const isPersonal = [RushTopTaskType.limitRecharge, RushTopTaskType.limitadvertising].includes(row.taskType)
  // The player's own count decides once there is one, or once the row sets nums: person 2 of nums
  // 3 is not enough. A row without nums is then never reached, as it is measured against Infinity.
  if (isPersonal && ((person ?? -1) >= 0 || row.nums)) return (person ?? 0) >= (row.nums ?? Infinity)
  return progressOf(record, row) >= row.value
}

function progressOf(record: RushRecord, { taskType, type }: TaggedRow): number {
  const counts: Partial<Record<RushTopTaskType, number>> = {
    [RushTopTaskType.limitRecharge]: record.rechargeNum,
    [RushTopTaskType.limitadvertising]: record.adNum,
    [RushTopTaskType.dailyTask]: record.dailyNum,
    [RushTopTaskType.multiLimitTask]: record.multiAchieveNum?.[type ?? ''],
    [RushTopTaskType.limitTask]: record.achieveNum,
  }
  // Kinds without a counter stand at 0.
  return counts[taskType] ?? 0
}
