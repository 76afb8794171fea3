/*
 * Paints both eyes and both brows of a face from numbered shapes, with age, sex and hair colour
 * bending the chosen shape. Each eye is drawn by the same code around its own origin; the far one
 * is that drawing mirrored and narrowed. Whatever has to look alike on both sides, such as gaze
 * and gleam, is therefore flipped beforehand. Looks that count as fair leave early for painters of
 * their own.
 */
import { dot, INK, ink, patch, pulls, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { fairBrows, fairEyes } from './cast/fair'
import { isFair, LINE, type Look } from './look'

/**
 * Heights are measured from the eye's middle, and negative ones lie above it. Optional values get
 * their defaults where the eye is drawn.
 */
interface Eye {
  /** The upper lid towards the nose, in the middle, towards the ear; the lower lid the same way. */
  up: [number, number, number]
  low: [number, number, number]
  /**
   * Height of the corner at the nose; outer is that of the corner at the ear, so a smaller outer
   * slants the eye upwards.
   */
  inner?: number
  outer?: number
  iris?: number
  looks?: [x: number, y: number]
  colour?: string
  tired?: true
  /**
   * A line drawn in place of the whole eye; the lids of such an entry go unused.
   */
  closed?: string
}

/** Clear, fierce, wide awake, phoenix, weary, laughing, sly, gentle, possessed. */
const EYES: Eye[] = [
  { up: [-5, -9, -7], low: [7, 7, 3], outer: -4 },
  { up: [0, -7, -9], low: [5, 5, 1], inner: 8, outer: -7, iris: 7.4 },
  { up: [-8, -12, -9], low: [8, 9, 5], iris: 9.2 },
  { up: [-3, -8, -10], low: [6, 5, -1], inner: 7, outer: -10, iris: 8 },
  { up: [-3, -5, -2], low: [7, 9, 7], outer: 5, tired: true },
  { up: [0, 0, 0], low: [0, 0, 0], closed: '-20 5, -11 -5, 2 -9, 14 -5, 24 4' },
  { up: [-2, -5, -6], low: [5, 5, 1], outer: -6, iris: 8, looks: [5, 0] },
  { up: [-7, -10, -5], low: [6, 7, 5], outer: 1, iris: 9.4, looks: [-1, 2] },
  { up: [-4, -11, -12], low: [8, 9, 3], inner: 8, outer: -8, iris: 5, colour: '#d0301c' },
]

/** One eye around 0, 0, the nose at its left. */
function eye(pen: Pen, look: Look, far: boolean): void {
  // Look numbers count from 1, so 1 to 9 are valid here; another number finds no entry and the
  // destructuring throws.
  const {
    low,
    inner = 5,
    outer = -2,
    iris = 8.3,
    looks = [0, 0],
    colour = look.iris,
    tired,
    closed,
  } = EYES[look.eye - 1]
  const old = look.age === 'old'
  // Old lids hang lower: a middle lift of -9 becomes -6.48. The table's own array is left
  // unchanged.
  const up = EYES[look.eye - 1].up.map((lift) => lift * (old ? 0.72 : 1))
  if (closed) {
    ink(pen, closed, 5.6, INK, { from: 0.3, to: 0.2 })
    pulls(pen, '2: -12 11, 2 7, 15 10\n1.6: 27 -4, 34 -8\n1.6: 28 3, 36 4', faint(LINE, 0.6))
    return
  }
  // Once round the eye: nose corner, upper lid, ear corner, then back along the lower lid. That is
  // why low is read from its last value; the other way round the outline would cross itself.
  const white = [-20, inner, -10, up[0], 3, up[1], 15, up[2], 23, outer, 14, low[2], 2, low[1], -9, low[0]]
  patch(pen, white, ramp(pen, 0, -10, 0, 6, '#d9c4b2', '#fdf7ea'))
  pen.save()
  // Clips to the path that the white has just left on the pen, so no other path may be started in
  // between.
  pen.clip()
  // The far eye is mirrored, so its sideways gaze is negated to make both look the same way. With
  // looks [5, 0] the near iris sits at 4 and the far one at -3, which mirroring turns to the right
  // as well.
  const [x, y] = [(far ? 3 - looks[0] : looks[0]) - 1, looks[1] - 1]
  dot(
    pen,
    x,
    y,
    iris,
    ramp(
      pen,
      0,
      y - iris,
      0,
      y + iris,
      '#1a0e0a',
      blend(colour, '#1a0e0a', 0.35),
      blend(colour, '#ffd08a', 0.25),
    ),
  )
  dot(pen, x, y, iris * 0.44, '#0e0706')
  pen.fillStyle = 'rgba(50,20,12,.3)'
  // The upper lid's shadow ends 4 below its highest point: for -9 the height is 13, from -18 down
  // to -5.
  pen.fillRect(-24, -18, 52, 18 + Math.min(...up) + 4)
  dot(pen, x + (far ? 3.4 : -3.4), y - 3.2, 2.7, '#ffffff')
  dot(pen, x + (far ? -3 : 3), y + 3.6, 1.3, 'rgba(255,240,214,.8)')
  pen.restore()
  const wing = old ? 2 : look.woman ? -6 : -2
  // Follows the white's upper edge slightly above it, after the restore, because the clip would
  // cut half of the stroke away.
  const lid = [-22, inner + 1, -11, up[0] - 1, 3, up[1] - 1.4, 16, up[2] - 1, 28, outer + wing]
  ink(pen, lid, old ? 4.4 : look.woman ? 6.2 : 5.8, INK, { from: 0.3, belly: 0.66 })
  ink(pen, [-4, low[1] + 1, 7, low[1] + 0.4, 21, outer + 2], 2, faint(LINE, 0.85), { belly: 0.7 })
  ink(pen, [-12, up[0] - 5, 3, up[1] - 7, 18, up[2] - 6], 1.8, faint(LINE, 0.65))
  if (look.woman) {
    ink(pen, [15, up[2] - 1, 23, up[2] - 6, 29, up[2] - 11], 2.6, INK, { from: 1, belly: 0.1 })
    soft(pen, 21, up[2] - 2, 15, '#c8402c', 0.6, 1.1, 0.7)
  }
  if (tired) pulls(pen, '2: -14 14, 0 19, 16 14\n1.5: -8 20, 4 23, 16 19', faint(LINE, 0.5))
}

export function eyes(pen: Pen, look: Look): void {
  if (isFair(look)) {
    fairEyes(pen, look)
    return
  }
  // A negative width mirrors the eye and also marks it as the far one; 0.78 against 1.04 makes it
  // narrower, as the head is turned.
  for (const [x, wide] of [
    [14, 1.04],
    [-38, -0.78],
  ]) {
    pen.save()
    pen.translate(x, 4)
    pen.scale(wide, look.woman ? 1.1 : 1)
    eye(pen, look, wide < 0)
    pen.restore()
  }
}

/** The near brow, the far one, how thick: level, knit, bushy, willow leaf, one raised, sorrowful. */
const BROWS: [near: string, far: string, width: number][] = [
  ['-7 -15, 10 -22, 28 -28, 47 -21', '-25 -15, -35 -21, -46 -25, -58 -18', 8.4],
  ['-13 -4, 5 -16, 26 -30, 47 -30', '-21 -4, -32 -15, -45 -26, -58 -27', 10],
  ['-8 -13, 10 -23, 30 -23, 53 -2', '-24 -13, -36 -23, -49 -20, -63 -2', 12],
  ['-5 -19, 12 -28, 29 -28, 44 -17', '-26 -19, -36 -27, -46 -27, -56 -17', 5],
  ['-6 -20, 11 -35, 29 -37, 47 -25', '-24 -10, -36 -15, -47 -17, -58 -13', 8.4],
  ['-8 -29, 8 -27, 27 -22, 44 -12', '-25 -29, -36 -26, -46 -21, -57 -11', 7],
]

export function brows(pen: Pen, look: Look): void {
  if (isFair(look)) {
    fairBrows(pen, look)
    return
  }
  const { woman, hairColour, eyebrow } = look
  const [near, far, width] = BROWS[eyebrow - 1]
  // Compares text: a first digit of 7 or more, or a letter, sorts after '#7' and counts as fair.
  // The remaining digits hardly matter.
  const fair = hairColour > '#7'
  const colour = fair ? blend(hairColour, '#ffffff', 0.3) : INK
  const thick = width * (woman ? 0.6 : 1)
  const pull = { from: 0.45, belly: 0.38 }
  for (const [line, part] of [
    [near, 1],
    [far, 0.86],
  ] as const) {
    // Pale brows would fade into the skin, so a dark stroke 3.4 wider goes under them and shows
    // 1.7 on each side.
    if (fair) ink(pen, line, thick * part + 3.4, faint('#5a4638', 0.85), pull)
    ink(pen, line, thick * part, colour, pull)
  }
  if (eyebrow === 2)
    pulls(pen, '2.6: -20 -18, -18 -9, -20 -2\n2: -12 -22, -11 -14, -13 -8', faint(LINE, 0.75))
  if (eyebrow === 5) pulls(pen, '1.8: 0 -46, 18 -50, 38 -44', faint(LINE, 0.5))
}
