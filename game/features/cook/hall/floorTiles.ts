/** The lake and the players lie above, then boards follow as far as there are tables. */
export const HEAD_END = 1479
export const TILE = 535

/** The pieces of floor between two heights. */
export function tilesIn(top: number, height: number): number[] {
  const from = Math.max(0, Math.floor((top - HEAD_END) / TILE))
  const to = Math.ceil((top + height - HEAD_END) / TILE)
  return Array.from({ length: Math.max(0, to - from) }, (_, i) => from + i)
}
