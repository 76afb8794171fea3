/*
 * Paints the garden in one system of coordinates, from LEFT to RIGHT, as layers that lie over each
 * other. The entry point moves the origin for the wanted strip and calls one painter, which draws
 * its whole layer whatever the strip; what falls outside the canvas is lost. As the seeds are
 * fixed, the strips of a layer meet at their seams. Within a painter the order of calls is the
 * order of depth. The bridge is shared out: pond mirrors it, ground sets it over the water and
 * near adds the rail.
 */
import { dot, EVEN, ink, patch, polygon, ramp, soft } from '../brush/ink'
import { blotches, mist } from '../brush/mist'
import { through } from '../brush/points'
import type { Pen } from '../canvas'
import { stone } from '../land/ground'
import { crane } from '../land/marks'
import { BLUE, behind, fold, GREEN, type Tint } from '../land/mountains'
import { tree } from '../land/trees'
import { faint } from '../palette'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { blossom, hedge, PETALS, peach, petal } from './blossom'
import { homestead, kitchen } from './cottages'
import { gateway, pavilion } from './openHouses'
import { archOver, koi, parapet, stoneTable } from './stonework'

/** The garden is three screens wide; its measures are those of the middle one, which shows when one comes home. */
const LEFT = -670
const RIGHT = 1580
const TOP = -145
const AIR = '#f8e2cc'

/** From far to near: people stand between the last two. */
const LAYERS: Record<string, (pen: Pen) => void> = { sky, hills, ground, near }

/** One upright strip of a layer, `part` counted from 1. */
export function garden(pen: Pen, width: number, _height: number, { shape, part = 1 }: PictureRecipe): void {
  // Puts the strip's left edge at 0 and TOP at the upper edge. At a width of 750, part 2 shows x
  // from 80 to 830.
  pen.translate(-LEFT - (part - 1) * width, -TOP)
  LAYERS[shape ?? 'ground']!(pen)
}

/**
 * The last number goes to behind together with the colour AIR: the ranges of sky take 0.16 to
 * 0.42, the nearer ones of hills 0.02 to 0.14.
 */
type Range = [x: number, foot: number, width: number, height: number, tint: Tint, seed: number, air: number]

const ranged = (pen: Pen, ranges: Range[]) => {
  for (const [x, foot, width, height, tint, seed, part] of ranges)
    fold(pen, x, foot, width, height, behind(tint, AIR, part), seed, { moss: 0.6 })
}

function sky(pen: Pen): void {
  pen.fillStyle = ramp(pen, 0, TOP, 0, 560, '#6fa4ac', [0.4, '#c6dccf'], [0.76, '#fae0c6'], '#f9e8c8')
  pen.fillRect(LEFT, TOP, RIGHT - LEFT, 1624)
  mist(pen, LEFT, -100, RIGHT - LEFT, 260, 0.5, 5, '#fff8ea')
  mist(pen, LEFT, 60, RIGHT - LEFT, 240, 0.5, 3, '#fff8ea')
  soft(pen, 540, 236, 320, '#ff9f84', 0.8)
  dot(pen, 540, 236, 72, ramp(pen, 0, 164, 0, 308, '#f2744a', '#dc5232'))
  ranged(pen, [
    [-560, 480, 340, 260, BLUE, 21, 0.42],
    [-330, 480, 300, 340, BLUE, 23, 0.3],
    [-120, 480, 280, 210, GREEN, 25, 0.4],
    [380, 470, 280, 190, BLUE, 9, 0.4],
    [110, 480, 330, 330, BLUE, 5, 0.16],
    [256, 480, 230, 210, GREEN, 8, 0.2],
    [860, 480, 320, 250, BLUE, 27, 0.4],
    [1120, 480, 380, 370, BLUE, 29, 0.26],
    [1400, 480, 340, 290, GREEN, 31, 0.36],
  ])
  mist(pen, LEFT, 380, RIGHT - LEFT, 170, 0.8, 17, '#fdeedb')
  crane(pen, 316, 150, 0.6)
  crane(pen, 252, 176, 0.4)
}

/**
 * Paints no background of its own, so the sky laid behind it stays visible over the ridges.
 */
function hills(pen: Pen): void {
  ranged(pen, [
    [-640, 500, 260, 230, GREEN, 33, 0.06],
    [-420, 500, 240, 170, GREEN, 35, 0.14],
    [690, 490, 300, 300, BLUE, 13, 0.14],
    [560, 490, 220, 150, GREEN, 16, 0.14],
    [-16, 500, 230, 250, GREEN, 18, 0.02],
    [940, 500, 260, 190, GREEN, 37, 0.1],
    [1290, 500, 300, 250, BLUE, 39, 0.1],
    [1530, 500, 280, 210, GREEN, 41, 0.04],
  ])
  mist(pen, LEFT, 360, RIGHT - LEFT, 240, 1, 7, '#fdeedb')
}

function ground(pen: Pen): void {
  lawn(pen)
  for (const [x, y, size, seed] of [
    [-560, 526, 1.6, 14],
    [-390, 520, 1.2, 17],
    [18, 520, 1.5, 4],
    [440, 524, 1.4, 7],
    [748, 526, 1.5, 12],
    [900, 522, 1.3, 19],
    [1330, 530, 1.7, 22],
    [1540, 524, 1.4, 26],
  ] as const)
    peach(pen, x, y, size, seed)
  for (const [x, y, size] of [
    [-640, 540, 2.2],
    [-60, 520, 1.9],
    [404, 524, 1.9],
    [690, 530, 2.1],
    [724, 536, 2],
    [1210, 530, 2.1],
    [1460, 536, 2.3],
  ] as const)
    tree(pen, x, y, size, 'bamboo', x)
  hedge(pen, LEFT, -330, 546, 32, 3)
  hedge(pen, 390, 900, 540, 30, 5)
  hedge(pen, 1190, RIGHT, 548, 32, 6)
  gateway(pen, 1050, 632)
  pavilion(pen, -200, 650)
  homestead(pen, 196, 596)
  kitchen(pen, 592, 618)
  // The first two of these come after the house and stand lower, so they cover its corners at x 20
  // and 372.
  hedge(pen, -10, 70, 634, 30, 9)
  hedge(pen, 326, 420, 640, 32, 12)
  hedge(pen, -420, -350, 664, 34, 13)
  hedge(pen, 860, 930, 652, 34, 15)
  hedge(pen, 1180, 1270, 650, 36, 16)
  // The pond has to come before the bridge, since it paints the bridge's reflection and the water
  // that the arch then spans.
  pond(pen)
  archOver(pen, 375, 956, 1.9)
  stoneTable(pen, 628, 866)
}

/** What people stand behind: the bridge's rail, shrubs at the water, boughs and petals close to the eye. */
function near(pen: Pen): void {
  // Same x and scale as the arch in ground and its reflection in pond; the three calls have to
  // move together.
  parapet(pen, 375, 976, 1.9)
  for (const [from, to, y, size, seed] of [
    [-680, -560, 1012, 52, 20],
    [-14, 50, 1006, 42, 21],
    [706, 780, 1010, 44, 24],
    [1220, 1300, 1008, 42, 28],
    [1480, 1600, 1016, 54, 30],
  ] as const)
    hedge(pen, from, to, y, size, seed)
  branch(pen, 0, 1)
  branch(pen, 800, 1)
  const chance = random(77)
  for (let i = 0; i < 100; i++)
    petal(
      pen,
      LEFT + chance() * (RIGHT - LEFT),
      100 + chance() * 860,
      5 + chance() * 5,
      chance() * 6,
      PETALS[1 + (i % 4)]!,
    )
}

/** Blossom next to the viewer, hanging in from above. */
function branch(pen: Pen, x: number, seed: number): void {
  pen.save()
  // The places below are those of a branch at x 0. The second one hangs 800 further right with the
  // same seed, so both carry the same blossom.
  pen.translate(x, 0)
  for (const [places, thick] of [
    ['860 300, 800 270, 696 214, 604 172, 486 158', 26],
    ['690 210, 640 246, 596 282, 556 330', 14],
    ['604 172, 560 132, 508 112', 11],
    ['736 236, 722 300, 694 360', 13],
    ['980 140, 920 240, 850 300, 790 268', 30],
    ['880 280, 900 340, 950 380', 12],
  ] as const) {
    ink(pen, places, thick + 3, '#1f1618', { from: 1, to: 0.2, belly: 0.1 })
    ink(pen, places, thick * 0.34, '#8a6a60', { from: 0.8, to: 0.1, belly: 0.1 })
  }
  const clouds = [
    [726, 190, 56, 34],
    [650, 152, 50, 30],
    [566, 124, 40, 24],
    [500, 152, 34, 22],
    [606, 262, 36, 24],
    [560, 322, 30, 22],
    [696, 282, 46, 30],
    [690, 362, 32, 24],
    [790, 330, 46, 40],
    [508, 112, 26, 16],
    [840, 230, 60, 40],
    [920, 200, 56, 44],
    [980, 130, 60, 50],
    [950, 380, 40, 26],
    [890, 330, 44, 28],
  ] as const
  // Seed 1 gives the 15 clouds the seeds 60 to 74; the step of 20 keeps branches of other whole
  // seeds from sharing them.
  for (const [i, [cx, cy, wide, high]] of clouds.entries())
    blossom(pen, cx, cy, wide, high, 8, 40 + i + seed * 20)
  pen.restore()
}

/**
 * Closed outlines. Each starts at a door: below the house at x 196, the kitchen at 592, the gate
 * at 1050 and the pavilion at -200. Move a building and its way has to follow.
 */
const SANDY = [
  '176 632, 226 632, 258 700, 236 770, 262 840, 232 920, 226 1010, 128 1010, 160 930, 190 850, 178 770, 200 700',
  '572 640, 620 640, 600 710, 556 770, 528 840, 560 920, 626 1010, 530 1010, 498 920, 474 840, 508 770, 556 710',
  '1016 640, 1084 640, 1064 700, 1000 760, 900 800, 760 828, 640 822, 560 840, 540 800, 640 786, 780 788, 900 760, 980 712',
  '-234 662, -168 662, -176 720, -120 770, 10 800, 150 800, 200 830, 170 850, 10 838, -150 810, -240 740',
]

const BROOK =
  '424 548, 436 548, 432 590, 476 640, 452 712, 424 776, 452 860, 486 940, 500 1020, 250 1020, 266 940, 290 860, 326 776, 398 706, 440 646, 414 596'

/** Grass in long washes, a brook that parts the garden, sandy ways from door to door. */
function lawn(pen: Pen): void {
  const width = RIGHT - LEFT
  // The first colour is fully clear and the next is reached at 0.08 of 570, near y 516, so the
  // lawn fades in with no hard upper edge.
  pen.fillStyle = ramp(
    pen,
    0,
    470,
    0,
    1040,
    'rgba(246,232,196,0)',
    [0.08, '#ecdfae'],
    [0.4, '#c3cc94'],
    '#98b686',
  )
  pen.fillRect(LEFT, 470, width, 1100)
  blotches(pen, LEFT, 540, width, 520, '#6f9a6a', {
    opacity: 0.42,
    seed: 8,
    wide: 2.2,
    high: 0.34,
    cover: 0.08,
    rise: 90,
  })
  blotches(pen, LEFT, 540, width, 520, '#f6edb8', {
    opacity: 0.5,
    seed: 12,
    wide: 2.4,
    high: 0.3,
    cover: 0.05,
    rise: 90,
  })
  // One generator serves the blades, the tufts, the ripples, the flowers and the petals. An added
  // draw or a changed outline shifts everything after it.
  const chance = random(12)
  for (let i = 0; i < 900; i++) {
    // The power of 0.8 moves blades towards the viewer: a draw of 0.5 lands at y 830, not 795.
    // Their height grows with y as well, from 2.3 at 560 to 9.8 at 1030.
    const [x, y] = [LEFT + chance() * width, 560 + chance() ** 0.8 * 470]
    const high = 2 + (y - 540) * 0.016
    for (let blade = -1; blade <= 1; blade++)
      ink(pen, [x + blade * 2, y, x + blade * 3, y - high, x + blade * 5, y - high * 1.8], 1.8, '#6f9a66', {
        from: 0.9,
      })
  }
  for (const way of SANDY) {
    patch(pen, way, ramp(pen, 0, 630, 0, 1000, '#f8ecca', '#e0c896'))
    grassAlong(pen, way, chance)
  }
  // The clip below takes the path that patch leaves behind, so nothing that starts a new path may
  // come between.
  patch(pen, BROOK, ramp(pen, 0, 548, 0, 1000, '#e4ecd8', '#a8cdc4', '#7fb0b0'), 2.4, '#4a6a5c')
  pen.save()
  pen.clip()
  ripples(pen, 250, 240, 600, 400, 60, chance)
  pen.restore()
  // Comes after the restore, so that tufts can reach over the bank on both sides.
  grassAlong(pen, BROOK, chance)
  for (const [x, y, size] of [
    [320, 792, 13],
    [434, 806, 15],
    [284, 880, 18],
    [462, 882, 14],
    [398, 716, 9],
    [452, 724, 10],
    [-420, 790, 20],
    [-388, 802, 12],
    [1300, 800, 22],
    [1340, 812, 13],
  ] as const)
    stone(pen, x, y, size, '#b3b8a6', '#3a463f')
  for (const [x, y, wide] of [
    [-480, 800, 220],
    [110, 780, 220],
    [640, 790, 230],
    [580, 930, 260],
    [1220, 860, 250],
  ] as const)
    soft(pen, x, y, 1, '#2f5f56', 0.34, wide, 28, -0.16)
  flowers(pen, chance)
  for (let i = 0; i < 260; i++)
    petal(
      pen,
      LEFT + chance() * width,
      650 + chance() * 330,
      3 + chance() * 2.5,
      chance() * 6,
      PETALS[1 + (i % 4)]!,
    )
}

function flowers(pen: Pen, chance: () => number): void {
  for (let i = 0; i < 190; i++) {
    const [x, y] = [LEFT + chance() * (RIGHT - LEFT), 690 + chance() * 290]
    // Leaves the middle to the brook and the ways beside it.
    if (x > 130 && x < 610) continue
    const size = 1.8 + ((y - 680) / 300) * 2
    ink(pen, [x, y + size * 4, x + 1, y + size * 2, x, y], 1.8, '#4f7f52', EVEN)
    for (let k = 0; k < 5; k++)
      dot(
        pen,
        x + Math.cos(k * 1.257) * size,
        y + Math.sin(k * 1.257) * size * 0.7,
        size * 0.62,
        i % 3 ? '#fff8ea' : '#f3b84e',
      )
    dot(pen, x, y, size * 0.5, i % 3 ? '#f0c04e' : '#a8502a')
  }
}

/** Tufts here and there soften an edge; a whole row of them would look like fur. */
function grassAlong(pen: Pen, edge: string, chance: () => number): void {
  for (const [x, y] of through(edge, true, 9)) {
    if (chance() < 0.55) continue
    // Tufts grow from 5.4 at y 640 to 14 at 1000; the middle blade stands highest, at 1.2 of that,
    // the outer ones at 0.8.
    const high = 3 + (y - 540) * 0.024
    for (let blade = -2; blade <= 2; blade++)
      ink(
        pen,
        [
          x + blade * 2,
          y + 2,
          x + blade * 2.6,
          y - high * 0.6,
          x + blade * 4,
          y - high * (1.2 - Math.abs(blade) * 0.2),
        ],
        2.2,
        blade % 2 ? '#5f8f5c' : '#8fb472',
        { from: 0.9 },
      )
  }
}

function ripples(
  pen: Pen,
  x: number,
  wide: number,
  y: number,
  high: number,
  count: number,
  chance: () => number,
): void {
  for (let i = 0; i < count; i++) {
    const at = y + chance() * high
    // Length grows with nearness, 14 at y 600 and 54 at 1000. It falls to nothing at 460, so
    // callers must keep y above that number.
    const [from, long] = [x + chance() * wide, 10 + (at - 560) * 0.1]
    ink(
      pen,
      [from, at, from + long / 2, at - 2, from + long, at],
      2,
      faint(i % 3 ? '#fffdf2' : '#2f6068', 0.45),
    )
  }
}

/** The pond along the garden's foot: sky and blossom lie on it, leaves and petals drift. */
function pond(pen: Pen): void {
  // The outline reaches past LEFT and RIGHT, so its sides fall outside the picture, and it rises
  // to 950 at x 375, where the bridge stands.
  const shore =
    '-700 1050, -600 1040, -470 1052, -330 1036, -180 1050, -60 1030, 60 1024, 150 1042, 220 1036, 262 1010, 280 970, 375 950, 470 970, 488 1010, 530 1036, 600 1044, 690 1026, 800 1036, 940 1050, 1090 1034, 1240 1048, 1390 1034, 1600 1050, 1620 1500, -720 1500'
  patch(pen, shore, ramp(pen, 0, 960, 0, 1400, '#cfe0cf', [0.14, '#9cc4bd'], [0.45, '#5f939a'], '#234a58'), 3)
  pen.save()
  pen.clip()
  for (const [x, wide, colour] of [
    [-420, 200, '#f3a9b2'],
    [200, 220, '#fff3da'],
    [640, 190, '#f3a9b2'],
    [1180, 240, '#fff3da'],
  ] as const)
    soft(pen, x, 1068, 1, colour, 0.55, wide, 54)
  pen.save()
  pen.globalAlpha = 0.3
  pen.filter = 'blur(2px)'
  // Mirrors about y 1034: a point at 956 lands at 1112. The inner save keeps the flip, the blur
  // and the low opacity from the ripples and fish that follow, while the clip to the water stays.
  pen.translate(0, 2 * 1034)
  pen.scale(1, -1)
  archOver(pen, 375, 956, 1.9)
  pen.restore()
  const chance = random(8)
  ripples(pen, LEFT, RIGHT - LEFT, 1000, 440, 460, chance)
  lilies(pen, chance)
  for (let i = 0; i < 7; i++)
    koi(pen, LEFT + 120 + i * 320 + chance() * 80, 1120 + chance() * 40, chance() * 6, i % 2)
  for (let i = 0; i < 230; i++) {
    pen.beginPath()
    pen.ellipse(
      LEFT + chance() * (RIGHT - LEFT),
      1050 + chance() * 330,
      4 + chance() * 3,
      2.2,
      chance(),
      0,
      7,
    )
    pen.fillStyle = PETALS[2 + (i % 3)]!
    pen.fill()
  }
  // Lifts the clip, so that the stones can lie across the waterline.
  pen.restore()
  for (let i = 0; i < 26; i++) {
    const x = LEFT + i * 88 + chance() * 40
    if (x > 200 && x < 540) continue
    stone(pen, x, 1042 + chance() * 8, 11 + chance() * 10, '#a9b0a0', '#33403c')
  }
}

function lilies(pen: Pen, chance: () => number): void {
  for (let i = 0; i < 34; i++) {
    const [x, y, size] = [LEFT + i * 68 + chance() * 50, 1084 + chance() * 260, 22 + chance() * 16]
    // Keeps leaves off the water under the bridge, where its reflection lies.
    if (x > 190 && x < 560 && y < 1200) continue
    pen.beginPath()
    // Stops short of a full turn by about 0.48 radians; the line to the middle makes the gap the
    // leaf's notch.
    pen.ellipse(x, y, size, size * 0.36, 0, 0.25, 6.05)
    pen.lineTo(x, y)
    pen.closePath()
    pen.fillStyle = ramp(pen, x - size, 0, x + size, 0, '#3f7a5c', '#9cc48a')
    pen.fill()
    pen.strokeStyle = 'rgba(24,52,40,.85)'
    pen.lineWidth = 1.8
    pen.stroke()
    // Only leaves whose index divides by four bear a flower. Its petals fan from 18 left to 18
    // right, and turn 0 picks the paler colour for the middle one.
    if (i % 4) continue
    for (const turn of [-0.9, -0.45, 0, 0.45, 0.9])
      polygon(
        pen,
        through(
          [x, y - 4, x + turn * 16 - 4, y - 16, x + turn * 20, y - 26, x + turn * 16 + 5, y - 15],
          true,
          3,
        ),
        turn ? '#f6b8bf' : '#ffe9e4',
        1.2,
        'rgba(122,34,62,.6)',
      )
  }
}
