interface Sorted {
  sort: number
}

/** What becomes of a place: its item stays, or another one comes; nothing stands out of sight. */
interface Place<I> {
  item: I | null
  how: 'stay' | 'appear' | 'open' | 'hidden'
}

/**
 * Lays the rows that are wanted over the items that stand there, both in the order of `sort`. Items know the key by which
 * they were placed: the row behind it may have moved on.
 */
export function mergeRows<I extends Sorted>(
  slots: readonly (I | null)[],
  rows: readonly Sorted[],
  isVisible: (at: number) => boolean,
): { places: Place<I>[]; gone: I[] } {
  const places: Place<I>[] = []
  const gone: I[] = []
  let s = 0
  for (const [at, { sort }] of rows.entries()) {
    while (slots[s] && slots[s]!.sort < sort) gone.push(slots[s++]!)
    const item = slots[s] ?? null
    const isNew = !!item && sort < item.sort
    if (!isNew) s++
    if (isVisible(at))
      places.push(isNew ? { item: null, how: 'open' } : { item, how: item ? 'stay' : 'appear' })
    else {
      if (item && !isNew) gone.push(item)
      places.push({ item: null, how: 'hidden' })
    }
  }
  for (const item of slots.slice(s)) if (item) gone.push(item)
  return { places, gone }
}
