/*
 * Paints three ridges of sand from back to front, each filled down to the lower edge so that it
 * hides the foot of the one behind. Tufts of grass take their height from the same curve as the
 * ridge, so they stay rooted in it.
 */
import { contour, ink, ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'

const SAND = '#d08a4e'
const SHADE = '#8a4a26'

/** Sand that has been blown together before everything else, with dry grass on it; both sides rise higher than the middle. */
export function dunes(pen: Pen, width: number, height: number, _recipe: PictureRecipe, seed: number): void {
  const chance = random(seed)
  for (const [at, low] of [0.55, 0.3, 0.05].entries()) {
    const phase = chance() * 6
    const top = (x: number) => {
      const side = Math.abs(x / width - 0.5) * 2
      // The side is 0 in the middle and 1 at the edges. Without the wave, the first ridge lies at
      // 0.55 of the height in the middle and at 0 there, plus 16; the last goes from 0.61 to 0.56
      // and is almost flat.
      return height * (0.28 * at + low * (1 - side ** 1.6) + 0.06 * Math.sin(x / 90 + phase)) + 16
    }
    const ridge: number[] = []
    for (let x = -20; x <= width + 20; x += 20) ridge.push(x, top(x))
    pen.beginPath()
    pen.moveTo(-20, height + 10)
    for (let i = 0; i < ridge.length; i += 2) pen.lineTo(ridge[i]!, ridge[i + 1]!)
    pen.lineTo(width + 20, height + 10)
    pen.closePath()
    const light = blend(SAND, SHADE, 0.18 * at)
    pen.fillStyle = ramp(pen, 0, 0, 0, height, blend(light, '#ffe0a8', 0.25), light, SHADE)
    pen.fill()
    contour(pen, ridge, 2.2, faint(SHADE, 0.6), false, seed + at)
    for (let n = 0; n < 26; n++) {
      const x = chance() * width
      const foot = top(x) + 3
      for (const lean of [-7, -2, 4, 9])
        ink(pen, [x, foot, x + lean, foot - 10 - chance() * 14], 2.4, blend('#7d6a34', SHADE, 0.3))
    }
  }
}
