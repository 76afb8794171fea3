import { type ConfigTables, getConfig } from '../../../framework/data/tables'

/** The row of a level, or of a position: beyond the table that of its last one, so that there always is one. */
export function getLevelRow<N extends keyof ConfigTables & string>(
  table: `${N}_json`,
  level: number,
): ConfigTables[N] {
  const row = getConfig(table, Number(level) || 1)
  if (row) return row
  const rows = getConfig(table) ?? {}
  const ids = Object.keys(rows)
  return rows[ids.findLast((id) => Number(id) <= level) ?? ids[0]!]!
}
