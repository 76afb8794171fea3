/*
 * Paints a long weapon from three pieces, grip, blade and guard, in one coordinate system along x,
 * then fits it to the picture. The blade's form comes from a small function that gives half width
 * and bend at a place between guard and tip; outline, shading, highlights and marks are sampled
 * from it, so they stay together when a shape changes. The weapon routine sets up the pen first,
 * then paints the pieces in an order where the guard covers the blade's root. Quality decides how
 * much ornament they get.
 */
import { EVEN, ink, polygon, ramp, soft } from '../brush/ink'
import type { Point } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import type { PictureRecipe } from '../recipes'
import { bead, MATERIALS, type Material, type MaterialName, part } from './materials'

/** Divine weapons lie along x: the guard at 0, the tip at 350, the grip behind. */
const LENGTH = 350
/**
 * The room kept for the whole weapon, used for scaling and centring. It must contain whatever is
 * painted: the pommel ends at -108, the tip at 350, and the widest guard reaches 57 to either
 * side.
 */
const WHOLE = { from: -112, to: 362, half: 62 }

/** Half the blade's width and its bend, from guard (0) to tip (1). */
type Edge = (at: number) => [half: number, bend: number]

/**
 * Full width up to from, then down to 0 at the tip. The exponent below 1 keeps the blade full for
 * longer: with from 0.8, halfway at 0.9 it still has 0.5 ** 0.62, about 0.65. Past 1 the base
 * would turn negative and the result NaN.
 */
const narrowing = (at: number, from: number) => (at < from ? 1 : ((1 - at) / (1 - from)) ** 0.62)

const BLADES: Record<string, Edge> = {
  straight: (at) => [13 * narrowing(at, 0.86), 0],
  slim: (at) => [9.5 * narrowing(at, 0.66), 0],
  broad: (at) => [25 * narrowing(at, 0.84), 0],
  waisted: (at) => [(17 - 6 * Math.sin(at * Math.PI)) * narrowing(at, 0.8), 0],
  // Bends from 10 at the guard to -34 at the tip, which is upward as y grows downward.
  curved: (at) => [(12 + 8 * at) * narrowing(at, 0.78), 10 - 44 * at * at],
  // Five half waves, so the bend is back at the middle line at the tip; the swing shrinks to half
  // on the way.
  wavy: (at) => [14 * narrowing(at, 0.82), 6.5 * Math.sin(at * Math.PI * 5) * (1 - at * 0.5)],
  // The remainder climbs from 0 to 1 six times, so the half width swells from 13 towards 22 and
  // drops back sharply.
  flame: (at) => [(13 + 9 * ((at * 6) % 1)) * narrowing(at, 0.8), 0],
  // Cuts 6 units from the last third of each ninth until 0.62. At 0.05 the remainder is 0.45 and
  // the half width 19; at 0.08 it is 0.72 and the width falls to 13.
  toothed: (at) => [(19 - (at < 0.62 && (at * 9) % 1 > 0.66 ? 6 : 0)) * narrowing(at, 0.82), 0],
}

function blade(pen: Pen, edge: Edge, [light, colour, dark]: Material, quality: number): void {
  const steps = Array.from({ length: 91 }, (_, i) => i / 90)
  // With way -1 or 1 it follows one edge, with 0 the middle line; part pulls the line in towards
  // the middle. That parameter hides the imported part function in here.
  const side = (way: number, part = 1) =>
    steps.map((at): Point => {
      const [half, bend] = edge(at)
      return [at * LENGTH, bend + half * way * part]
    })
  // One edge runs out to the tip and the other comes back, reversed so that the outline does not
  // cross itself.
  const outline = [...side(-1), ...side(1).reverse()]
  if (quality > 4) soft(pen, LENGTH * 0.5, 0, 1, colour, 0.5, LENGTH * 0.56, 46)
  polygon(pen, outline, ramp(pen, 0, -22, 0, 22, light, blend(light, colour, 0.5), colour, dark), 3.4)
  // The lower half lies in shade: blades are ground to a ridge.
  polygon(pen, [...side(0), ...side(0.86).reverse()], faint(dark, 0.34))
  ink(pen, side(0).slice(2, 84), 2.4, faint('#ffffff', 0.85), { from: 0.7, to: 0.2 })
  ink(pen, side(-0.7).slice(4, 80), 2, faint('#ffffff', 0.7), { from: 0.2, to: 0.2, belly: 0.4 })
  if (quality < 3) return
  // Quality 3 gives two marks, and from 8 on there are seven. The last sits at 0.54, well before
  // the blade narrows to its tip.
  for (let i = 0; i < Math.min(7, quality - 1); i++) {
    const at = 0.09 + i * 0.075
    const [half, bend] = edge(at)
    const [x, y, r] = [at * LENGTH, bend, Math.min(6, half * 0.42)]
    ink(pen, [x - r, y, x, y - r, x + r, y, x, y + r, x - r * 0.4, y], 1.7, faint(dark, 0.85), EVEN)
  }
}

function guard(pen: Pen, trim: Material, quality: number): void {
  if (quality < 4) part(pen, '-9 -30, 3 -33, 10 -18, 8 0, 10 18, 3 33, -9 30, -6 0', trim, 3)
  else if (quality < 8)
    for (const side of [-1, 1]) {
      // A flat list of x and y in turn: flipping the odd places mirrors the wing across the blade.
      // It begins and ends at y 0, so the two wings meet on the axis.
      const wing = [-10, 0, -6, 18, -16, 34, -4, 47, 14, 44, 22, 32, 12, 27, 15, 12, 10, 0]
      part(
        pen,
        wing.map((value, i) => (i % 2 ? value * side : value)),
        trim,
        3,
      )
      ink(pen, [-4, 36 * side, 6, 39 * side, 13, 34 * side], 2.4, faint(trim[2], 0.8))
    }
  else
    for (const side of [-1, 1]) {
      const horn = [-14, 0, -10, 20, -26, 40, -10, 57, 20, 55, 44, 38, 26, 42, 12, 36, 26, 22, 16, 0]
      part(
        pen,
        horn.map((value, i) => (i % 2 ? value * side : value)),
        trim,
        3.2,
      )
      for (const line of [
        [-8, 44, 8, 48, 24, 44],
        [-2, 22, 6, 30, 4, 38],
      ])
        ink(
          pen,
          line.map((value, i) => (i % 2 ? value * side : value)),
          2.4,
          faint(trim[2], 0.8),
        )
    }
  bead(pen, 0, 0, quality < 4 ? 8 : 11, quality % 2 ? MATERIALS.red : MATERIALS.jade)
}

function grip(pen: Pen, trim: Material, quality: number): void {
  const wood = quality > 6 ? MATERIALS.black : MATERIALS.timber
  polygon(pen, '-10 -8.5, -86 -7.5, -86 7.5, -10 8.5', ramp(pen, 0, -9, 0, 9, ...wood), 3)
  // Windings lean 6 units to the right; the last starts at -17 and ends at -11, just inside the
  // grip's end at -10.
  for (let x = -80; x < -14; x += 9) ink(pen, [x, -7, x + 6, 7], 2.6, faint(trim[0], 0.85), EVEN)
  part(pen, '-84 -11, -96 -13, -108 0, -96 13, -84 11', trim, 3)
  if (quality > 2) {
    ink(pen, '-104 4, -110 22, -98 34, -106 54', 3.4, '#a8321f', { from: 0.9, to: 0.6 })
    ink(pen, '-104 4, -102 24, -90 36, -92 52', 3, '#d8492b', { from: 0.9, to: 0.5 })
  }
}

/** A weapon as long as its picture: it lies, tip to the right, or stands upright when the picture does. */
export function weapon(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  // Expects two material names parted by one space, blade first and fittings second.
  const [steel, trim] = (recipe.of ?? 'steel bronze').split(' ') as MaterialName[]
  const quality = recipe.quality ?? 1
  const upright = height > width
  const [long, wide] = upright ? [height, width] : [width, height]
  // The tighter direction decides: a picture of 474 by 124 gives exactly 1.
  const scale = Math.min(long / (WHOLE.to - WHOLE.from), wide / 2 / WHOLE.half)
  pen.save()
  pen.translate(width / 2, height / 2)
  // A quarter turn back carries the positive x direction upward, so the tip points up.
  if (upright) pen.rotate(-Math.PI / 2)
  pen.scale(scale, scale)
  // The weapon's middle is at x 125, not at the guard, so it is shifted before painting to be
  // centred.
  pen.translate(-(WHOLE.from + WHOLE.to) / 2, 0)
  pen.lineJoin = 'round'
  grip(pen, MATERIALS[trim], quality)
  blade(pen, BLADES[recipe.shape ?? 'straight'], MATERIALS[steel], quality)
  guard(pen, MATERIALS[trim], quality)
  pen.restore()
}
