/*
 * Paints the two things that rise over a fire, steam and flames, out of a few brush shapes. Both
 * count upwards as negative y from a foot; steam takes its place as arguments, while a flame
 * stands on the pen's origin, so its caller has to move the pen first.
 */
import { ink, patch, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'

/** Steam or smoke: pulls of the brush that the air has softened. */
export function vapour(pen: Pen, x: number, y: number, high: number, colour = 'rgba(255,250,238,.56)'): void {
  pen.save()
  // The blur would soften whatever is painted later, so it is set between save and restore.
  pen.filter = 'blur(3.4px)'
  for (const [at, part, thick] of [
    [-14, 0.66, 7],
    [0, 1, 9],
    [15, 0.8, 6],
  ] as const) {
    const [foot, rise] = [x + at, high * part]
    const way = [foot, y, foot + 4, y - rise * 0.35, foot + 1, y - rise * 0.68, foot + 8, y - rise]
    ink(pen, way, thick, colour, { from: 0.5, to: 0, belly: 0.3 })
  }
  pen.restore()
}

/** A tongue of fire that stands on 0, 0: red without, white within. */
export function flame(pen: Pen, wide: number, high: number, lean = 0): void {
  soft(pen, 0, -high * 0.35, high * 0.7, '#ff8a2e', 0.5)
  // From the outside in, since each layer covers part of the one before. The inner ones narrow
  // faster than they shorten: for 0.4 the width is 0.4 but the height 0.3 + 0.28 = 0.58. They
  // share the same foot.
  for (const [part, top, foot] of [
    [1, '#e8481c', '#ff9a2c'],
    [0.7, '#ff8a24', '#ffd45a'],
    [0.4, '#ffc84a', '#fffbe0'],
  ] as const) {
    const [w, h] = [wide * part, high * (0.3 + part * 0.7)]
    const tip = lean * part
    patch(
      pen,
      [
        -w * 0.5,
        -h * 0.16,
        -w * 0.36,
        -h * 0.45,
        -w * 0.12 + tip * 0.5,
        -h * 0.66,
        tip,
        -h,
        w * 0.16 + tip * 0.5,
        -h * 0.6,
        w * 0.42,
        -h * 0.4,
        w * 0.5,
        -h * 0.14,
        0,
        0,
      ],
      ramp(pen, 0, -h, 0, 0, top, foot),
    )
  }
}
