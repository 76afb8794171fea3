/*
 * Paints a standing person into a picture. It picks a cut, scales and shifts the pen to fit it,
 * has readLook turn the recipe's words into a Look, and then paints the figure layer by layer from
 * back to front. The painters of the parts share one set of figure units and mostly one pattern:
 * shape leaves an outline as the pen's current path, then cloth fills and strokes it. Colours and
 * line widths are not put back between parts, so a new part has to set its own.
 */
import type { Pen } from './canvas'
import { backHair, face, shoulderHair } from './face'
import { type Look, readLook } from './look'
import { line, type Point, shape } from './outline'
import { blend, COLOURS, faint } from './palette'
import type { PictureRecipe } from './recipes'
import { HAND, hold } from './weapons'

/**
 * A robe without an entry here makes figure throw, for it takes the pair apart without a check.
 */
const CLOTH: Record<string, [robe: string, trim: string]> = {
  red: ['#a23a28', '#2c211b'],
  jade: ['#5d8f74', '#efe3c8'],
  paper: ['#e9e0ca', '#3c4a6e'],
  gold: ['#c79a4a', '#6d2a1a'],
  ink: ['#3b332d', '#a8321f'],
  night: ['#36456b', '#d9c7a0'],
  grey: ['#9a9488', '#3b332d'],
  plum: ['#7c4a78', '#ecd9c0'],
  sky: ['#8fb0bd', '#f2ead6'],
}

const INK = faint(COLOURS.ink, 0.88)

/** Cloth: a wash that darkens downwards, an ink outline. */
function cloth(pen: Pen, colour: string, top: number, bottom: number, outline = 2.6): void {
  // Works on the path that is current, so the outline must be built just before the call. The wash
  // runs aslant from upper left to lower right, and beyond its two ends the end colours simply go
  // on.
  const wash = pen.createLinearGradient(-60, top, 60, bottom)
  wash.addColorStop(0, blend(colour, '#ffffff', 0.14))
  wash.addColorStop(0.5, colour)
  wash.addColorStop(1, blend(colour, '#1c1512', 0.38))
  pen.fillStyle = wash
  pen.fill()
  pen.strokeStyle = INK
  pen.lineWidth = outline
  pen.lineJoin = 'round'
  pen.stroke()
}

/**
 * Someone of the martial world, standing. The head's middle is the origin and a head is 100 high, which leaves the
 * soles at 600; so a whole figure, a bust and a face are cuts of one drawing.
 */
export function figure(pen: Pen, look: Look): void {
  const [robe, trim] = CLOTH[look.robe]!
  const woman = look.sex === 'woman'
  // Half widths, measured from the middle line: shoulders are 100 across for a woman and 124
  // otherwise.
  const shoulder = woman ? 50 : 62
  const waist = woman ? 31 : 42
  // What comes later covers what came before: the skirt's hem hides the tops of the boots, and the
  // hair at the back ends up behind everything.
  backHair(pen, look)
  boots(pen, woman)
  skirt(pen, robe, trim, waist, woman)
  // The torso reaches down to about 200 and the skirt begins at about 190, so they overlap; the
  // sash then covers the seam.
  shape(
    pen,
    `${-shoulder} 78, -20 62 0 62, 20 62 ${shoulder} 78, ${waist + 12} 130 ${waist} 196,
    0 204 ${-waist} 196, ${-waist - 12} 130 ${-shoulder} 78`,
  )
  cloth(pen, robe, 60, 210)
  collar(pen, trim, woman)
  sash(pen, trim, waist)
  // With a flute or a gourd the sleeves stay folded too, and hold is then called for 'before'
  // only.
  const free = look.holds === 'nothing' || look.holds === 'flute' || look.holds === 'gourd'
  if (free) foldedSleeves(pen, robe, trim, shoulder)
  else {
    // Must precede the sleeves, so that the arms lie over this share of the thing; the 'before'
    // share follows once both arms are done.
    hold(pen, look.holds, 'behind')
    hangingSleeve(pen, robe, trim, shoulder, 1)
    hangingSleeve(pen, robe, trim, shoulder, -1)
  }
  hold(pen, look.holds, 'before')
  shoulderHair(pen, look)
  face(pen, look)
}

function boots(pen: Pen, woman: boolean): void {
  for (const side of [-1, 1]) {
    // The soles are pushed outward by 14: a man's boot on side 1 has x = 28, and its sole runs
    // from 24 to 52.
    const x = side * (woman ? 20 : 28)
    shape(
      pen,
      `${x - 15} 570, ${x} 562 ${x + 15} 570, ${x + 20 + side * 6} 588 ${x + side * 14 + 10} 599,
      ${x + side * 8} 603 ${x + side * 14 - 18} 599, ${x - 18} 584 ${x - 15} 570`,
    )
    pen.fillStyle = COLOURS.ink
    pen.fill()
    line(pen, '#efe3c8', 3, [x + side * 14 - 16, 599], [x + side * 10, 603], [x + side * 14 + 10, 598])
  }
}

function skirt(pen: Pen, robe: string, trim: string, waist: number, woman: boolean): void {
  const hem = woman ? 96 : 88
  shape(
    pen,
    `${-waist} 190, 0 198 ${waist} 190, ${waist + 22} 380 ${hem + 8} 570, 50 584 18 572,
    0 588 -22 574, -60 588 ${-hem} 568, ${-waist - 20} 380 ${-waist} 190`,
  )
  cloth(pen, robe, 190, 600)
  // Filling and stroking in cloth leave the skirt's path in place, so it can serve as the clip. A
  // beginPath before the clip would lose it. The restore lifts the clip again for the folds below.
  pen.save()
  pen.clip()
  // The robe is wrapped: its edge runs down from the sash.
  pen.strokeStyle = trim
  pen.lineWidth = 11
  pen.beginPath()
  pen.moveTo(10, 196)
  pen.quadraticCurveTo(34, 400, 24, 590)
  pen.stroke()
  pen.lineWidth = 14
  pen.beginPath()
  pen.moveTo(-hem - 6, 572)
  pen.quadraticCurveTo(-20, 594, hem + 12, 574)
  pen.stroke()
  pen.restore()
  const fold = blend(robe, '#17100c', 0.55)
  for (const [from, over, to, width] of [
    [[-26, 204], [-44, 390], [-62, 552], 5],
    [[-12, 206], [-20, 380], [-26, 556], 4],
    [[26, 204], [52, 380], [62, 556], 5],
    [[-34, 230], [-64, 400], [-78, 520], 3],
    [[36, 232], [70, 420], [82, 530], 3],
  ] as [Point, Point, Point, number][])
    line(pen, faint(fold, 0.55), width, from, over, to)
  // Keeps 7 to the right of the trim's middle all the way down. The trim is 11 wide, so this inks
  // its outer edge.
  line(pen, INK, 2.4, [17, 200], [41, 400], [31, 578])
}

/**
 * A pale undergarment first, then two crossing bands. The band that starts at -19 is painted
 * second and so lies on top.
 */
function collar(pen: Pen, trim: string, woman: boolean): void {
  shape(pen, `-17 52, 0 60 17 52, 16 92 0 ${woman ? 122 : 112}, -16 92 -17 52`)
  pen.fillStyle = '#f7f0e0'
  pen.fill()
  for (const [from, over, to] of [
    [
      [19, 60],
      [18, 118],
      [-30, 190],
    ],
    [
      [-19, 60],
      [-16, 112],
      [28, 178],
    ],
  ] as [Point, Point, Point][]) {
    // Ink 15 wide under trim 11.5 wide leaves an ink edge of 1.75 on both sides.
    for (const [colour, width] of [
      [COLOURS.ink, 15],
      [trim, 11.5],
    ] as const) {
      pen.strokeStyle = colour
      pen.lineWidth = width
      pen.lineCap = 'butt'
      pen.beginPath()
      pen.moveTo(...from)
      pen.quadraticCurveTo(...over, ...to)
      pen.stroke()
    }
  }
}

function sash(pen: Pen, trim: string, waist: number): void {
  shape(
    pen,
    `${-waist - 2} 182, 0 192 ${waist + 2} 182, ${waist + 4} 196 ${waist + 3} 208,
    0 218 ${-waist - 3} 208, ${-waist - 4} 196 ${-waist - 2} 182`,
  )
  cloth(pen, blend(trim, '#7a2a18', 0.25), 180, 220, 2.2)
  shape(pen, '-14 212, -4 216 0 212, 2 280 -8 330, -18 336 -24 328, -14 270 -14 212')
  cloth(pen, blend(trim, '#7a2a18', 0.25), 210, 340, 2)
  pen.beginPath()
  // An end angle of 7 is more than a full turn, about 6.28, so the ring closes.
  pen.arc(18, 236, 8, 0, 7)
  pen.strokeStyle = COLOURS.jade
  pen.lineWidth = 5
  pen.stroke()
  pen.strokeStyle = COLOURS.seal
  pen.lineWidth = 2
  pen.beginPath()
  // The cord stops at 229 and goes on from 244, which keeps the ring's hole empty.
  pen.moveTo(18, 210)
  pen.lineTo(18, 229)
  pen.moveTo(18, 244)
  pen.lineTo(18, 282)
  pen.stroke()
}

/** Hands joined in the sleeves before the chest. */
function foldedSleeves(pen: Pen, robe: string, trim: string, shoulder: number): void {
  for (const side of [-1, 1]) {
    // Mirrors the sleeve for side -1. Both sleeves reach slightly past the middle, so the one for
    // side 1, painted last, overlaps the other.
    const x = (value: number) => value * side
    shape(
      pen,
      `${x(shoulder - 2)} 78, ${x(shoulder + 22)} 96 ${x(shoulder + 28)} 158,
      ${x(shoulder + 34)} 230 ${x(60)} 292, ${x(30)} 312 ${x(6)} 296, ${x(-2)} 230 ${x(-4)} 176,
      ${x(20)} 158 ${x(shoulder - 10)} 150, ${x(shoulder - 12)} 110 ${x(shoulder - 2)} 78`,
    )
    cloth(pen, robe, 80, 320)
    pen.save()
    pen.clip()
    pen.strokeStyle = trim
    pen.lineWidth = 12
    pen.beginPath()
    pen.moveTo(x(-8), 170)
    pen.quadraticCurveTo(x(0), 240, x(6), 300)
    pen.stroke()
    pen.restore()
    const fold = faint(blend(robe, '#17100c', 0.55), 0.55)
    line(pen, fold, 5, [x(shoulder + 12), 120], [x(shoulder + 14), 190], [x(40), 226])
    line(pen, fold, 4, [x(shoulder + 14), 168], [x(58), 236], [x(26), 286])
    line(pen, fold, 3, [x(shoulder - 8), 152], [x(34), 172], [x(14), 178])
  }
}

/** An arm that hangs, its wide cuff open below the hand. */
function hangingSleeve(pen: Pen, robe: string, trim: string, shoulder: number, side: number): void {
  const x = (value: number) => value * side
  // The hand comes before the sleeve, so that the cloth covers whatever they share. HAND is
  // mirrored by x like the sleeve itself.
  hand(pen, x(HAND[0]), HAND[1])
  shape(
    pen,
    `${x(shoulder - 4)} 78, ${x(shoulder + 20)} 94 ${x(shoulder + 28)} 160,
    ${x(shoulder + 40)} 210 ${x(shoulder + 56)} 262,
    ${x(shoulder + 46)} 318 ${x(shoulder + 20)} 330,
    ${x(shoulder + 16)} 262 ${x(shoulder - 2)} 236, ${x(shoulder - 14)} 170 ${x(shoulder - 4)} 78`,
  )
  cloth(pen, robe, 80, 330)
  pen.save()
  pen.clip()
  pen.strokeStyle = trim
  pen.lineWidth = 13
  pen.beginPath()
  pen.moveTo(x(shoulder + 58), 262)
  pen.quadraticCurveTo(x(shoulder + 48), 318, x(shoulder + 18), 330)
  pen.stroke()
  pen.restore()
  const fold = faint(blend(robe, '#17100c', 0.55), 0.55)
  line(pen, fold, 5, [x(shoulder + 8), 116], [x(shoulder + 12), 190], [x(shoulder + 34), 276])
  line(pen, fold, 4, [x(shoulder - 4), 150], [x(shoulder + 8), 200], [x(shoulder + 20), 300])
}

function hand(pen: Pen, x: number, y: number): void {
  pen.beginPath()
  pen.ellipse(x, y, 10, 15, 0, 0, 7)
  pen.fillStyle = '#eecba6'
  pen.fill()
  pen.strokeStyle = INK
  pen.lineWidth = 2
  pen.stroke()
  for (const down of [2, 7])
    line(pen, faint('#8a5432', 0.7), 1.6, [x - 7, y + down], [x, y + down + 2], [x + 7, y + down])
}

/**
 * Where a cut begins and how much of the figure it shows, in figure units: full runs from -92 to
 * 612, a little below the soles, half ends at 288 and head at 78.
 */
const CUTS: Record<string, { top: number; height: number }> = {
  full: { top: -92, height: 704 },
  half: { top: -92, height: 380 },
  head: { top: -94, height: 172 },
}

export const cutNames = Object.keys(CUTS)

/** `shape` says how much shows: full, half or head. */
export function person(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const { top, height: shown } = CUTS[recipe.shape ?? 'full']!
  pen.save()
  const scale = height / shown
  // Only the height sets the scale, so a narrow picture loses the sides. A full figure 352 high
  // gets scale 0.5 and a shift of 46, which puts -92 on the upper edge and 612 on the lower.
  pen.translate(width / 2, -top * scale)
  pen.scale(scale, scale)
  figure(pen, readLook(recipe.look ?? '', seed))
  pen.restore()
}
