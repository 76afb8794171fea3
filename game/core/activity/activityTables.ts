import { getConfig } from '../../../framework/data/tables'
import { FunKey } from '../const/funKey'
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

/** Cross-server activities: the function that opens each, and the table of the chests that open with stamina spent there. */
const crossActivities = new Map<string, { key?: FunKey; chests?: string }>([
  ['palace', { key: FunKey.visitCapital, chests: 'visit_capital_buy_json' }],
  ['crossPalace', { key: FunKey.visitCapital, chests: 'visit_cross_capital_buy_json' }],
  ['crossArena', { key: FunKey.crossArena, chests: 'cross_pvp_buy_json' }],
  ['practice', { chests: 'cross_experience_buy_json' }],
  ['yumenPass', { key: FunKey.crossToken, chests: 'yumen_pass_cross_buy_json' }],
  ['tomb', { key: FunKey.tomb }],
  ['crossTomb', { key: FunKey.tomb }],
])

export function getActFunKey(kind: string): FunKey | undefined {
  return crossActivities.get(kind)?.key
}

export function getActBuyTable(kind: string): string | null {
  return crossActivities.get(kind)?.chests ?? null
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
