/*
 * Paints two pictures of the way down: the valley with its road, and a troop of riders with flags.
 * The valley builds on `vista` and lays road, mist, trees and framing cliffs over it in that
 * order. The troop has no background of its own and is drawn in units of which 900 make the width,
 * whatever the real size.
 */
import { EVEN, ink, patch, polygon, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { faint } from '../palette'
import { cliff, figure, grove, vista } from './vista'

const HORIZON = 520

/** A road that winds towards the eye: wider and with longer bends, the nearer it comes. */
function way(pen: Pen, x: number, far: number, near: number): void {
  const steps = Array.from({ length: 41 }, (_, i) => i / 40)
  // The outline runs down the left rim and back up the right one; without the reversal the shape
  // would cross itself. `side` shifts the strip, counted in half widths of the road.
  const bed = (wide: number, side = 0) => {
    const rim = (edge: number) =>
      steps.map((step) => {
        // Half of the steps cover only 22 hundredths of the way down, so points crowd at the far
        // end. There the half width is 3 and the sway 14; at the near end they are 153 and 224.
        const depth = step ** 2.2
        const bend = Math.sin(9.2 * step ** 0.8) * (14 + 210 * depth)
        return [x + bend + (edge * wide + side) * (3 + 150 * depth), far + (near - far) * depth]
      })
    return [...rim(-1), ...rim(1).reverse()].flat()
  }
  // The verge is 16 hundredths wider and goes first, so that it shows on both sides of the road.
  polygon(pen, bed(1.16), ramp(pen, 0, far, 0, near, '#b9b98a', '#6f7a4a'))
  polygon(pen, bed(1), ramp(pen, 0, far, 0, near, '#f6e6c4', '#e2c794', '#b8945e'))
  // Two ruts, from 0.38 to 0.52 of the half width on either side, that fade in from nothing at the
  // far end.
  for (const side of [-0.45, 0.45])
    polygon(pen, bed(0.07, side), ramp(pen, 0, far, 0, near, faint('#a8865a', 0), faint('#8a6a40', 0.55)))
}

/** Down from the cliff: a valley, and a road that comes nearer. */
export function valley(pen: Pen, width: number, height: number): void {
  vista(pen, width, height, {
    hour: 'dawn',
    horizon: HORIZON,
    sun: [300, 360, 90],
    ground: 'grass',
    seed: 12,
  })
  way(pen, width * 0.5, HORIZON + 24, height)
  // Laid after the road, to veil its beginning 24 below the horizon.
  mist(pen, 0, HORIZON, width, 120, 0.9, 7, '#fbe9d2')
  grove(
    pen,
    [
      [130, 760, 3],
      [width - 150, 740, 3],
      [250, 660, 1.8],
      [width - 300, 650, 1.7],
    ],
    'pine',
    3,
  )
  cliff(pen, -40, height + 60, 560, 760, 'day', 4)
  cliff(pen, width + 60, height + 80, 560, 860, 'day', 9)
}

/** Riders under the flags of the road: whom one is glad to see. */
export function army(pen: Pen, width: number, height: number): void {
  // A picture of 1800 by 1200 is scaled by 2 and `low` becomes 600. The scale stays on the pen
  // after the return.
  pen.scale(width / 900, width / 900)
  const low = (height * 900) / width
  soft(pen, 450, low - 60, 1, '#1a120c', 0.7, 440, 60)
  const flag = (x: number, y: number, size: number, word: string) => {
    ink(pen, [x, y, x + 4, y - size * 2.4], size * 0.09, '#4a2a1a', EVEN)
    patch(
      pen,
      [
        x + 4,
        y - size * 2.36,
        x + size * 0.7,
        y - size * 2.5,
        x + size * 1.3,
        y - size * 2.28,
        x + size * 1.24,
        y - size * 1.5,
        x + size * 0.6,
        y - size * 1.66,
        x + 4,
        y - size * 1.5,
      ],
      ramp(pen, x, y - size * 2.5, x + size, y - size * 1.5, '#d2523a', '#a8321f', '#6a1a12'),
      4,
    )
    write(pen, word, x + size * 0.64, y - size * 1.98, size * 0.62, '#f7e3b0', { font: 'Brush' })
  }
  const crowd = [
    'man grown earth saber stern',
    'man young night spear calm',
    'woman grown red sword calm',
    'man old grey staff stern',
    'man grown ink spear fierce',
    'man young jade sword merry',
    'woman young plum sword stern',
    'man grown sky saber calm',
  ]
  // The back row stands before the flags in painting order and the larger front row after them, so
  // the front row hides the feet of the poles. It takes the first five looks again, mirrored and
  // with other seeds.
  for (const [i, look] of crowd.entries())
    figure(pen, look, 120 + i * 95, low - 210 + (i % 2) * 14, 260, { seed: i + 20, flip: i % 2 ? 1 : -1 })
  flag(150, low - 190, 120, '镖')
  flag(430, low - 230, 140, '援')
  flag(720, low - 190, 120, '镖')
  for (const [i, look] of crowd.slice(0, 5).entries())
    figure(pen, look, 150 + i * 150, low - 30 + (i % 2) * 12, 360, { seed: i + 40, flip: i % 2 ? -1 : 1 })
}
