/*
 * Paints a large arms coffer, open or closed, as layers from back to front. When open, the raised
 * lid, a glow and the arms come before the boards, whose front hides their lower ends; when
 * closed, the lid comes after the boards instead. Rim and lock follow in both cases and cover the
 * seam. Lid outline, highlight and bands take their height from one curve, so they keep fitting
 * when its size changes.
 */
import { dot, EVEN, INK, ink, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { faint } from '../palette'
import type { PictureRecipe } from '../recipes'
import { paintThing } from './paint'

/** Half as wide as the lid, and how high it rises above the rim. */
const LID = { half: 116, rise: 92 }
/**
 * The height where lid and boards meet. With y growing downward, the closed lid rises from here to
 * -102 and the boards go down to 100.
 */
const RIM = -10
/**
 * Shared by boards and lid, so the straps run on across the seam.
 */
const BANDS = [-70, 70]

/**
 * The light tone lies at the first x. Callers pass the right end first, which puts the light on
 * the right.
 */
const gold = (pen: Pen, left: number, right: number) =>
  ramp(pen, left, 0, right, 0, '#f6dd98', [0.4, '#d3a24a'], '#7d5422')

/** How far the lid rises at this distance from its middle. */
const vault = (x: number, rise: number): number =>
  RIM - rise * (1 - Math.min(1, Math.abs(x) / LID.half) ** 2.9) ** 0.4

/**
 * Samples the curve in 24 equal steps and returns a flat list of x and y. With rise 92 the height
 * is -102 in the middle, about -93 at x 70 and back at -10 at 116. The clamp inside the curve
 * keeps x beyond the lid on the rim instead of yielding NaN.
 */
const arch = (from: number, to: number, rise: number): number[] =>
  Array.from({ length: 25 }, (_, i) => {
    const x = from + ((to - from) * i) / 24
    return [x, vault(x, rise)]
  }).flat()

/** Of the lid, from the light to the shade. */
const LACQUERS = {
  red: ['#d85a40', '#a8321f', '#641a12'],
  gold: ['#f8d98a', '#cf9a3e', '#7c5018'],
} as const
/**
 * Follows the keys of the table above. A further lacquer would also need a look at the thread
 * colour in the lid and at the choice in the picture routine, which both tell gold from everything
 * else.
 */
type Lacquer = keyof typeof LACQUERS

/** A case for arms, as large as a person's half: boards, gilded bands, a lacquered lid. Its middle lies at 0, 0. */
export function coffer(pen: Pen, isOpen: boolean, lacquer: Lacquer = 'red'): void {
  soft(pen, 0, 102, 1, '#1a0e08', 0.7, 140, 16)
  if (isOpen) {
    raisedLid(pen)
    soft(pen, 0, RIM - 20, 1, '#fff0b0', 1, 120, 60)
    // The arms are large enough to reach below the rim; the boards painted afterwards cover that
    // part, so they seem to stand inside.
    paintThing(pen, 'sword', 44, -44, 130)
    paintThing(pen, 'helmet', -34, -28, 112)
  }
  boards(pen)
  if (!isOpen) lid(pen, lacquer)
  // Spans y -18 to -1 and so hides the seam, whether the lid is closed or raised.
  polygon(pen, [-120, RIM - 8, 120, RIM - 8, 118, RIM + 9, -118, RIM + 9], gold(pen, 120, -120), 2.8)
  ink(pen, [-116, RIM - 4, 116, RIM - 4], 1.8, faint('#fff6d8', 0.8), EVEN)
  dot(pen, 0, 8, 24, gold(pen, 24, -24), 3)
  dot(pen, 0, 8, 17, ramp(pen, 10, -8, -10, 24, '#e9c070', '#9a6c2c'), 1.6)
  dot(pen, 0, 5, 4.4, INK)
  polygon(pen, [-2, 6, 2, 6, 3.6, 17, -3.6, 17], INK)
}

/** The same as a picture, closed. */
export function cofferPicture(pen: Pen, width: number, height: number, { colour }: PictureRecipe): void {
  pen.translate(width / 2, height / 2)
  // Width alone sets the size, with 290 units across: a picture 580 wide doubles everything.
  // Height merely centres it.
  pen.scale(width / 290, width / 290)
  coffer(pen, false, colour === 'gold' ? 'gold' : 'red')
}

function boards(pen: Pen): void {
  polygon(
    pen,
    [-112, RIM, 112, RIM, 107, 100, -107, 100],
    ramp(pen, 0, RIM, 0, 100, '#b26c40', '#8a4b2a', '#552a18'),
    3.2,
  )
  for (const y of [24, 56]) {
    // A dark line with a paler one 2.4 below it reads as a groove between two boards.
    ink(pen, [-109, y, 109, y], 2.2, faint('#2a1208', 0.8), EVEN)
    ink(pen, [-109, y + 2.4, 109, y + 2.4], 1.2, faint('#f0b888', 0.4), EVEN)
  }
  for (const [x, y, long] of [
    [-100, 8, 30],
    [-40, 38, 40],
    [34, 14, 24],
    [88, 42, 14],
    [-98, 70, 20],
    [20, 66, 34],
  ])
    ink(pen, [x, y, x + long / 2, y + 2, x + long, y], 1.6, faint('#2a1208', 0.4))
  for (const x of BANDS) band(pen, x, [x - 11, RIM, x + 11, RIM, x + 10, 100, x - 12, 100], [38, 70])
  polygon(pen, [-110, 84, 110, 84, 109, 102, -109, 102], gold(pen, 110, -110), 2.6)
  for (let x = -96; x <= 96; x += 24) dot(pen, x, 93, 3, '#fbe8b0', 1.2, '#6a4418')
}

function lid(pen: Pen, lacquer: Lacquer): void {
  const { half, rise } = LID
  const [light, own, shade] = LACQUERS[lacquer]
  // The thread has to stand out from the lacquer, so gold gets a dark red one.
  const thread = lacquer === 'gold' ? '#7a2418' : '#ecc873'
  polygon(pen, arch(-half, half, rise), ramp(pen, 70, RIM - rise, -50, RIM, light, [0.45, own], shade), 3.4)
  // The same curve with 9 less rise, so the shine follows the lid just inside its edge.
  ink(pen, arch(-84, 96, rise - 9), 4, faint('#ffd8b8', 0.5))
  // A cloud, drawn with a thin brush.
  for (const side of [-1, 1]) {
    ink(pen, [side * 4, -42, side * 22, -32, side * 42, -42, side * 36, -58, side * 24, -52], 2.6, thread)
    ink(pen, [side * 2, -62, side * 14, -74, side * 24, -66, side * 16, -58], 2.4, thread)
  }
  // The top of the strap is cut from the lid's own curve between its two sides, so it neither
  // sticks out nor falls short.
  for (const x of BANDS) band(pen, x, [x - 11, RIM, ...arch(x - 11, x + 11, rise), x + 11, RIM], [-36, -62])
}

/** From within: it leans back, and shows its lining. */
function raisedLid(pen: Pen): void {
  const { half, rise } = LID
  polygon(pen, arch(-half, half, rise + 34), gold(pen, half, -half), 3.4)
  pen.save()
  // The lining is the same arch made smaller, which leaves a gold edge of about 9 units at the
  // sides. The restore afterwards keeps the glow and the arms at full size.
  pen.translate(0, -4)
  pen.scale(0.92, 0.93)
  polygon(pen, arch(-half, half, rise + 34), ramp(pen, 0, -130, 0, RIM, '#5a1810', '#8e2c1c', '#e08a50'), 2)
  pen.restore()
}

function band(pen: Pen, x: number, shape: number[], studs: number[]): void {
  polygon(pen, shape, gold(pen, x + 11, x - 11), 2.4)
  for (const y of studs) dot(pen, x, y, 3.6, '#fbe8b0', 1.4, '#6a4418')
}
