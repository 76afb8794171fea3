/*
 * Builds a shop interior from back to front: wall, shelves with goods, a dark veil, then lanterns,
 * glow and counter. What follows the veil stays bright, which sets the goods back in the room. The
 * counter can also be drawn alone, at the pen's origin.
 */
import { EVEN, ink, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { lantern } from '../land/lantern'
import type { PictureRecipe } from '../recipes'
import { paintThing } from './paint'

const GOODS = ['gourd', 'pills', 'scroll', 'manual', 'gem', 'herb', 'token', 'fan', 'chest']

/** The inside of a shop: goods on shelves, lanterns, the counter that the keeper stands behind. */
export function shop(pen: Pen, width: number, height: number, { of }: PictureRecipe): void {
  const top = height - 60
  pen.fillStyle = ramp(pen, 0, 0, 0, height, '#3a2218', '#7a4c32', '#4a2c1e')
  pen.fillRect(0, 0, width, height)
  const goods = of?.split(' ') ?? GOODS
  // Rows are added while the shelf board starts above the counter: a height of 400 puts top at 340
  // and gives boards at 62, 150, 238 and 326.
  for (let row = 0; row * 88 + 62 < top; row++) {
    const y = 62 + row * 88
    for (let column = 0; column * 84 < width; column++) {
      const x = 20 + column * 84
      pen.fillStyle = 'rgba(24,12,8,.5)'
      pen.fillRect(x, y - 70, 74, 70)
      // One compartment in nine along a row stays empty, the fifth in the first row. Unequal steps
      // of 2 and 3 vary the goods between neighbours, and the remainder keeps the index inside the
      // list.
      if ((column + row) % 9 !== 4)
        paintThing(pen, goods[(column * 2 + row * 3) % goods.length], x + 37, y - 32, 58)
    }
    pen.fillStyle = ramp(pen, 0, y, 0, y + 12, '#c98f5a', '#6a3a22')
    pen.fillRect(0, y, width, 12)
  }
  pen.fillStyle = 'rgba(40,20,12,.46)'
  pen.fillRect(0, 0, width, height)
  for (const x of [width / 2 - 305, width / 2 + 305]) lantern(pen, x, 150, 31, true)
  soft(pen, width / 2 - 165, 290, 200, '#ffcf8a', 0.7)
  // This shift stays on the pen after the function returns. The height passed next is 64, which
  // reaches exactly to the bottom edge.
  pen.translate(0, top - 4)
  counter(pen, width, height - top + 4)
}

/** By itself it lies before the keeper. */
export function counter(pen: Pen, width: number, height: number): void {
  pen.fillStyle = ramp(pen, 0, -2, 0, height, '#d99a62', '#8a5230', '#5a2f1a')
  pen.fillRect(0, 4, width, height - 4)
  ink(pen, [0, 6, width / 2, 3, width, 6], 5, '#f0c48a', EVEN)
}
