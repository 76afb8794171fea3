/*
 * Paints one of several dishes, picked by the recipe's shape. `dish` moves and scales the pen
 * once, and the painters then work in fixed units around 0, 0, the middle of the plate or the
 * mouth of the bowl. They paint from back to front, vessel, food, then highlights and vapour, so
 * the order of calls decides what covers what. Scattered details come from `random` with a
 * constant argument, and the seed of the other picture kinds is not used.
 */
import { dot, EVEN, INK, ink, patch, polygon, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import type { Pen } from '../canvas'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { vapour } from './steam'

type Fill = string | CanvasGradient

function ellipse(pen: Pen, x: number, y: number, wide: number, high: number, fill: Fill, line = 0): void {
  pen.beginPath()
  pen.ellipse(x, y, wide, high, 0, 0, 7)
  pen.fillStyle = fill
  pen.fill()
  if (!line) return
  pen.strokeStyle = INK
  pen.lineWidth = line
  pen.stroke()
}

/** White porcelain with a blue rim, seen a little from above. */
function porcelain(pen: Pen, wide: number, high: number): void {
  soft(pen, 0, high * 0.8, 1, '#12060a', 0.7, wide * 1.15, high * 0.7)
  // The same ellipse 5 lower, in a darker colour: the white one covers all but a crescent at the
  // front, which reads as the thickness of the plate.
  ellipse(pen, 0, 5, wide, high, '#8fa6b4', 2.2)
  ellipse(pen, 0, 0, wide, high, ramp(pen, wide, -high, -wide, high, '#ffffff', '#eef1ec', '#b4c4cc'), 2.2)
  pen.beginPath()
  pen.ellipse(0, 0, wide * 0.93, high * 0.9, 0, 0, 7)
  pen.strokeStyle = '#3f6f9c'
  pen.lineWidth = 2.4
  pen.stroke()
}

/** A deep bowl: its mouth lies at 0, 0. */
function basin(pen: Pen, wide: number, deep: number): void {
  soft(pen, 0, deep, 1, '#12060a', 0.7, wide * 0.95, deep * 0.3)
  // The foot goes before the body, which hides its upper edge: with deep 58 the foot starts at
  // 48.7 and the body reaches down to 52.2.
  polygon(
    pen,
    [-wide * 0.42, deep, wide * 0.42, deep, wide * 0.38, deep * 0.84, -wide * 0.38, deep * 0.84],
    '#9db0bc',
    2,
  )
  // The upper edge is a straight line at 0. The callers lay an ellipse of broth, 2 narrower at
  // each side, over it to make the round mouth.
  patch(
    pen,
    [
      -wide,
      0,
      wide,
      0,
      wide * 0.86,
      deep * 0.5,
      wide * 0.44,
      deep * 0.9,
      -wide * 0.44,
      deep * 0.9,
      -wide * 0.86,
      deep * 0.5,
    ],
    ramp(pen, wide, 0, -wide, deep, '#ffffff', '#eef1ec', '#93a9b6'),
    2.6,
  )
  // Each pair holds a height and the share of the width that the wall still has there, so the blue
  // bands end at the wall. Their middle hangs 0.18 of the depth lower, which makes the bowl look
  // round.
  for (const [y, part] of [
    [0.36, 0.9],
    [0.62, 0.68],
  ] as const)
    ink(
      pen,
      [-wide * part, deep * y, 0, deep * (y + 0.18), wide * part, deep * y],
      4,
      'rgba(63,111,156,.75)',
      { from: 0.5, to: 0.5 },
    )
}

function greens(pen: Pen, x: number, y: number, turn: number): void {
  // The leaf is drawn from its root at 0, 0 towards the right, then placed by shift and turn.
  // Without save and restore the next leaf would start from this one's position.
  pen.save()
  pen.translate(x, y)
  pen.rotate(turn)
  const leaf = ramp(pen, 30, -10, 0, 8, '#b9dc7a', '#4f9a4a', '#1f5a34')
  patch(pen, '0 0, 5 -9, 20 -12, 31 -4, 29 6, 16 9, 4 6', leaf, 1.6)
  ink(pen, '0 0, 12 -1, 27 -2', 4.4, '#eef6d4', { from: 1 })
  pen.restore()
}

/** Noodles in clear broth, with half an egg. */
function noodles(pen: Pen): void {
  basin(pen, 74, 58)
  ellipse(pen, 0, 0, 72, 25, ramp(pen, 40, -20, -40, 24, '#ffe9ae', '#e9a94e', '#b8702a'), 2.6)
  // The noodles take the first 15 draws and the green rings the rest, so one more draw in the
  // first loop would move every ring.
  const chance = random(6)
  for (let i = 0; i < 15; i++) {
    const y = -13 + i * 1.9
    // Follows the oval of the bowl: at y = -13 the noodle reaches 45 to each side, near the middle
    // 56. The floor of 0.12 keeps the root real if y ever goes past 22.
    const reach = 56 * Math.sqrt(Math.max(0.12, 1 - (y / 22) ** 2))
    const sway = (chance() - 0.5) * 7
    // The sway goes up at one inner point and down at the other, so the noodle bends both ways
    // while its ends stay put.
    const way = [-reach, y, -reach * 0.3, y - 5 + sway, reach * 0.35, y + 3 - sway, reach, y - 1]
    // A wider brown stroke under the light one leaves an edge. Both are drawn before the next
    // noodle, so that each lies over the one before.
    ink(pen, way, 4.6, 'rgba(150,96,34,.8)', EVEN)
    ink(pen, way, 3, i % 3 ? '#fff0c0' : '#ffe29a', EVEN)
  }
  greens(pen, -50, 2, -0.5)
  greens(pen, -44, 9, 0.1)
  pen.save()
  pen.translate(34, -5)
  pen.rotate(-0.2)
  ellipse(pen, 0, 0, 19, 13, '#fffdf4', 2)
  ellipse(pen, 1, -1, 10, 7, ramp(pen, 8, -6, -8, 6, '#ffc04a', '#e8731e'), 1.2)
  dot(pen, 4, -4, 2.2, 'rgba(255,255,240,.9)')
  pen.restore()
  for (let i = 0; i < 14; i++) {
    const [x, y] = [-24 + chance() * 66, -14 + chance() * 26]
    dot(pen, x, y, 3.2, i % 2 ? '#7fbf4c' : '#4f9a3a', 1, 'rgba(30,60,20,.8)')
    dot(pen, x, y, 1.2, '#e4f4b4')
  }
  // The chopsticks come after the food and lie across the rim. The coloured stroke is thinner and
  // 1 shorter at each end, so the dark one shows all around.
  for (const y of [-26, -20]) {
    ink(pen, [10, y, 90, y - 24], 5, INK, EVEN)
    ink(pen, [11, y, 89, y - 24], 3, '#c2552e', EVEN)
  }
  vapour(pen, -14, -22, 70)
}

/** Belly pork: skin, fat, meat, fat, meat, and sauce that runs down. */
function pork(pen: Pen): void {
  porcelain(pen, 74, 28)
  ellipse(pen, 0, -1, 56, 19, ramp(pen, 0, -18, 0, 16, '#c9642a', '#6f1f0e'))
  // The leaves go down before the meat, so the cubes hide their roots and only the tips look out.
  for (const [x, y, turn] of [
    [-40, 8, 2.7],
    [40, 8, 0.4],
    [-48, -6, 3.3],
    [48, -6, -0.2],
    [0, 17, 1.5],
  ] as const)
    greens(pen, x, y, turn)
  const cube = (x: number, y: number) => {
    pen.save()
    const sides = [
      x - 17,
      y - 3,
      x + 15,
      y - 3,
      x + 17.5,
      y + 9,
      x + 15,
      y + 21,
      x - 15,
      y + 21,
      x - 18,
      y + 9,
    ]
    patch(pen, sides, '#9a3416', 2.6)
    // Clips to the path that patch has just left on the pen, so nothing may start a new path
    // between the two calls. The layers below run to 19 on each side and are cut off at the cube's
    // edge.
    pen.clip()
    for (const [at, high, colour] of [
      [5, 5, '#f9d9a2'],
      [10.5, 5, '#b34a22'],
      [15, 3.6, '#f3c48a'],
      [19, 4, '#8f3014'],
    ] as const)
      ink(pen, [x - 19, y + at - 1, x, y + at + 1, x + 19, y + at - 1], high, colour, EVEN)
    soft(pen, x - 16, y + 18, 18, '#3a0c04', 0.7)
    pen.restore()
    // Drawn after restore has lifted the clip, since the skin rises above the sides. The point at
    // x + 3, y + 9 is a drop of sauce that hangs over the front.
    const skin = [
      x - 19,
      y,
      x - 14,
      y - 9,
      x - 1,
      y - 13,
      x + 14,
      y - 10,
      x + 19.5,
      y - 1,
      x + 13,
      y + 4,
      x + 7,
      y + 3,
      x + 3,
      y + 9,
      x - 2,
      y + 4,
      x - 13,
      y + 4,
    ]
    patch(pen, skin, ramp(pen, x + 16, y - 12, x - 14, y + 4, '#ffa64e', '#c2481a', '#6f1a0a'), 2.2)
    ink(pen, [x - 5, y - 8, x + 4, y - 9.5, x + 12, y - 6], 3.4, 'rgba(255,248,224,.92)')
    dot(pen, x + 4, y + 4, 1.5, 'rgba(255,236,200,.9)')
  }
  // From back to front: two behind, three before them, and the last on top, where it overlaps the
  // two at the back.
  for (const [x, y] of [
    [-20, -20],
    [19, -20],
    [-37, -2],
    [0, -1],
    [37, -2],
    [0, -39],
  ] as const)
    cube(x, y)
  vapour(pen, 0, -44, 62)
}

/** A fish with head and tail raised; between them its flesh stands up in golden grains. */
function fish(pen: Pen): void {
  porcelain(pen, 84, 27)
  ellipse(pen, 0, 2, 66, 18, ramp(pen, 0, -16, 0, 18, '#ff9a4a', '#b8321a'))
  const crisp = (x0: number, y0: number, x1: number, y1: number) =>
    ramp(pen, x0, y0, x1, y1, '#ffdc86', '#f08a30', '#b03a18')
  const tail = '48 2, 56 -20, 52 -44, 64 -36, 78 -52, 80 -34, 94 -32, 78 -14, 62 4'
  patch(pen, tail, crisp(84, -52, 52, 4), 2.4)
  for (const rib of ['58 -8, 62 -24, 60 -38', '62 -6, 70 -24, 77 -42', '66 -6, 76 -18, 86 -29'])
    ink(pen, rib, 2, 'rgba(120,30,8,.7)')
  // A dark body under the grains, so that the gaps between them look deep. It also covers the root
  // of the tail.
  patch(pen, '-42 12, -44 -14, -24 -36, 6 -43, 36 -34, 56 -12, 54 10, 8 19', '#8f2410', 2.6)
  const chance = random(4)
  for (let row = 0; row < 6; row++)
    for (let i = 0; i < 11; i++) {
      // Odd rows move by half a step, so the grains sit in the gaps of the row above, as scales
      // do.
      const t = (i + (row % 2) * 0.5) / 11
      const arch = Math.sin(t * 3.14)
      // The back is a sine arch, and the rows lie 4.2 apart at the ends but 8.82 in the middle.
      // Row 1, grain 5 has t = 0.5 and arch = 1, which puts it at 8, -29.18.
      const [x, y] = [-41 + t * 98, -9 - arch * 29 + row * 8.4 * (0.5 + arch * 0.55)]
      const grain = [x - 6.6, y + 2, x - 3, y - 7, x + 3, y - 8, x + 6.6, y + 1, x + 1, y + 7]
      patch(pen, grain, crisp(x + 4, y - 8, x - 4, y + 7), 1.3, '#7a1c0c')
    }
  for (const run of [
    '-34 -14, -16 -24, -9 -2, 2 -20, 16 -24, 21 -2, 36 -16, 44 -4',
    '-24 -28, 4 -36, 30 -28',
    '-30 -4, -24 6, -20 10',
  ])
    ink(pen, run, 11, 'rgba(204,36,14,.74)', { from: 0.5, to: 0.3 })
  for (const shine of ['-24 -20, -12 -24, -4 -22', '6 -24, 16 -25, 24 -20', '-6 -36, 4 -38, 14 -36'])
    ink(pen, shine, 2.8, 'rgba(255,250,226,.92)')
  // The head comes after grains and sauce because it has to cover the front end of the body.
  const head = '-34 8, -32 -18, -42 -36, -58 -47, -78 -52, -86 -45, -76 -40, -88 -33, -80 -21, -66 -8, -52 8'
  patch(pen, head, crisp(-44, -48, -80, 4), 2.6)
  ink(pen, '-46 -36, -38 -20, -44 -2', 3, 'rgba(110,24,8,.75)')
  ink(pen, '-54 -28, -48 -18, -52 -8', 2, 'rgba(110,24,8,.5)')
  dot(pen, -65, -38, 3.8, '#ffe9b0', 1.8)
  dot(pen, -65.4, -38, 2.4, INK)
  for (let i = 0; i < 16; i++)
    dot(
      pen,
      -56 + chance() * 118,
      4 + chance() * 14,
      3.3,
      i % 3 ? '#8fc25a' : '#fff0c4',
      1,
      'rgba(40,60,20,.8)',
    )
  vapour(pen, 0, -50, 60)
}

/** Great meatballs under orange roe, in a tureen with their greens. */
function meatballs(pen: Pen): void {
  basin(pen, 84, 52)
  ellipse(pen, 0, 0, 82, 27, ramp(pen, 40, -22, -40, 26, '#fff0c0', '#eec068', '#b98038'), 2.6)
  for (const [x, y, turn] of [
    [-56, 4, 2.9],
    [56, 3, 0.2],
    [-20, 15, 2.2],
    [26, 15, 0.7],
  ] as const)
    greens(pen, x, y, turn)
  const chance = random(12)
  const ball = (x: number, y: number, radius: number) => {
    // The bright centre lies up and to the right, the same side from which the ramps of bowl and
    // broth are lit.
    const meat = pen.createRadialGradient(x + radius * 0.35, y - radius * 0.45, 2, x, y, radius)
    meat.addColorStop(0, '#fff2d2')
    meat.addColorStop(0.45, '#eebd86')
    meat.addColorStop(1, '#a45c34')
    dot(pen, x, y, radius, meat, 2.6)
    for (let i = 0; i < 12; i++) {
      // A fleck's centre stays within 0.8 of the radius, and it is 4 long to each side: on a ball
      // of 25 it ends at 24 at most, inside the outline.
      const [turn, far] = [chance() * 6.28, chance() * radius * 0.8]
      const [at, up] = [x + Math.cos(turn) * far, y + Math.sin(turn) * far]
      ink(pen, [at - 4, up, at, up + 1.6, at + 4, up], 1.7, 'rgba(130,64,34,.5)')
    }
    const roe = [
      x - radius * 0.62,
      y - radius * 0.5,
      x - radius * 0.3,
      y - radius * 0.92,
      x + radius * 0.3,
      y - radius,
      x + radius * 0.66,
      y - radius * 0.55,
      x + radius * 0.3,
      y - radius * 0.3,
      x,
      y - radius * 0.42,
      x - radius * 0.3,
      y - radius * 0.22,
    ]
    patch(pen, roe, ramp(pen, x + radius, y - radius, x - radius, y, '#ffc04a', '#f07a1e', '#b8400e'), 1.8)
    for (let i = 0; i < 7; i++)
      dot(pen, x - radius * 0.4 + i * radius * 0.14, y - radius * (0.62 + (i % 3) * 0.1), 2.4, '#ffe08a')
  }
  // The larger ball comes last, since it lies over both others. Each ball takes 24 draws from the
  // shared `chance`, so another order would also change their flecks.
  ball(-34, -13, 25)
  ball(36, -14, 25)
  ball(1, -29, 27)
  vapour(pen, 2, -56, 52)
}

/** The jar over whose smell monks jump the wall, and a first bowl of it. */
function jar(pen: Pen): void {
  // The warm glow has to be first, as it lies behind the jar and everything beside it.
  soft(pen, 0, -30, 96, '#ffd070', 0.75)
  soft(pen, 0, 26, 1, '#12060a', 0.7, 88, 16)
  const clay = ramp(pen, 44, -56, -44, 24, '#e6a468', '#8f4526', '#3f160c')
  patch(pen, '-24 -58, 24 -58, 30 -46, 46 -26, 44 6, 26 25, -26 25, -44 6, -46 -26, -30 -46', clay, 3)
  ellipse(pen, 0, -58, 27, 9, ramp(pen, 0, -67, 0, -49, '#5f2412', '#ffc65a'), 2.6)
  for (const [x, y, colour] of [
    [-11, -59, '#fff0c4'],
    [4, -61, '#d9822e'],
    [14, -57, '#f6d9a0'],
    [-2, -55, '#8fb85a'],
  ] as const)
    dot(pen, x, y, 5, colour, 1.4)
  for (const cord of ['-32 -46, 0 -38, 32 -46', '-34 -42, 0 -34, 34 -42']) {
    ink(pen, cord, 5, INK, EVEN)
    ink(pen, cord, 3, '#e0b560', EVEN)
  }
  polygon(pen, '-13 -26, 13 -26, 13 4, -13 4', '#c2351f', 2)
  write(pen, '福', 0, -10, 22, '#ffe6a8', { font: 'Brush' })
  ink(pen, '28 -44, 40 -24, 36 0', 5, 'rgba(255,240,206,.5)')
  pen.save()
  pen.translate(58, 10)
  pen.rotate(-0.5)
  ellipse(pen, 0, 0, 26, 12, ramp(pen, 26, -10, -26, 10, '#9cc46a', '#4f8a4a', '#1f4a2c'), 2.4)
  // Seven steps of 0.9 make 6.3, just about a full turn, so the veins are spread evenly. 24 and 11
  // keep them inside the leaf's radii of 26 and 12.
  for (let i = 0; i < 7; i++) {
    const [x, y] = [Math.cos(i * 0.9), Math.sin(i * 0.9)]
    ink(pen, [0, 0, x * 13, y * 6, x * 24, y * 11], 1.8, '#1f4a2c')
  }
  dot(pen, 0, -3, 5, '#d9a94c', 2)
  pen.restore()
  // The small bowl has its own origin at -60, 14; its soup is drawn after the wall to cover the
  // straight upper edge.
  pen.save()
  pen.translate(-60, 14)
  patch(pen, '-27 -7, 27 -7, 19 13, -19 13', ramp(pen, 27, 0, -27, 0, '#ffffff', '#d4dfe2', '#8fa6b4'), 2.2)
  ellipse(pen, 0, -8, 27, 9, ramp(pen, 0, -17, 0, 1, '#e9962e', '#ffd070'), 2.2)
  for (const [x, y, colour] of [
    [-11, -9, '#fff0c4'],
    [2, -11, '#a8502a'],
    [12, -8, '#f6d9a0'],
    [-2, -5, '#7fae4f'],
  ] as const)
    dot(pen, x, y, 4.6, colour, 1.2)
  pen.restore()
  vapour(pen, 0, -64, 42, 'rgba(255,236,190,.7)')
}

/** Nobody knows yet what is under the cover. */
function covered(pen: Pen): void {
  porcelain(pen, 84, 27)
  const lid = ramp(pen, 60, -60, -60, 6, '#f2d9a0', '#b98448', '#5c3418')
  patch(pen, '-68 0, -64 -26, -42 -50, 0 -60, 42 -50, 64 -26, 68 0, 40 10, 0 13, -40 10', lid, 3)
  // The widths follow the lid's outline, about 66 at -14 and 57 at -34, so both bands end just
  // inside it.
  for (const [y, wide] of [
    [-14, 64],
    [-34, 54],
  ] as const)
    ink(pen, [-wide, y, 0, y + 12, wide, y], 3.4, 'rgba(80,40,16,.55)', { from: 0.6, to: 0.6 })
  ink(pen, '30 -44, 48 -28, 54 -10', 5, 'rgba(255,248,220,.65)')
  dot(pen, 0, -66, 10, ramp(pen, 8, -76, -8, -56, '#ffe0a0', '#b97a3a'), 2.6)
  write(pen, '?', 0, -20, 46, '#fff3d0', { font: 'Brush', outline: 'rgba(50,22,8,.95)', outlineWidth: 7 })
}

/**
 * The keys are the values that a recipe's shape may have; a new dish needs only its painter and an
 * entry here.
 */
const DISHES: Record<string, (pen: Pen) => void> = { noodles, pork, fish, meatballs, jar, covered }

/** On the table: each is about 180 wide, its steam rises above it. */
export function dish(pen: Pen, width: number, height: number, { shape = 'pork' }: PictureRecipe): void {
  // The shift comes before the scale, so it counts in picture units. A picture of 400 by 300 puts
  // the origin at 200, 198 and doubles every unit. The width alone sets the scale, which keeps the
  // proportions, and the height only moves the dish.
  pen.translate(width / 2, height * 0.66)
  pen.scale(width / 200, width / 200)
  // Only a missing shape becomes pork. Any other value must be a key of DISHES, because the entry
  // is called without a test.
  DISHES[shape]!(pen)
}
