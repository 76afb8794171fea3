import { getConfig } from '../../framework/data/tables'
import type { GrowthRows } from '../shared/growth/growthRows'

/** The rows as players read them: translated, and patched while an activity wants it so. */
export const tableRows: GrowthRows = {
  row: (table, id) => getConfig(`${table}_json`, id) ?? undefined,
  ids: (table) => Object.keys(getConfig<object | null>(`${table}_json`) ?? {}),
}
