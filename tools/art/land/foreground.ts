import { icon } from '../brush/icons'
import type { Pen } from '../canvas'
import type { PictureRecipe } from '../recipes'
import { BLUE, behind, fold, GREEN, mountain } from './mountains'
import { bough } from './trees'

/** What stands before everything else: a rock and an old pine on clear ground. */
export function front(pen: Pen, width: number, height: number, { shape }: PictureRecipe, seed: number): void {
  if (shape !== 'bough') {
    mountain(pen, 40, height + 60, 420, 190, [GREEN], seed, 5)
    mountain(pen, width - 20, height + 70, 430, 150, [BLUE, GREEN], seed + 3, 5)
  }
  bough(pen, -20, height - 60, 1.3, 12)
}

/** A faint wash to read a text on: hills at the foot, a sign in the corner, all of it see-through. */
export function leaf(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  pen.save()
  pen.globalAlpha = 0.4
  const pale = [behind(GREEN, '#e2d3ac', 0.35), behind(BLUE, '#e2d3ac', 0.35)]
  for (let i = 0; i < 5; i++)
    fold(
      pen,
      (i + 0.5) * (width / 5),
      height + 6,
      width * 0.42,
      90 + ((i * 37) % 60),
      pale[i % 2],
      seed + i,
      { moss: 0.3 },
    )
  pen.restore()
  if (recipe.icon) icon(pen, recipe.icon, width - 190, 24, 170, 'rgba(110,72,32,.13)')
}
