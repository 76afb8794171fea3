/** Items overlap a little. */
const itemHeight = 400
export const gap = -50
const step = itemHeight + gap
const half = itemHeight / 2

/** The window on the list: how high it is, and how far it can be moved. */
export interface Extent {
  height: number
  margin: number
  most: number
}

export function extentOf(height: number, items: number): Extent {
  const margin = Math.max(0, (height - 3 * itemHeight - 2 * gap) / 2)
  const content = 2 * margin + items * itemHeight + (items - 1) * gap
  return { height, margin, most: Math.max(0, content - height) }
}

/** Where an item stands in the middle. */
export function positionOf(index: number, { height, margin, most }: Extent): number {
  return Math.min(most, Math.max(0, margin + step * index + half - height / 2))
}

/** A throw ends at an open item: the next one on its way, or where it would have ended anyway. */
export function stopOf(target: number, from: number, isOpen: readonly boolean[], extent: Extent): number {
  const stops = isOpen.flatMap((open, index) => (open ? positionOf(index, extent) : []))
  const isDown = target >= from || target > extent.most
  const stop = isDown ? stops.find((each) => each >= target) : stops.findLast((each) => each <= target)
  return stop ?? target
}

/** Items shrink towards both ends of the window. */
export function scaleOf(index: number, position: number, height: number): number {
  const y = step * index + half
  const [top, centre, bottom] = [position + half, position + height / 2, position + height - half]
  if (y < top) return 0.75
  if (y > bottom) return 0.85
  return y < centre
    ? 0.75 + (0.25 * (y - top)) / (centre - top)
    : 1 - (0.15 * (y - centre)) / (bottom - centre)
}
