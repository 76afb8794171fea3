import { getConfig } from '../../../framework/data/tables'
import type { TrialRow } from '../../shared/tables'

/** The weakest of the bosses that are fought every day, or of one kind of them. */
export function getLowestDailyBoss(type = 0): TrialRow | undefined {
  const rows = Object.values(getConfig('mission_daily_json') ?? {})
  return rows.filter((row) => !type || row.type === type).toSorted((a, b) => a.lv - b.lv)[0]
}
