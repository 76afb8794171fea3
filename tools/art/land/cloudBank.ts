import { ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { faint } from '../palette'
import type { PictureRecipe } from '../recipes'
import { cloud } from './clouds'

/** Clouds at the breast of somebody who rises behind a crowd; below them there is only haze. */
export function cloudCollar(
  pen: Pen,
  width: number,
  height: number,
  _recipe: PictureRecipe,
  seed: number,
): void {
  const look = { fill: '#f6e6cb', shade: '#c3a48c', line: '#8f7263', count: 6, heads: 1.5 }
  const y = height * 0.62
  soft(pen, width / 2, y, width * 0.46, '#e6d3b8', 0.75, 1, (height * 0.36) / (width * 0.46))
  for (const [place, lower, wide, high] of [
    [0.25, 0, 0.36, 0.3],
    [0.76, 0.02, 0.37, 0.28],
    [0.5, 0.1, 0.42, 0.26],
  ] as const)
    cloud(pen, width * place, y + height * lower, width * wide, height * high, seed++, look)
}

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
