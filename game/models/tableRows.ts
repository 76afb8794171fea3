import { getConfig } from '../../framework/data/tables'
import type { GrowthRows, GrowthTables } from '../shared/growth/growthRows'

/** Names put together anew would have to be hashed for each row. */
const files = new Map<string, string>()
function fileOf(table: string): string {
  let file = files.get(table)
  if (!file) files.set(table, (file = `${table}_json`))
  return file
}

/** The rows as players read them: translated, and patched while an activity wants it so. */
export const tableRows: GrowthRows = {
  row: (table, id) => getConfig(fileOf(table), id) ?? undefined,
  ids: (table) => Object.keys(getConfig<object | null>(`${table}_json`) ?? {}),
}

/** Says so on the console when there is none. */
export function findRow<Name extends keyof GrowthTables>(
  table: Name,
  id: number | string,
): GrowthTables[Name] | undefined {
  const row = tableRows.row(table, id)
  if (!row) console.error(`id:${id} in ${table}_json no find!`)
  return row
}
