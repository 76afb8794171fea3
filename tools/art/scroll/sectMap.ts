/*
 * Paints a tall map from back to front, so that later layers cover the feet of earlier ones.
 * `sectMap` shifts the pen once, and its helpers then share coordinates in which x runs from LEFT
 * to RIGHT. A place's position in SECT_PLACES decides whether a ridge goes behind it, while its id
 * picks the entry in `homes` and the seeds. Adding or moving a `chance()` call shifts the values
 * that later calls in the same helper get.
 */
import { SECT_PLACES, SECT_SHEET } from '../../../game/shared/world/scroll'
import { dot, ink, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import { type Point, through } from '../brush/points'
import type { Pen } from '../canvas'
import { cloud } from '../land/clouds'
import { boat } from '../land/marks'
import { behind, fold, mountain } from '../land/mountains'
import { type Tree, tree } from '../land/trees'
import { random } from '../random'
import { countryAt } from './country'
import { SIGHTS } from './sights'

const { width: WIDTH, height: HEIGHT } = SECT_SHEET
/** Low screens show more of the land on both sides. */
const SIDE = 130
/**
 * With SIDE at 130 the drawn width is WIDTH + 260, and x = 0 stays the left edge of the sheet
 * proper.
 */
const [LEFT, RIGHT] = [-SIDE, WIDTH + SIDE]
const AIR = '#dcd9c2'
/** Below the last gate lies a lake. */
const SHORE = 1250

/** Where on the great scroll it looks like around each sect, and what grows there. */
const homes: Record<number, { at: number; trees: Tree[] }> = {
  1: { at: 2600, trees: ['maple', 'gold', 'maple'] },
  2: { at: 1300, trees: ['pine', 'round', 'pine'] },
  3: { at: 500, trees: ['plum', 'bamboo', 'plum'] },
  4: { at: 2000, trees: ['willow', 'round', 'gold'] },
  5: { at: 4300, trees: ['pine', 'bare', 'pine'] },
  6: { at: 1500, trees: ['bamboo', 'round', 'bamboo'] },
}

/** Six mountains one above the other, each with a gate and a season of its own, and a road from gate to gate. */
export function sectMap(pen: Pen): void {
  pen.translate(SIDE, 0)
  sky(pen)
  for (const [at, place] of SECT_PLACES.entries()) {
    // Places 0, 2 and 4 first get a ridge with its foot about 60 above them. It has to come before
    // the home, which would otherwise vanish behind it.
    if (at % 2 === 0) ridge(pen, place.y - 60, at)
    home(pen, place)
  }
  // Comes last, since its opaque fill covers whatever reaches below the shore.
  lake(pen)
}

function sky(pen: Pen): void {
  pen.fillStyle = ramp(pen, 0, 0, 0, HEIGHT, '#a9c0c2', [0.14, '#cdd6c6'], [0.24, '#ecdfba'], [1, '#cdbf90'])
  pen.fillRect(LEFT, 0, RIGHT - LEFT, HEIGHT)
  mist(pen, LEFT - 100, 120, RIGHT - LEFT + 200, 240, 0.5, 4, '#fffaf0')
  soft(pen, 380, 300, 190, '#d8693f', 0.5)
  dot(pen, 380, 300, 52, 'rgba(200,74,42,.88)')
  const chance = random(17)
  for (let x = LEFT - 40; x < RIGHT + 80; x += 96)
    fold(
      pen,
      x + chance() * 50,
      460,
      190 + chance() * 130,
      90 + chance() * 130,
      behind(countryAt(4300).mountains[at(x)]!, AIR, 0.6),
      700 + x,
      { lines: 0.5, moss: 0.1 },
    )
}

/**
 * Alternates between two mountain tints. Neighbours in `sky` are 96 apart: -170 rounds to -2 and
 * gives 0, -74 rounds to -1 and gives 2.
 */
const at = (x: number) => (Math.round(x / 96) % 2 ? 2 : 0)

/** Mountains between two rows of gates, pale by the air before them. */
function ridge(pen: Pen, foot: number, row: number): void {
  const chance = random(40 + row)
  // `row` must be 0, 2 or 4, as the list has three entries.
  const { mountains } = countryAt([4300, 500, 1300][row / 2]!)
  for (const x of [-190, 20, 375, 740, 940])
    mountain(
      pen,
      x + (chance() - 0.5) * 40,
      foot + 30,
      250 + chance() * 80,
      170 + chance() * 60,
      mountains.map((tint) => behind(tint, AIR, 0.22)),
      60 + row * 9 + Math.abs(x),
      5,
    )
  mist(pen, LEFT - 120, foot - 70, RIGHT - LEFT + 240, 130, 0.7, 80 + row)
}

function home(pen: Pen, { id, x, y }: (typeof SECT_PLACES)[number]): void {
  // An id without an entry in `homes` throws here.
  const { at, trees } = homes[id]!
  const chance = random(id * 7)
  pen.save()
  pen.translate(x, y)
  pen.scale(0.86, 0.86)
  // Ids 1 to 6 become 1001 to 1006, the range from which the sight reads the name for its gate.
  SIGHTS.sect!({ pen, id: 1000 + id, at })
  for (const side of [-1, 1])
    for (let i = 0; i < 4; i++)
      tree(
        pen,
        side * (92 + i * 22 + chance() * 12),
        -8 + chance() * 26,
        0.7 + chance() * 0.4,
        trees[i % trees.length]!,
        id * 10 + i + side,
      )
  pen.restore()
  // Follows the restore, so these sizes are in map units and not shrunk by 0.86 like the home.
  mist(pen, x - 230, y + 8, 460, 92, 0.62, 20 + id)
}

function lake(pen: Pen): void {
  const bank = through(
    [
      [LEFT - 20, SHORE + 4],
      [-20, SHORE + 30],
      [170, SHORE - 6],
      [400, SHORE + 24],
      [600, SHORE - 10],
      [770, SHORE + 20],
      [RIGHT + 20, SHORE - 4],
    ] as Point[],
    false,
    12,
  )
  pen.beginPath()
  // On a fresh path the first `lineTo` only sets the start, so no `moveTo` is needed.
  for (const [x, y] of bank) pen.lineTo(x, y)
  pen.lineTo(RIGHT, HEIGHT)
  pen.lineTo(LEFT, HEIGHT)
  pen.closePath()
  pen.fillStyle = ramp(pen, 0, SHORE, 0, HEIGHT, '#bccfc2', '#86aaa8', '#527682')
  pen.fill()
  ink(pen, bank, 3, 'rgba(74,74,56,.75)')
  const chance = random(5)
  for (let i = 0; i < 200; i++) {
    const x = LEFT + chance() * (RIGHT - LEFT)
    // Starts 40 below SHORE, while the lowest bank point lies 30 below it, to keep the glints on
    // the water.
    const y = SHORE + 40 + chance() * (HEIGHT - SHORE - 40)
    const long = 14 + chance() * 34
    ink(pen, [x, y, x + long / 2, y - 2.6, x + long, y], 1.4, 'rgba(247,243,224,.5)')
  }
  boat(pen, 470, SHORE + 92, 1)
  cloud(pen, 90, SHORE + 30, 210, 62, 12)
  cloud(pen, 690, SHORE + 64, 190, 56, 15)
}
