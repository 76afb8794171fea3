import { singleton } from '../../../framework/runtime/singleton'
import type { AwardRow } from '../../shared/tables'
import { JinLanModel } from '../guild/jinLanModel'
import type { AchievementEntry, RushRecord } from './records'

/** What an achievement asks for. */
export enum RushTopTaskType {
  limitTask = 1,
  limitRecharge = 2,
  limitadvertising = 3,
  dailyTask = 4,
  multiLimitTask = 5,
  limitBuy = 6,
}

type Kind = keyof typeof RushTopTaskType

export interface AchievementRow {
  id: number
  value: number
  /** What the player alone has to reach. */
  nums?: number
  /** Counter of a task that has several. */
  type?: string | number
  maxTimes?: number
  awards?: AwardRow[]
  /** What a list shows: title, words and the number of its picture. */
  tip?: string
  desc?: string
  costId?: number
  /** The item on sale, and its price in diamonds. */
  itemId?: number
  cost?: number
}

export type TaggedRow = AchievementRow & { taskType: RushTopTaskType }

/** Rows of one kind as a list, of several by their kinds. */
export type AchievementConfig = AchievementRow[] | Partial<Record<Kind, AchievementRow[]>>

type EntryField = 'l' | 'rl' | 'adl' | 'dl' | 'tl' | 'bl'

const entryFields: Record<number, EntryField | undefined> = {
  [RushTopTaskType.limitRecharge]: 'rl',
  [RushTopTaskType.limitadvertising]: 'adl',
  [RushTopTaskType.dailyTask]: 'dl',
  [RushTopTaskType.multiLimitTask]: 'tl',
  [RushTopTaskType.limitBuy]: 'bl',
}

/** Says of each row what it asks for. */
export function tagAchievements(config: AchievementConfig | null | undefined): TaggedRow[] {
  if (!config) return []
  const lists = Array.isArray(config) ? { limitTask: config } : config
  return Object.entries(lists).flatMap(([kind, rows]) =>
    rows.map((row) => ({ ...row, taskType: RushTopTaskType[kind as Kind] })),
  )
}

export function findEntry(
  record: RushRecord | undefined,
  kind: RushTopTaskType,
  id: number,
): AchievementEntry | undefined {
  return record?.[entryFields[kind] ?? 'l']?.find((entry) => entry.id === id)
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
  return counts[taskType] ?? 0
}
