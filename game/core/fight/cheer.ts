import { getConfig } from '../../../framework/data/tables'

interface CheerRow {
  /** In diamonds. */
  cost: number
  /** Percent more that attacks do from then on. */
  atkper: number
}

/** What can be bought before a boss of that kind, step by step. */
export const cheerRows = (type: number): CheerRow[] => getConfig('cheer_json', type) ?? []

/** Percent more that attacks do after so many cheers. */
export function getCheerAtkPer(type: number, count: number): number {
  const rows = cheerRows(type)
  return rows[Math.min(count, rows.length) - 1]?.atkper ?? 0
}
