/*
 * Paints eight town houses in a space 330 wide, with X as the middle and FOOT as the ground line.
 * `townHouse` scales the pen to that space, lays a shadow on the ground and hands over to one
 * entry of HOUSES. That painter then builds its house from shared parts, mostly from back to
 * front, so what stands before a wall is painted after it.
 */
import { EVEN, ink, patch, polygon, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import type { Pen } from '../canvas'
import { straw } from '../house/cottages'
import { gateway } from '../house/openHouses'
import { lantern } from '../land/lantern'
import { bays, brackets, platform, roof, stairs, tower } from '../land/palace'
import { stall } from '../land/stall'
import { tree } from '../land/trees'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { paintThing } from '../things/paint'

/** Where a building's middle and foot lie in its picture. */
const X = 165
const FOOT = 280

/** One of the eight houses of the town that can be visited, by its number. Their names stand on plaques of the view. */
export function townHouse(pen: Pen, width: number, _height: number, { part = 1 }: PictureRecipe): void {
  // The factor comes from the width alone and serves both directions: at 660 everything doubles,
  // while the height passed in isn't read.
  pen.scale(width / 330, width / 330)
  soft(pen, X, FOOT + 4, 1, '#2a2018', 0.5, 160, 16)
  // The numbers start at 1, so 1 is the inn and 8 the mansion. Another number finds no painter and
  // the call throws.
  HOUSES[part - 1]!(pen)
}

/**
 * The order is the numbering. `views` in ground.ts lists the places by the same numbers, so a
 * house that moves here has to move there too.
 */
const HOUSES: ((pen: Pen) => void)[] = [inn, flowers, gaming, alley, market, tavern, treasures, mansion]

/** A long cloth on a pole: what the house has to offer. */
function banner(pen: Pen, x: number, y: number, word: string, colour: string, high = 84): void {
  // The pole starts 8 above `y` and ends 34 below the cloth: at the inn it runs from 144 to 270,
  // with the cloth down to 236.
  ink(pen, [x, y - 8, x, y + high + 34], 5, '#3a2418', EVEN)
  ink(pen, [x - 4, y, x + 40, y - 2], 4, '#3a2418', EVEN)
  patch(
    pen,
    [x + 4, y, x + 38, y, x + 40, y + high * 0.6, x + 34, y + high, x + 20, y + high * 0.9, x + 6, y + high],
    colour,
    2,
  )
  write(pen, word, x + 21, y + high * 0.42, 30, '#fff3d0', { font: 'Brush' })
}

function inn(pen: Pen): void {
  tower(pen, X, FOOT - 8, 146, 2, 106, '#566a72', [1])
  platform(pen, X, FOOT - 8, 128, 12)
  stairs(pen, X, FOOT - 10, FOOT + 6, 26, 34, 3)
  for (const side of [-1, 1]) lantern(pen, X + side * 100, FOOT - 60, 13, true)
  banner(pen, 22, FOOT - 128, '客', '#35567d')
}

function flowers(pen: Pen): void {
  tower(pen, X, FOOT - 6, 140, 2, 112, '#7a5a78', [0, 1, 2])
  platform(pen, X, FOOT - 6, 124, 12)
  for (const at of [-108, -64, 64, 108]) lantern(pen, X + at, FOOT - 64, 11, true)
  for (const [x, y, wide] of [
    [42, 212, 32],
    [288, 216, 32],
    [36, 252, 28],
    [294, 254, 28],
  ] as const)
    petals(pen, x, y, wide)
}

/** Silk flowers in heaps. */
function petals(pen: Pen, x: number, y: number, wide: number): void {
  const chance = random(x)
  for (let i = 0; i < 90; i++) {
    // The root spreads petals evenly over the heap: without it they would crowd in the middle. A
    // draw of 0.25 gives 0.5 of the radius, within which a quarter of the area lies.
    const [angle, far] = [chance() * 6.3, Math.sqrt(chance())]
    pen.beginPath()
    pen.ellipse(
      x + Math.cos(angle) * far * wide,
      y + Math.sin(angle) * far * wide * 0.8,
      5,
      4,
      chance() * 3,
      0,
      7,
    )
    pen.fillStyle = ['#b8496a', '#f0a0ac', '#fff0ea', '#d96a84'][i % 4]!
    pen.fill()
  }
}

function gaming(pen: Pen): void {
  bays(pen, X, FOOT - 6, 124, 92, 5, [2])
  brackets(pen, X, FOOT - 122, 128, 26)
  roof(pen, X, FOOT - 116, 156, 92, { tile: '#7a3a2a', ridge: 0.5, lift: 30 })
  platform(pen, X, FOOT - 6, 136, 12)
  paintThing(pen, 'dice', X - 84, FOOT - 10, 46)
  paintThing(pen, 'coins', X + 86, FOOT - 8, 46)
  for (const side of [-1, 1]) lantern(pen, X + side * 130, FOOT - 74, 13, true)
}

/** Two poor houses, so near to each other that the washing hangs from one to the other. */
function alley(pen: Pen): void {
  // The walls end at 140 and begin again at 186, but the roofs get 22 more on each side and so
  // come within 2 of each other.
  for (const [x, half, tile, high] of [
    [78, 62, '#5f6a64', 92],
    [252, 66, '#6a6258', 104],
  ] as const) {
    polygon(
      pen,
      [x - half, FOOT - high, x + half, FOOT - high, x + half, FOOT, x - half, FOOT],
      ramp(pen, 0, FOOT - high, 0, FOOT, '#a89878', [0.3, '#e6dcc0'], '#cbbd9c'),
      2.2,
    )
    polygon(pen, [x - 16, FOOT - 58, x + 16, FOOT - 58, x + 16, FOOT, x - 16, FOOT], '#5a3424', 2)
    for (const at of [-half * 0.64, half * 0.64])
      polygon(
        pen,
        [x + at - 13, FOOT - 64, x + at + 13, FOOT - 64, x + at + 13, FOOT - 40, x + at - 13, FOOT - 40],
        '#e8b062',
        2,
        '#5f3622',
      )
    roof(pen, x, FOOT - high + 8, half + 22, 62, { tile, ridge: 0.62, lift: 12, plain: true })
  }
  // The line is fastened 8 and 10 inside the walls' edges and sags in the middle, where the
  // clothes hang.
  ink(pen, [132, FOOT - 104, 165, FOOT - 94, 196, FOOT - 106], 2, '#3a2418', EVEN)
  for (const [x, colour] of [
    [146, '#8fb0bc'],
    [176, '#d99a86'],
  ] as const)
    patch(
      pen,
      [x - 11, FOOT - 98, x + 11, FOOT - 98, x + 13, FOOT - 62, x, FOOT - 58, x - 12, FOOT - 62],
      colour,
      1.8,
    )
  tree(pen, 166, FOOT + 2, 1.5, 'willow', 4)
  paintThing(pen, 'jar', 112, FOOT - 8, 34)
}

/** Stalls under striped cloth. */
function market(pen: Pen): void {
  // Stalls go from the far one to the near one, by their y of 234, 246 and 280, so the nearest
  // covers the others where they meet.
  stall(pen, 238, FOOT - 46, 62, '#3f6f66', [['cloth'], ['umbrella']])
  stall(pen, 92, FOOT - 34, 64, '#35567d', [['fan'], ['teapot']])
  stall(pen, 170, FOOT, 84, '#a8321f', [['cake'], ['buns'], ['fish']])
  lantern(pen, 44, FOOT - 116, 12, true)
  lantern(pen, 306, FOOT - 140, 12, true)
}

function tavern(pen: Pen): void {
  const [half, top] = [112, FOOT - 96]
  pen.fillStyle = ramp(pen, 0, top, 0, FOOT, '#7a5030', '#dba868')
  pen.fillRect(X - half, top, half * 2, 96)
  soft(pen, X, FOOT - 40, 90, '#ffcf86', 0.7)
  polygon(pen, [X - 60, FOOT - 36, X + 60, FOOT - 36, X + 66, FOOT - 24, X - 66, FOOT - 24], '#8a5434', 2)
  for (const [thing, x, size] of [
    ['jar', X - 36, 38],
    ['bowl', X + 4, 28],
    ['gourd', X + 40, 36],
  ] as const)
    paintThing(pen, thing, x, FOOT - 48, size)
  for (const at of [-half, -half * 0.36, half * 0.36, half])
    polygon(pen, [X + at - 5, top, X + at + 5, top, X + at + 5, FOOT, X + at - 5, FOOT], '#6a4028', 1.8)
  straw(pen, X, top + 10, half + 36, 88, 7)
  // Lifting y by 0.42 of the size, 21.84 for 52 and 16.8 for 40, keeps jars of different size on
  // about the same ground.
  for (const [x, size] of [
    [38, 52],
    [66, 40],
    [290, 50],
  ] as const)
    paintThing(pen, 'jar', x, FOOT - size * 0.42, size, { words: '酒' })
  banner(pen, 276, FOOT - 176, '酒', '#a8321f')
}

function treasures(pen: Pen): void {
  tower(pen, X, FOOT - 18, 126, 3, 82, '#3b686c', [1])
  platform(pen, X, FOOT - 18, 120, 18)
  stairs(pen, X, FOOT - 20, FOOT + 6, 24, 34, 4)
  paintThing(pen, 'pearl', X, 20, 26)
  for (const side of [-1, 1]) lantern(pen, X + side * 92, FOOT - 58, 12, true)
}

/** A great gate, and behind its wall the roofs of a house that nobody sees whole. */
function mansion(pen: Pen): void {
  // Roofs and trees come before the gateway, which covers their lower parts and makes them stand
  // behind it.
  roof(pen, 78, FOOT - 128, 74, 60, { tile: '#46606a', ridge: 0.56, lift: 18, plain: true })
  roof(pen, 250, FOOT - 132, 78, 66, { tile: '#46606a', ridge: 0.56, lift: 18, plain: true })
  tree(pen, 44, FOOT - 84, 1.3, 'pine', 3)
  tree(pen, 286, FOOT - 84, 1.3, 'plum', 5)
  gateway(pen, X, FOOT, 152)
}
