/*
 * Paints a lake at night below the edge of a boarded floor. Water, moonlight and fish come first,
 * then leaves, flowers and floating lamps, and last the boards with their shadow and two standing
 * lanterns, so that nearer things cover farther ones. The places of leaves, flowers and lamps are
 * fixed numbers that reach to x 678; only the moonlight, the boards and the right lantern follow
 * the width.
 */
import { EVEN, ink, local, patch, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { koi } from '../house/stonework'
import { lantern } from '../land/lantern'

/** Room for the lanterns' light; the rest is measured from there. */
const GLOW = 30
/** Above it lanterns stand on the boards. */
const EDGE = 74
/**
 * Here and in the two lists below, x and y count from the moved origin, 30 below the picture's
 * top; the third number is a size or a scale.
 */
const LAMPS = [
  [150, 186, 0.8],
  [318, 282, 1],
  [566, 196, 0.86],
  [238, 392, 1.1],
] as const
/** From the middle to the corners they grow thicker. */
const LEAVES = [
  [30, 196, 40],
  [88, 268, 52],
  [16, 314, 62],
  [132, 348, 48],
  [60, 404, 70],
  [664, 214, 44],
  [606, 288, 50],
  [678, 318, 60],
  [548, 372, 54],
  [640, 412, 72],
  [430, 424, 46],
] as const
/**
 * They are painted after the leaves and before the lamps, so a flower may lie on a leaf, and a
 * lamp's light falls over both.
 */
const FLOWERS = [
  [96, 300, 0.9],
  [612, 330, 1],
  [30, 366, 0.7],
] as const

/** Where the hall's boards end: the lake at night, with lotus and the guests' floating lamps. */
export function lakeside(pen: Pen, width: number, whole: number): void {
  const height = whole - GLOW
  pen.translate(0, GLOW)
  pen.fillStyle = ramp(pen, 0, EDGE, 0, height, '#122f3b', [0.3, '#1c4a58'], '#0d2833')
  pen.fillRect(0, EDGE, width, height - EDGE)
  moonlight(pen, width * 0.62, 250)
  koi(pen, 326, 152, 0.3, 1)
  koi(pen, 470, 352, -2.7, 0)
  for (const [x, y, size] of LEAVES) leaf(pen, x, y, size)
  for (const [x, y, scale] of FLOWERS) flower(pen, x, y, scale, ['#f9d5d0', '#e48a96'])
  for (const [x, y, scale] of LAMPS) lamp(pen, x, y, scale)
  const lacquer = ramp(pen, 0, EDGE, 0, EDGE + 26, '#c2452c', '#7a2016', '#3c0f0c')
  // The boards' shadow fades out over the 30 units below them, from 100 to 130. It has to come
  // after the lamps, or they would shine through it.
  pen.fillStyle = ramp(pen, 0, EDGE + 26, 0, EDGE + 56, 'rgba(4,10,14,.8)', 'rgba(4,10,14,0)')
  pen.fillRect(0, EDGE + 26, width, 30)
  polygon(pen, [-4, EDGE, width + 4, EDGE, width + 4, EDGE + 26, -4, EDGE + 26], lacquer, 2.4)
  ink(pen, [-4, EDGE + 6, width + 4, EDGE + 6], 3, '#e9bf62', EVEN)
  for (const x of [64, width - 64]) lantern(pen, x, 40, 17, true)
}

function moonlight(pen: Pen, x: number, y: number): void {
  soft(pen, x, y, 1, '#f6e7b4', 0.5, 150, 76)
  // Eleven strokes, 13 apart, make the broken reflection. They are widest in the middle: half is
  // 52 for i = 0 and 52 - 40 = 12 for i = 5 or -5. Odd ones move 7 to the right and even ones 6 to
  // the left, negative i included, since -5 % 2 is -1 and counts as true.
  for (let i = -5; i <= 5; i++) {
    const half = 52 - i * i * 1.6
    const shift = i % 2 ? 7 : -6
    ink(
      pen,
      [x - half + shift, y + i * 13, x, y + i * 13 + 3, x + half + shift, y + i * 13],
      6,
      'rgba(255,240,196,.5)',
    )
  }
}

function leaf(pen: Pen, x: number, y: number, size: number): void {
  // The turn comes from x alone, so neighbours look different without a seed; a leaf that is moved
  // sideways also turns.
  const turn = x * 0.7
  soft(pen, x, y + 8, 1, '#06161c', 0.7, size * 1.2, size * 0.6)
  pen.beginPath()
  // The arc covers 5.9 of the 6.28 radians of a whole turn. The line back to the middle then cuts
  // the leaf's notch, about 22 degrees wide, in the direction of `turn`.
  pen.ellipse(x, y, size, size * 0.52, 0, turn + 0.2, turn + 6.1)
  pen.lineTo(x, y)
  pen.closePath()
  pen.fillStyle = ramp(pen, x - size, y - size / 2, x + size, y + size / 2, '#5f9a72', '#2f6a58', '#1c4a44')
  pen.fill()
  pen.strokeStyle = '#0e2622'
  pen.lineWidth = 2
  pen.stroke()
  // Seven veins, 45 degrees apart. The eighth would run into the notch and is left out.
  for (let vein = 1; vein < 8; vein++) {
    const way = turn + (vein * Math.PI) / 4
    ink(
      pen,
      [x, y, x + Math.cos(way) * size * 0.86, y + Math.sin(way) * size * 0.44],
      1.8,
      'rgba(190,224,170,.4)',
      { from: 1 },
    )
  }
}

/** Petals from the outer ones to the one in the middle. */
function flower(pen: Pen, x: number, y: number, scale: number, [light, dark]: [string, string]): void {
  local(pen, x, y, scale, () => {
    // Each petal is painted over the one before it, so the upright one must stay last. Saving and
    // restoring keeps the angles from adding up.
    for (const angle of [-1.25, 1.25, -0.8, 0.8, -0.38, 0.38, 0]) {
      pen.save()
      pen.rotate(angle)
      patch(pen, '0 4, -12 -20, 0 -52, 12 -20', ramp(pen, 0, 0, 0, -52, light, dark), 1.8)
      pen.restore()
    }
  })
}

/**
 * The bright heart comes after the petals so that it seems to burn inside them; the wide glow and
 * the reflection lie beneath.
 */
function lamp(pen: Pen, x: number, y: number, scale: number): void {
  soft(pen, x, y - 10, 92 * scale, '#ffb04a', 0.8)
  soft(pen, x, y + 26, 1, '#ffc070', 0.7, 18 * scale, 34 * scale)
  flower(pen, x, y, scale * 0.66, ['#fff0b0', '#e8643a'])
  soft(pen, x, y - 12 * scale, 17 * scale, '#fffbe0', 1)
}
