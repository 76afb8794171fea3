/*
 * Paints a market stall standing on `y` with its middle at `x`. The order is back to front: posts,
 * dark back, table, goods, and last the cloth, which hangs over the tops of the posts.
 */
import { EVEN, ink, patch, polygon, ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { paintThing } from '../things/paint'

/** Goods on a table under striped cloth; `half` is half as wide as the table. */
export function stall(
  pen: Pen,
  x: number,
  y: number,
  half: number,
  colour: string,
  goods: [thing: string, of?: string][],
): void {
  for (const side of [-1, 1]) ink(pen, [x + side * half, y, x + side * half, y - 128], 7, '#5a3a22', EVEN)
  polygon(
    pen,
    [x - half, y - 110, x + half, y - 110, x + half, y - 40, x - half, y - 40],
    'rgba(60,34,20,.75)',
  )
  polygon(
    pen,
    [x - half - 8, y - 48, x + half + 8, y - 48, x + half, y, x - half, y],
    ramp(pen, 0, y - 48, 0, y, '#c99b66', '#7a5030'),
    2.4,
  )
  // Each thing sits in the middle of its equal share: three on a `half` of 90 stand at -60, 0 and
  // 60.
  for (const [i, [thing, of]] of goods.entries())
    paintThing(pen, thing, x - half + ((i + 0.5) * half * 2) / goods.length, y - 64, 42, of ? { of } : {})
  const strips = 6
  for (let i = 0; i < strips; i++) {
    // `t` counts strips from the left, halves included for the tip. The cloth flares from 4 beyond
    // the table at the top to 20 at the hem.
    const at = (t: number, wide: number) => x - half - wide + (t / strips) * (half + wide) * 2
    patch(
      pen,
      [
        at(i, 20),
        y - 104,
        at(i, 4),
        y - 150,
        at(i + 1, 4),
        y - 150,
        at(i + 1, 20),
        y - 104,
        at(i + 0.5, 20),
        y - 92,
      ],
      i % 2 ? '#f4e8cc' : colour,
      2,
    )
  }
}
