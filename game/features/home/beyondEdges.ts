/** Pixels that a building's left edge may lie beyond the screen's and still count as seen. */
const allowance = 25

interface Beyond<Spot> {
  left?: Spot
  right?: Spot
}

/** The nearest of these spots beyond each edge of the screen, which shows so much of the picture from `from` on. */
export function beyondEdges<Spot extends { x: number }>(
  spots: readonly Spot[],
  from: number,
  width: number,
): Beyond<Spot> {
  const beyond: Beyond<Spot> = {}
  for (const spot of spots) {
    if (from > spot.x + allowance) {
      if (!beyond.left || spot.x > beyond.left.x) beyond.left = spot
    } else if (spot.x > from + width && !(beyond.right && beyond.right.x <= spot.x)) beyond.right = spot
  }
  return beyond
}
