import { MaxRectsPacker } from 'maxrects-packer/dist/maxrects-packer.mjs'

/** Lays rectangles side by side on the smallest sheet that holds them, in the order given. */
export function pack(
  sizes: { width: number; height: number }[],
  limit = 1024,
): { width: number; height: number; places: { x: number; y: number }[] } {
  const packer = new MaxRectsPacker(limit, limit, 2, { smart: true, pot: false, square: false })
  sizes.forEach(({ width, height }, i) => {
    packer.add(width, height, i)
  })
  if (packer.bins.length > 1) throw new Error(`These pictures don't fit on one sheet of ${limit} × ${limit}`)
  const [bin] = packer.bins
  const places: { x: number; y: number }[] = []
  for (const { x, y, data } of bin!.rects) places[data as number] = { x, y }
  return { width: bin!.width, height: bin!.height, places }
}
