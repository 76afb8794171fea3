/*
 * Builds the movies of the dice and of the prize chest. Each maker first names its pictures, then
 * adds parts that show them, with tracks written as "frame value easing" keys separated by commas.
 * Pictures are painted around their middle, so anything drawn from another origin is moved first.
 * The shaking ends with the cup upright at y -2, and the lifting begins with the same cup and
 * plate in just that pose, so the two can follow each other without a jump; change one end and the
 * other has to change too.
 */
import { dot, EVEN, INK, ink, patch, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { glow, rays, spark } from '../marks/light'
import type { MovieRecipe } from '../recipes'
import { reelBox, wheel } from './board'
import { die } from './pips'

/** Of red lacquer, upside down, so that it covers what was thrown; its rim lies at 0. */
function cup(pen: Pen): void {
  const lacquer = ramp(pen, -80, 0, 80, 0, '#7a2014', '#d2553a', '#a8321f', '#5a150c')
  patch(pen, '-66 -172, 0 -184, 66 -172, 76 -90, 88 0, 0 14, -88 0, -76 -90', lacquer, 5)
  for (const [y, reach] of [
    [-160, 68],
    [-18, 86],
  ] as const)
    ink(pen, [-reach, y, 0, y + 13, reach, y], 11, '#e0ba68', EVEN)
  ink(pen, '-44 -140, -50 -80, -54 -36', 9, 'rgba(255,240,214,.5)')
  dot(pen, 6, -86, 30, faintGold, 3, '#5a150c')
  ink(pen, '-8 -92, 6 -104, 20 -92', 5, '#5a150c')
  ink(pen, '-8 -78, 6 -66, 20 -78', 5, '#5a150c')
}
/**
 * It may stand below the cup that uses it, because that function runs only after the whole module
 * has loaded.
 */
const faintGold = '#ecc873'

const plate = (pen: Pen) => {
  soft(pen, 0, 10, 130, '#120806', 0.8, 1, 0.3)
  pen.save()
  // Turns the round plate into a flat oval: a radius of 122 is only about 37 in height.
  pen.scale(1, 0.3)
  dot(pen, 0, 0, 122, ramp(pen, 0, -120, 0, 120, '#f7dfa0', '#a9743a'), 8, INK)
  dot(pen, 0, -6, 106, ramp(pen, 0, -120, 0, 120, '#2a1810', '#5a3018'))
  pen.restore()
}

/** One die, or ten, are caught, shaken and put down. */
export function shaking(recipe: MovieRecipe): Figure {
  const dice = recipe.power ?? 1
  const figure = new Figure(40, 1).picture('plate', 270, 100, plate).picture('cup', 200, 220, (pen) => {
    pen.translate(0, 92)
    cup(pen)
  })
  // However many dice fly, at most four pictures are made; die 7 of ten borrows picture 7 % 4 = 3.
  // This keeps the texture small.
  const faces = Math.min(dice, 4)
  for (let i = 0; i < faces; i++)
    figure.picture(`die${i}`, 64, 64, (pen) => {
      pen.rotate(i)
      // Gives the faces 1, 3, 5 and again 1, each turned by another angle.
      die(pen, 46, 1 + ((i * 2) % 6))
    })
  figure.part('plate', 'plate', { y: 0 })
  for (let i = 0; i < dice; i++) {
    // Spreads the dice from -1 at the left to 1 at the right. A single die stays in the middle,
    // and asking for it first avoids dividing 0 by 0.
    const side = dice === 1 ? 0 : (i / (dice - 1) - 0.5) * 2
    // Delays of 0 to 4 frames, so that neighbours don't move as one: die 1 waits 3 frames, turns
    // downwards at 11, reaches the cup at 16 and is gone at 17. The latest is gone at 18, when the
    // shaking starts.
    const late = (i * 3) % 5
    figure.part(
      `fly${i}`,
      `die${i % faces}`,
      { x: side * 110, y: -30 },
      {
        x: `0 ${side * 120} out, ${8 + late} ${side * 40} in, ${13 + late} 0`,
        y: `0 -16 out, ${8 + late} ${-250 - ((i * 17) % 50)} in, ${13 + late} -120`,
        rotation: `0 0, ${13 + late} ${(i % 2 ? -1 : 1) * 540}`,
        alpha: `0 1, ${12 + late} 1, ${14 + late} 0`,
      },
    )
  }
  // At each of these frames the cup swings to the other side: 18 gives x 34, y -186 and a tilt of
  // 14, 20 gives -34, -150 and -14. They must stay before 31, where the fixed keys go on, since
  // the frames of a track have to rise.
  const shakes = [18, 20, 22, 24, 26, 28]
  figure.part(
    'cup',
    'cup',
    { pivot: [0.5, 0.92], y: -220, alpha: 0 },
    {
      alpha: '0 0, 6 0, 9 1, 40 1',
      x: `0 150 out, 12 0, 17 0, ${shakes.map((at, i) => `${at} ${i % 2 ? -34 : 34} inOut`).join(', ')}, 31 0`,
      y: `0 -260 inOut, 12 -150, ${shakes.map((at, i) => `${at} ${i % 2 ? -150 : -186} inOut`).join(', ')}, 31 -190 in, 36 -2 out, 38 -8 in, 40 -2`,
      rotation: `0 -40 out, 12 -12, ${shakes.map((at, i) => `${at} ${i % 2 ? -14 : 14} inOut`).join(', ')}, 31 0`,
    },
  )
  return figure
}

/** The cup is lifted; where the light is brightest the result can be read. */
export function lifting(_recipe: MovieRecipe): Figure {
  // The label falls on frame 14, where the glow reaches its full strength and the cup begins to
  // fade; by 20 the cup is gone.
  return new Figure(40, 1)
    .label('show', 14)
    .picture('plate', 270, 100, plate)
    .picture('cup', 200, 220, (pen) => {
      // Puts the rim at 202 of the 220 units of height, which is about the pivot of 0.92, so the
      // cup tilts on its rim and not around its middle.
      pen.translate(0, 92)
      cup(pen)
    })
    .picture('rays', 420, 420, rays(210, '#ffd47a', 16), 2)
    .picture('glow', 300, 300, glow(150, '#ffdf9a'), 4)
    .part('plate', 'plate', { y: 0 })
    .part(
      'glow',
      'glow',
      { y: -60, blend: 'add', alpha: 0 },
      { alpha: '0 0, 4 0 out, 14 1 inOut, 40 0.5', scale: '4 0.4 out, 16 1.3' },
    )
    .part(
      'rays',
      'rays',
      { y: -236, blend: 'add', alpha: 0 },
      { alpha: '0 0, 9 0 out, 16 0.9 inOut, 40 0.6', scale: '9 0.3 out, 18 1', rotation: '0 0, 40 40' },
    )
    .part(
      'cup',
      'cup',
      { pivot: [0.5, 0.92], y: -2 },
      {
        rotation: '0 0 inOut, 3 -5 inOut, 6 4 inOut, 8 0 out, 18 26',
        x: '0 0, 8 0 out, 20 170',
        y: '0 -2, 8 -2 out, 20 -190',
        alpha: '0 1, 14 1, 20 0',
      },
    )
}

/** By the row that they light: the size, and how far they lie from where they belong, as cells move them there. */
const lights: [size: number, x: number, y: number][] = [
  [140, 0, 8],
  [140, -10, 8],
  [114, 0, 0],
  [108, 0, 0],
  [102, 0, 0],
  [102, 0, 0],
  [178, 0, -45],
]
/**
 * The last row is the round sign in the middle of the table, and as powers count from 1 its power
 * equals the number of rows.
 */
const MIDDLE = lights.length

/** The light on one of the places; it stays until somebody hides it. */
export function picked({ power = 1 }: MovieRecipe): Figure {
  // Power 4 reads row 3, a light of 108. Powers outside 1 to 7 have no row, and taking one apart
  // would throw.
  const [size, x, y] = lights[power - 1]!
  const half = size / 2
  const isRound = power === MIDDLE
  const frame = (pen: Pen) => {
    // Wide and dim first, thin and white last, so the line seems to glow from within.
    for (const [line, colour] of [
      [14, 'rgba(255,178,70,.55)'],
      [7, '#ffe9a8'],
      [3, '#ffffff'],
    ] as const) {
      pen.beginPath()
      // Squashed by the same 0.78 as the sign on the board. An end angle of 7 is more than a full
      // turn, so the ring closes.
      if (isRound) pen.ellipse(0, 0, half - 6, (half - 6) * 0.78, 0, 0, 7)
      else pen.roundRect(-half + 6, -half + 6, size - 12, size - 12, 16)
      pen.strokeStyle = colour
      pen.lineWidth = line
      pen.stroke()
    }
  }
  return new Figure(12, 1)
    .picture('frame', size + 20, size + 20, frame, 1.25)
    .picture('glow', size * 1.5, size * 1.5, glow(size * 0.75, '#ffc45a'), 4)
    .part('glow', 'glow', { x, y, blend: 'add' }, { alpha: '0 0.2 out, 3 1 inOut, 12 0.75' })
    .part('frame', 'frame', { x, y }, { alpha: '0 0.4 out, 3 1', scale: '0 1.12 out, 5 1' })
}

/** A wheel that turns for ever. */
export function turning({ size = 150 }: MovieRecipe): Figure {
  // The last key is a full turn and looks like the first, so no jump shows when it starts again.
  return new Figure(60, 0, 30)
    .picture('wheel', size, size, (pen) => wheel(pen, size), 1.25)
    .part('wheel', 'wheel', {}, { rotation: '0 0, 60 360' })
}

/** The great chest rises, shakes and opens its window. */
export function opening(_recipe: MovieRecipe): Figure {
  return new Figure(30, 1)
    .picture('box', 700, 470, (pen) => {
      // The chest is drawn from its corner, so the origin goes back by half of 700 and half of
      // 470.
      pen.translate(-350, -235)
      reelBox(pen, 700, 470)
      // The closed doors cover the window except for a dark edge of 14 on each side.
      polygon(pen, '60 60, 640 60, 640 410, 60 410', ramp(pen, 0, 60, 0, 410, '#8a2c1c', '#4a140c'), 4)
      for (const x of [350]) ink(pen, [x, 62, x, 408], 7, '#e0ba68', EVEN)
      dot(pen, 350, 235, 44, ramp(pen, 0, 190, 0, 280, '#f7dfa0', '#a9743a'), 5)
    })
    .picture('glow', 560, 560, glow(280, '#ffd47a'), 4)
    .picture('spark', 40, 40, spark(18, '#ffe9a8'))
    .part(
      'box',
      'box',
      {},
      {
        scale: '0 0.5 out, 8 1.04 inOut, 11 1, 26 1.06',
        rotation: '12 0, 14 -2, 16 2, 18 -2, 20 2, 22 0',
        alpha: '0 0, 3 1, 24 1, 30 0',
      },
    )
    .part(
      'glow',
      'glow',
      { blend: 'add', alpha: 0 },
      { alpha: '0 0, 18 0 in, 25 1 out, 30 0', scale: '18 0.4, 30 1.3' },
    )
}
