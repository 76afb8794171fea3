/*
 * Paints a whole town on one large sheet and cuts pictures out of it. `wholeTown` builds the sheet
 * in layers, from sky through distant roofs, paving and canal to trees and people, each over the
 * ones before, and keeps the result in `towns`. `town` copies pieces from the sheet with people,
 * while `townView` scales a stretch of the one without them and sets a house in it. `townBridge`
 * stands apart and paints straight onto the pen it gets.
 */
import { dot, EVEN, ink, polygon, ramp, soft } from '../brush/ink'
import { blotches, mist } from '../brush/mist'
import type { Point } from '../brush/points'
import { type Canvas, type Pen, sheet } from '../canvas'
import { hedge, PETALS, peach, petal } from '../house/blossom'
import { cloud } from '../land/clouds'
import { house } from '../land/houses'
import { BLUE, behind, fold, GREEN } from '../land/mountains'
import { type Tree, tree } from '../land/trees'
import { blend, faint } from '../palette'
import { person } from '../people/portrait'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { townHouse } from './buildings'

const WIDTH = 2350
const HEIGHT = 1626
/** Where the land begins, and between which lines the canal flows. */
const HORIZON = 470
const [QUAY, SHORE] = [992, 1132]
const AIR = '#f3e4c4'

const ROWS = ['upper', 'middle', 'lower']

/** Painted once each: the people alone take longer than all the rest. */
const towns: { busy?: Canvas; empty?: Canvas } = {}

function wholeTown(state: 'busy' | 'empty'): Canvas {
  // The sheet is stored only once all layers are done, so a painter that throws leaves nothing
  // half finished behind, and the next call starts again.
  const known = towns[state]
  if (known) return known
  const { canvas, pen } = sheet(WIDTH, HEIGHT)
  sky(pen)
  quarters(pen)
  streets(pen)
  canal(pen)
  // `people` doesn't draw from the random row that `crowns` uses, so trees, hedges and petals fall
  // in the same places on both sheets.
  crowns(pen, state === 'busy')
  towns[state] = canvas
  return canvas
}

/** The town from one wall to the other, in 3 rows of 5 pieces: `shape` names the row, `part` counts in it. */
export function town(pen: Pen, width: number, height: number, { part = 1, shape }: PictureRecipe): void {
  // The copy isn't scaled, so pieces join only at 470 by 542, a fifth and a third of the sheet.
  // Part 3 of the middle row is then shifted by -940 and -542. A `shape` outside ROWS gives index
  // -1, which pushes the town below the picture and leaves it empty.
  pen.drawImage(wholeTown('busy'), -(part - 1) * width, -ROWS.indexOf(shape ?? '') * height)
}

/** Where the visited houses of a row stand, by their numbers: each has another piece of the town behind it. */
const views: Point[] = [
  [1500, 930],
  [700, 930],
  [1750, 1275],
  [1900, 700],
  [350, 1275],
  [1000, 1275],
  [1180, 700],
  [420, 700],
]

/** One of the houses in its street, by its number; 0 is the street alone. Its edges would cut whoever walked there. */
export function townView(pen: Pen, width: number, height: number, { part = 0 }: PictureRecipe): void {
  const [x, y] = views[part - 1] ?? [960, 930]
  // The larger factor wins, so no more than 900 by 420 of the town shows.
  const scale = Math.max(height / 420, width / 900)
  // The house stands to the right: whoever is met there stands to its left.
  const at = Math.max(0, Math.min(x - (width / scale) * 0.64, WIDTH - width / scale))
  pen.save()
  pen.scale(scale, scale)
  // The street line y comes to lie 46 above the lower edge: 930 in a height of 420 starts the cut
  // at 556.
  pen.drawImage(wholeTown('empty'), -at, -(y + 46 - height / scale))
  if (part) {
    const house = sheet(330, 300)
    townHouse(house.pen, 330, 300, { kind: 'townHouse', size: [330, 300], part })
    const size = 1.16
    pen.drawImage(house.canvas, x - at - 165 * size, height / scale - 46 - 280 * size, 330 * size, 300 * size)
  }
  pen.restore()
}

function sky(pen: Pen): void {
  pen.fillStyle = ramp(pen, 0, 0, 0, HORIZON + 60, '#7fb0b4', [0.4, '#cfe0d2'], [0.8, '#fae3c4'], AIR)
  pen.fillRect(0, 0, WIDTH, HORIZON + 60)
  mist(pen, 0, 60, WIDTH, 260, 0.5, 6, '#fff8ea')
  soft(pen, 1720, 236, 300, '#ffa888', 0.8)
  dot(pen, 1720, 236, 66, ramp(pen, 0, 170, 0, 302, '#f2744a', '#dc5232'))
  const chance = random(14)
  for (let x = -60; x < WIDTH + 100; x += 150) {
    // Draws come from one seeded row, so adding or reordering a `chance()` call moves the hills
    // after it.
    const tint = behind(chance() < 0.6 ? BLUE : GREEN, AIR, 0.2 + chance() * 0.3)
    fold(pen, x + chance() * 70, HORIZON + 20, 250 + chance() * 120, 150 + chance() * 220, tint, x + 90, {
      moss: 0.5,
    })
  }
  for (const [x, y, wide] of [
    [330, 300, 300],
    [1180, 250, 260],
    [2080, 330, 320],
  ] as const)
    cloud(pen, x, y, wide, wide * 0.18, x, { fill: '#fffaf0', shade: '#dfe6da', line: '#a9bcb8' })
  mist(pen, -60, HORIZON - 130, WIDTH + 120, 200, 1, 9, AIR)
}

const tiles = ['#5c676a', '#6a6a64', '#4f6068', '#75655a']

/** Roofs without end behind the first street: they shrink and pale towards the hills. */
function quarters(pen: Pen): void {
  pen.fillStyle = ramp(pen, 0, HORIZON, 0, 760, AIR, '#dccfa8')
  pen.fillRect(0, HORIZON + 30, WIDTH, 800)
  const chance = random(31)
  // Rows go from far to near: the first is the smallest and mixed with the most air. Steps vary
  // from 0.85 to 1.25 of the pitch, so 82 means 69.7 to 102.5.
  for (const [y, scale, pitch, pale] of [
    [HORIZON + 46, 1, 82, 0.5],
    [HORIZON + 86, 1.35, 112, 0.28],
    [HORIZON + 138, 1.8, 150, 0.1],
  ] as const)
    for (let x = -40 + scale * 30; x < WIDTH + 60; x += pitch * (0.85 + chance() * 0.4)) {
      if (chance() < 0.2) tree(pen, x, y + 4, scale * 1.1, chance() < 0.5 ? 'round' : 'plum', x)
      else
        house(pen, x, y, scale, {
          width: 48 + chance() * 26,
          tile: blend(tiles[Math.floor(chance() * 4)]!, AIR, pale),
          wall: blend('#f0e4c8', AIR, pale),
        })
    }
  mist(pen, -60, HORIZON + 70, WIDTH + 120, 120, 0.7, 12, AIR)
}

/** Paved ground with worn slabs. */
function streets(pen: Pen): void {
  // The paving fades in over the first 4 percent, from 620 to about 660, so its upper edge melts
  // into the quarter behind.
  pen.fillStyle = ramp(
    pen,
    0,
    620,
    0,
    HEIGHT,
    'rgba(226,211,172,0)',
    [0.04, '#e2d3ac'],
    [0.4, '#d3c29a'],
    '#b9a67e',
  )
  pen.fillRect(0, 620, WIDTH, HEIGHT - 620)
  blotches(pen, 0, 660, WIDTH, HEIGHT - 660, '#8a7a58', {
    opacity: 0.3,
    seed: 4,
    wide: 2.4,
    high: 0.4,
    cover: 0.06,
    rise: 90,
  })
  blotches(pen, 0, 660, WIDTH, HEIGHT - 660, '#fff3cc', {
    opacity: 0.44,
    seed: 9,
    wide: 2.6,
    high: 0.4,
    cover: 0.04,
    rise: 90,
  })
  const chance = random(6)
  for (let i = 0; i < 900; i++) {
    const [x, y] = [chance() * WIDTH, 670 + chance() * (HEIGHT - 680)]
    // Cracks grow towards the viewer: before the random part they are 19.5 long at y 670 and 66 at
    // 1600.
    const long = 16 + (y - 600) * 0.05 + chance() * 30
    ink(pen, [x, y, x + long * 0.5, y + 1.6, x + long, y], 2, faint('#6a5638', 0.34), { from: 0.3, to: 0.3 })
  }
}

function canal(pen: Pen): void {
  pen.fillStyle = ramp(pen, 0, QUAY, 0, SHORE, '#a9cdc4', '#5f959c', '#3c6f7c')
  pen.fillRect(0, QUAY, WIDTH, SHORE - QUAY)
  const chance = random(17)
  for (let i = 0; i < 420; i++) {
    const [x, y, long] = [chance() * WIDTH, QUAY + 8 + chance() * (SHORE - QUAY - 16), 18 + chance() * 56]
    ink(pen, [x, y, x + long / 2, y - 2, x + long, y], 2.2, faint(i % 3 ? '#fffdf0' : '#1f4a56', 0.4))
  }
  // Walls of stone on both sides, with steps down to the boats.
  for (const [top, high, light] of [
    [QUAY - 22, 26, '#e9dfc4'],
    [SHORE - 4, 34, '#d9ccaa'],
  ] as const) {
    polygon(
      pen,
      [0, top, WIDTH, top, WIDTH, top + high, 0, top + high],
      ramp(pen, 0, top, 0, top + high, light, '#8f8468'),
      2.4,
    )
    for (let x = 20; x < WIDTH; x += 46)
      ink(pen, [x, top + 8, x, top + high], 1.8, 'rgba(60,44,30,.45)', EVEN)
  }
  // Four steps of 9 lead from 972 to 1008, past the wall's foot at 996 and into the water.
  for (const x of [560, 1560, 2180])
    for (let step = 0; step < 4; step++)
      polygon(
        pen,
        [
          x - 50,
          QUAY - 20 + step * 9,
          x + 50,
          QUAY - 20 + step * 9,
          x + 50,
          QUAY - 11 + step * 9,
          x - 50,
          QUAY - 11 + step * 9,
        ],
        step % 2 ? '#cfc2a0' : '#efe6cd',
        1.2,
      )
}

/** Trees, plots of green and those who are out in the streets, from the far ones to the near. */
function crowns(pen: Pen, isBusy: boolean): void {
  const chance = random(22)
  for (const [x, y, wide] of [
    [150, 800, 170],
    [640, 740, 120],
    [960, 812, 190],
    [1700, 770, 170],
    [2180, 812, 180],
    [140, 1290, 190],
    [720, 1230, 150],
    [1420, 1270, 190],
    [2130, 1250, 210],
  ] as const)
    plot(pen, x, y, wide, chance)
  const list: [x: number, y: number, scale: number, kind: Tree][] = [
    [110, 962, 2.6, 'willow'],
    [440, 962, 2.5, 'willow'],
    [1010, 962, 2.6, 'willow'],
    [1760, 962, 2.4, 'willow'],
    [2020, 962, 2.6, 'willow'],
    [2290, 962, 2.5, 'willow'],
  ]
  for (const [x, y, size, seed] of [
    [150, 806, 1.15, 3],
    [960, 818, 1.2, 5],
    [1700, 776, 1.1, 7],
    [2180, 818, 1.2, 9],
  ] as const)
    peach(pen, x, y, size, seed)
  for (const [x, y, scale, kind] of list) tree(pen, x, y, scale, kind, x)
  for (const [x, y, size, seed] of [
    [110, 1300, 1.4, 11],
    [720, 1238, 1.1, 13],
    [1420, 1280, 1.4, 15],
    [2150, 1262, 1.5, 17],
  ] as const)
    peach(pen, x, y, size, seed)
  if (isBusy) people(pen)
  for (let x = -20; x < WIDTH; x += 330) hedge(pen, x, x + 200 + chance() * 120, 1606, 54, x + 40)
  for (let i = 0; i < 220; i++) {
    // Petals fall in one of two bands, 700 to 960 or 1190 to 1590, which leaves the canal between
    // them free.
    const [x, y] = [chance() * WIDTH, chance() < 0.5 ? 700 + chance() * 260 : 1190 + chance() * 400]
    petal(pen, x, y, 3 + chance() * 3, chance() * 6, PETALS[1 + (i % 4)]!)
  }
}

/** Grass with shrubs round a tree. */
function plot(pen: Pen, x: number, y: number, wide: number, chance: () => number): void {
  pen.beginPath()
  pen.ellipse(x, y, wide, wide * 0.2, 0, 0, 7)
  pen.fillStyle = ramp(pen, 0, y - wide * 0.2, 0, y + wide * 0.2, '#b9c48c', '#88aa78')
  pen.fill()
  pen.strokeStyle = '#8f8468'
  pen.lineWidth = 4
  pen.stroke()
  for (let i = 0; i < wide / 3; i++) {
    // The root spreads tufts evenly and 0.94 keeps their feet inside the rim; y is flattened to a
    // fifth like the plot.
    const [angle, far] = [chance() * 6.3, Math.sqrt(chance()) * 0.94]
    const [gx, gy] = [x + Math.cos(angle) * far * wide, y + Math.sin(angle) * far * wide * 0.2]
    for (const lean of [-2, 0, 2])
      ink(pen, [gx, gy, gx + lean * 0.6, gy - 4, gx + lean * 2, gy - 8], 2, '#5f8f5c', { from: 0.9 })
  }
  hedge(pen, x - wide * 0.7, x - wide * 0.2, y + wide * 0.1, 22, x)
  hedge(pen, x + wide * 0.3, x + wide * 0.75, y + wide * 0.08, 22, x + 5)
}

const passersBy: [x: number, y: number, look: string][] = [
  [300, 830, 'man old earth knot beard staff merry'],
  [610, 862, 'woman young rose twin bare smirk nothing'],
  [1000, 930, 'man grown grey straw shaven calm nothing'],
  [1090, 940, 'woman grown jade bun calm fan'],
  [1330, 852, 'man young night band shaven sword stern'],
  [1790, 880, 'man grown plum official moustache merry nothing'],
  [2090, 860, 'woman old grey bun calm nothing'],
  [560, 1290, 'man young sky knot shaven merry fan'],
  [620, 1296, 'woman young gold loose merry nothing'],
  [1230, 1300, 'man old ink bald long calm staff'],
  [1540, 1330, 'woman grown red bun smirk nothing'],
  [1990, 1320, 'man grown earth straw goatee calm gourd'],
]

function people(pen: Pen): void {
  for (const [i, [x, y, look]] of passersBy.entries()) {
    // Size grows with y because lower means nearer: 96.86 high at 830 and 117.86 at 1330.
    const high = 62 + y * 0.042
    soft(pen, x, y, 1, '#1a120c', 0.5, high * 0.26, high * 0.05)
    pen.save()
    // This order matters: the pen moves to x, mirrors the even entries, then steps back half the
    // figure's width of 0.6 `high`. Stepping back before mirroring would throw the mirrored ones
    // to the side.
    pen.translate(x, y - high * 0.965)
    pen.scale(i % 2 ? 1 : -1, 1)
    pen.translate(-high * 0.3, 0)
    person(pen, high * 0.6, high, { kind: 'person', size: [high * 0.6, high], look }, i + 3)
    pen.restore()
  }
}

/** From one bank to the other. Boats vanish beneath it, so it lies above them. */
export function townBridge(pen: Pen, width: number, height: number): void {
  const middle = width / 2
  const half = width * 0.36
  const [top, foot] = [24, height - 14]
  soft(pen, middle, height * 0.56, 1, '#12303a', 0.7, width * 0.5, height * 0.36)
  polygon(
    pen,
    [middle - half, top, middle + half, top, middle + half + 16, foot, middle - half - 16, foot],
    ramp(pen, 0, top, 0, foot, '#cfc4a4', [0.5, '#f7eed6'], '#bdb190'),
    2.6,
  )
  for (let i = 1; i < 13; i++) {
    const t = i / 13
    const y = top + (foot - top) * t
    const reach = half + 16 * t
    ink(pen, [middle - reach, y, middle + reach, y], 1.8, 'rgba(70,54,36,.4)', EVEN)
  }
  for (const side of [-1, 1]) {
    // Goes from 0 at the upper end to 1 at the lower one along one edge; the sine lifts the rail
    // by 20 in the middle and by nothing at the ends.
    const rail = (t: number): [x: number, y: number] => [
      middle + side * (half + 16 * t),
      top + (foot - top) * t - 20 * Math.sin(t * Math.PI),
    ]
    // The dark stroke is 5 wider than the light one over it, which leaves a rim of 2.5 on either
    // side.
    ink(pen, [rail(0), rail(0.5), rail(1)], 17, '#8a8068', EVEN)
    ink(pen, [rail(0), rail(0.5), rail(1)], 12, '#f3ead0', EVEN)
    for (let i = 0; i <= 6; i++) {
      const [x, y] = rail(i / 6)
      polygon(pen, [x - 6, y + 6, x + 6, y + 6, x + 5, y - 18, x - 5, y - 18], '#efe4c8', 1.6)
      dot(pen, x, y - 21, 6, '#fffaf0', 1.6)
    }
  }
}
