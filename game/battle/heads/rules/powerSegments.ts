/** A charge of power as the bar shows it. */
interface PowerSegment {
  /** 0 to 1. */
  fill: number
  isFull: boolean
}

/** Gathered power over the charges that a fighter can hold; `one` is what a release costs. */
export function powerSegments(power: number, one: number, charges: number): PowerSegment[] {
  return Array.from({ length: charges }, (_, at) => {
    const fill = one > 0 ? Math.max(0, Math.min(1, power / one - at)) : 0
    return { fill, isFull: fill === 1 }
  })
}
