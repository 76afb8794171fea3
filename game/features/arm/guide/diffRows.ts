/** Places in two lists, by what stands there. */
interface RowChanges {
  /** In the new list. */
  added: number[]
  /** In the old one. */
  removed: number[]
  moved: [from: number, to: number][]
  kept: number[]
}

export function diffRows(old: readonly number[], now: readonly number[]): RowChanges {
  const changes: RowChanges = { added: [], removed: [], moved: [], kept: [] }
  const places = new Map(old.map((id, at) => [id, at]))
  for (const [to, id] of now.entries()) {
    const from = places.get(id)
    if (from === undefined) changes.added.push(to)
    else if (from === to) changes.kept.push(to)
    else changes.moved.push([from, to])
    places.delete(id)
  }
  changes.removed.push(...places.values())
  return changes
}
