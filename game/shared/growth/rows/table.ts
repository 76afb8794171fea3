/** A table's rows by their ids. */
export function byId<T extends { id: number | string }>(rows: readonly T[]): Record<string, T> {
  const table = Object.fromEntries(rows.map((row) => [row.id, row]))
  const isHidden = (row: T) => table[row.id] !== row
  if (Object.keys(table).length < rows.length)
    throw new Error(`Two rows have the id ${rows.find(isHidden)?.id}`)
  return table
}

/** The numbers from 1 to `last`, or between both. */
export function count(first: number, last?: number): number[] {
  const [from, to] = last === undefined ? [1, first] : [first, last]
  return Array.from({ length: to - from + 1 }, (_, i) => from + i)
}

/** What each of the ten tiers of a mastery adds, in percent; masteries of the divine weapon begin with none. */
export function masteryBonus(tier: number): { atkPer: number; defPer: number; hpPer: number } {
  return { atkPer: 2 * tier, defPer: 2 * tier, hpPer: 2 * tier }
}
