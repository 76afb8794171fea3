import type { Pen } from '../canvas'
import type { PictureRecipe } from '../recipes'
import { BLUE, GREEN, mountain } from './mountains'
import { bough } from './trees'

/** What stands before everything else: a rock and an old pine on clear ground. */
export function front(pen: Pen, width: number, height: number, { shape }: PictureRecipe, seed: number): void {
  if (shape !== 'bough') {
    mountain(pen, 40, height + 60, 420, 190, [GREEN], seed, 5)
    mountain(pen, width - 20, height + 70, 430, 150, [BLUE, GREEN], seed + 3, 5)
  }
  bough(pen, -20, height - 60, 1.3, 12)
}
