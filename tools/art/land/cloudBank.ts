import { ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { faint } from '../palette'
import type { PictureRecipe } from '../recipes'
import { cloud } from './clouds'

/** Clouds behind clouds, as high as the screen; only their right side has a shore. */
export function cloudBank(
  pen: Pen,
  width: number,
  height: number,
  _recipe: PictureRecipe,
  seed: number,
): void {
  const shore = width * 0.86
  // What shows between their thin feet.
  pen.fillStyle = ramp(pen, shore - 220, 0, shore - 60, 0, '#e4e3d2', faint('#e4e3d2', 0))
  pen.fillRect(0, 0, shore, height)
  const rows = 11
  for (let row = 0; row <= rows; row++) {
    const y = ((row + 0.6) / rows) * height
    for (const [place, size] of [
      [0.16, 1.1],
      [0.5, 1.25],
      [0.8, 1],
    ]) {
      const wide = width * 0.42 * size
      const x = shore * place + (row % 2 ? 46 : -30)
      cloud(pen, Math.min(x, width - wide / 2 - 24), y, wide, 118 * size, seed + row * 7 + size * 10)
    }
  }
}
