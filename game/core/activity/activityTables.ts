import { getConfig } from '../../../framework/data/tables'
import { findActivity } from './activityList'
import { activityPorts } from './activityPorts'

interface RoundRow {
  round: number
  detail: any[]
  [field: string]: unknown
}

export interface ActivityRow {
  list: RoundRow[]
  [field: string]: unknown
}

/** One activity's row, or all of them. */
export function getActivityConf(): Record<string, ActivityRow>
export function getActivityConf(id: string): ActivityRow | null
export function getActivityConf(id?: string): unknown {
  return getConfig('activity_json', id)
}

/** What the current round of an activity consists of. */
export function getActivityRoundDetail(id: string): any[] {
  const record = findActivity(id)
  return record ? detailOf(getActivityConf(id), record.cId) : []
}

/** The gifts sold with it. */
export function getActivityGiftDetail(id: string): any[] {
  return detailOf(getConfig<ActivityRow | null>('activity_gift_json', id), findActivity(id)?.cId ?? 1)
}

function detailOf(row: ActivityRow | null, wanted: number): any[] {
  return row?.list.find(({ round }) => round === wanted)?.detail ?? []
}

/** The editions that table rows may name. */
export enum ConfPlatform {
  peltra = 0,
  nuvahk = 1,
}

/** Rows that name no edition are for all of them. */
export function isRowForPlatform({ platform }: { platform?: unknown }): boolean {
  return platform == null || platform === '' || Number(platform) === activityPorts.editionNumber()
}
