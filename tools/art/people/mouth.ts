/*
 * Draws the nose and the mouth of a head, each as layers of patches, soft spots and strokes in
 * which later calls cover earlier ones. Looks that pass isFair go to the painters in cast/fair;
 * others pick an outline from a table by a number that counts from one. Points read out of the
 * chosen outline place much of the shading, so a changed outline takes its shadows along.
 */
import { ink, patch, pulls, ramp, soft } from '../brush/ink'
import { points, shape } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { fairMouth, fairNose } from './cast/fair'
import { isFair, LINE, type Look } from './look'

/** The outline, then the wing of its nostril: straight, broad, small, hooked, snub, long. */
const NOSES: [outline: string, wing: string][] = [
  ['-24 -8, -26 8, -31 22, -36 31, -33 36, -27 37', '-18 38, -13 37, -12 32'],
  ['-24 -4, -27 9, -34 23, -41 32, -37 40, -28 40', '-19 42, -10 41, -7 34, -11 28'],
  ['-25 10, -28 19, -32 27, -34 31, -31 34, -27 35', '-20 36, -16 35, -15 32'],
  ['-24 -8, -32 5, -36 19, -39 34, -35 41, -28 38', '-19 39, -12 37, -10 31'],
  ['-24 10, -27 18, -35 26, -39 31, -35 37, -28 37', '-19 39, -11 38, -8 32, -12 28'],
  ['-24 -10, -27 8, -33 27, -37 36, -33 42, -27 42', '-18 43, -13 42, -11 36'],
]

export function nose(pen: Pen, look: Look): void {
  if (isFair(look)) {
    fairNose(pen, look)
    return
  }
  const {
    woman,
    skin: [, shade, deep],
    nose,
  } = look
  // Noses count from one, so 1 takes the first row; a number outside 1 to 6 finds no row and the
  // destructuring throws.
  const [outline, wing] = NOSES[nose - 1]
  // In every row the fourth point is the one furthest left, and the shading hangs on it: (-36, 31)
  // for the first nose. A new outline has to keep its tip in that place.
  const [tipX, tipY] = points(outline)[3]
  const side = [
    -15,
    -8,
    -14,
    8,
    -12,
    tipY - 7,
    -13,
    tipY + 4,
    -23,
    tipY + 5,
    -27,
    tipY,
    -21,
    tipY - 12,
    -20,
    6,
  ]
  patch(pen, side, faint(shade, woman ? 0.5 : 0.8))
  patch(
    pen,
    [tipX + 7, tipY + 6, -20, tipY + 5, -12, tipY + 5, -17, tipY + 12, -26, tipY + 12],
    faint(deep, 0.36),
  )
  ink(pen, [-22, -2, -24, 12, tipX + 8, tipY - 6], 4, 'rgba(255,255,255,.6)')
  ink(pen, outline, woman ? 1.9 : 2.6, LINE, { from: 0, belly: 0.85, to: 0.3 })
  ink(pen, wing, woman ? 1.5 : 2.2, LINE, { from: 0.7 })
}

/**
 * `line` is needed even for an open mouth, since its ends and middle place the rest. Every row
 * with `open` also has `teeth`, which the `!` further down relies on.
 */
interface Mouth {
  line: string
  open?: string
  teeth?: string
  folds?: string
}

/** At rest, a smirk, stern, small, smiling, laughing, a shout. */
const MOUTHS: Mouth[] = [
  { line: '-35 58, -28 57, -20 60, -10 57, 1 57' },
  { line: '-34 61, -26 60, -18 61, -8 58, 4 50', folds: '1.9: 9 42, 12 49, 10 56' },
  { line: '-35 65, -27 60, -19 60, -10 59, 2 65', folds: '1.8: -38 65, -39 70\n2: 6 64, 9 72' },
  { line: '-31 58, -26 56.5, -20 59.5, -13 56.5, -6 58' },
  { line: '-38 54, -30 60, -19 63, -7 60, 5 52', folds: '1.9: 9 43, 13 50, 10 57\n1.5: -42 48, -43 54' },
  {
    line: '-39 52, -19 56, 7 49',
    open: '-39 52, -19 56, 7 49, 3 62, -9 72, -24 72, -34 63',
    teeth: '-36 53.5, -19 57, 4 51, 1 57, -17 62, -33 59',
    folds: '2: 11 38, 17 48, 13 59\n1.6: -44 44, -46 52, -43 58',
  },
  {
    line: '-35 57, -21 52, 2 54',
    open: '-35 57, -21 52, 2 54, 6 67, -2 78, -21 80, -34 71',
    teeth: '-32 58, -21 54.5, 0 56.5, 2 61, -18 61.5, -31 63',
    folds: '2.3: 7 40, 15 52, 14 68\n1.8: -41 48, -44 60, -41 71',
  },
]

export function mouth(pen: Pen, look: Look): void {
  if (isFair(look)) {
    fairMouth(pen, look)
    return
  }
  const {
    woman,
    skin: [, shade, deep],
    age,
    mouth,
  } = look
  const { line, open, teeth, folds } = MOUTHS[mouth - 1]
  const places = points(line)
  const [[x0, y0], [x1, y1]] = [places[0], places[places.length - 1]]
  // Five points give the third, three points the second: (-20, 60) at rest, (-19, 56) laughing.
  const [x, y] = places[Math.floor(places.length / 2)]
  const lips = woman ? (age === 'old' ? '#b5604e' : '#c4382c') : blend(deep, '#a8402e', 0.5)
  soft(pen, x + 2, y + (open ? 24 : 13), 10, deep, 0.7, 1.3, 0.4)
  if (open) {
    patch(pen, open, ramp(pen, 0, 48, 0, 82, '#3a0e0a', '#8a2a20'), woman ? 4 : 2.6, woman ? lips : '#5a1a12')
    patch(pen, teeth!, '#fff8ea')
    // The tongue's middle at 76 lies below the laughing mouth, which ends at 72, so it is cut to
    // the opening. Restoring lifts the clip again for the folds.
    pen.save()
    shape(pen, open)
    pen.clip()
    soft(pen, x, 76, 12, '#e0705c', 0.9, 1.3, 0.6)
    pen.restore()
  } else if (woman) {
    // Painted lips are smaller than the mouth.
    const [left, right] = [x0 + 3, x1 - 5]
    patch(pen, [left, y0, x - 5, y - 6, x, y - 4, x + 5, y - 6, right, y1, x + 6, y + 1, x - 6, y + 1], lips)
    patch(
      pen,
      [left + 3, y0 + 1, x, y, right - 3, y1 + 1, x + 6, y + 5.4, x, y + 7, x - 6, y + 5],
      blend(lips, '#ff8a6a', 0.34),
    )
    soft(pen, x - 2, y + 3.6, 5, '#ffffff', 0.8, 1.3, 0.5)
    // Inked after both lips, the line covers the seam where they meet.
    ink(pen, line, 2.1, '#6a1410', { from: 0.3, to: 0.3 })
  } else {
    patch(
      pen,
      [x0 + 3, y0, x - 5, y - 4.4, x, y - 2.4, x + 6, y - 4.4, x1 - 4, y1, x + 6, y + 1, x - 6, y + 1],
      faint(lips, 0.5),
    )
    patch(
      pen,
      [x0 + 6, y0 + 1, x, y, x1 - 7, y1 + 1, x + 7, y + 6, x, y + 7.4, x - 8, y + 5.4],
      faint(lips, 0.36),
    )
    ink(pen, line, 3, '#5a1e14', { from: 0.4, to: 0.4 })
  }
  // Folds are faintest on young women and strongest on men.
  if (folds) pulls(pen, folds, faint(LINE, woman ? (age === 'young' ? 0.14 : 0.28) : 0.55))
  if (!woman) soft(pen, x, y - 10, 5, shade, 0.8, 0.7, 1)
}
