/*
 * Draws what stands in the chambers of the tomb. The list at the end holds one function for each
 * chamber, looked up by the chamber's index, and these combine small painters for lamps, pillars,
 * coffins, warriors, basins and heaps. Places are given as shares of a chamber and turned into
 * pixels by at, so furniture moves along when a chamber changes its size. Things further back are
 * mostly painted first, so that nearer ones overlap them. The Chamber import is for types alone,
 * which keeps the two modules from loading each other in a circle.
 */
import { dot, EVEN, ink, local, patch, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { lantern } from '../land/lantern'
import { paintThing } from '../things/paint'
import type { Chamber } from './crypt'

/**
 * Paints onto a floor that is already there. The basins draw on chance; the other entries leave it
 * out and look the same with any seed.
 */
type Furnish = (pen: Pen, chamber: Chamber, chance: () => number) => void

/**
 * Hangs the lamps in the middle of equal parts of the width: two in a chamber 400 wide are at 100
 * and 300. The 38 above the floor's edge is about half the height of the wall.
 */
const lamps = (pen: Pen, { x, y, width }: Chamber, count: number) => {
  for (let i = 0; i < count; i++) lantern(pen, x + ((i + 0.5) * width) / count, y - 38, 13, true)
}

/** Stone of the tomb, lit from above. */
const stone = (pen: Pen, top: number, foot: number) =>
  ramp(pen, 0, top, 0, foot, '#d6c5a4', '#96836a', '#51463b')

/**
 * The foot stands at y and the top is 134 higher. Base and capital come after the shaft because
 * they cover its two ends.
 */
const pillar = (pen: Pen, x: number, y: number) => {
  soft(pen, x + 6, y + 4, 1, '#0e0a08', 0.7, 46, 16)
  const shaft = ramp(pen, x - 18, 0, x + 18, 0, '#5a1a12', '#c4543a', '#7a2416')
  polygon(pen, [x - 17, y - 120, x + 17, y - 120, x + 17, y, x - 17, y], shaft, 2.6)
  polygon(pen, [x - 25, y - 8, x + 25, y - 8, x + 29, y + 8, x - 29, y + 8], stone(pen, y - 8, y + 8), 2.4)
  polygon(pen, [x - 24, y - 134, x + 24, y - 134, x + 19, y - 118, x - 19, y - 118], '#c9954a', 2.2)
}

/**
 * Drawn around its own origin and then scaled: the lid is 252 wide at scale 1 and about 156 at
 * 0.62. The lid comes after the front and overlaps it by 2, so no gap shows between them.
 */
const coffin = (
  pen: Pen,
  x: number,
  y: number,
  scale: number,
  [light, mid, dark]: readonly [string, string, string],
) =>
  local(pen, x, y, scale, () => {
    soft(pen, 0, 34, 1, '#0e0a08', 0.75, 150, 34)
    polygon(pen, '-118 -14, 118 -14, 118 38, -118 38', ramp(pen, 0, -14, 0, 38, mid, dark), 3)
    polygon(pen, '-104 -48, 104 -48, 126 -12, -126 -12', ramp(pen, -100, -48, 90, -12, light, mid), 3)
    ink(pen, '-84 -32, 0 -36, 86 -31', 5, dark, { from: 0.4, to: 0.4 })
    for (const at of [-78, -26, 26, 78]) ink(pen, [at, -4, at, 28], 4, light, EVEN)
  })

/**
 * Light, middle and dark, in the order in which coffin takes them apart. The lid runs from light
 * to middle and the front from middle to dark, so swapped entries would turn the lighting round.
 */
const JADE = ['#d8efdc', '#8fc0a0', '#3f6f58'] as const
const GOLDEN = ['#f6e0a4', '#c08a3a', '#5f3a16'] as const
const PLAIN = ['#d6c5a4', '#96836a', '#51463b'] as const

/** One of the army of clay. */
const warrior = (pen: Pen, x: number, y: number) =>
  local(pen, x, y, 1, () => {
    // The feet are at the origin, and the shadow lies beneath everything else.
    soft(pen, 2, 2, 1, '#0e0a08', 0.65, 24, 8)
    patch(
      pen,
      '-13 -4, -15 -34, -9 -46, 9 -46, 15 -34, 13 -4, 0 0',
      ramp(pen, -14, 0, 14, 0, '#d0986a', '#7a4c34'),
      2,
    )
    dot(pen, 0, -55, 9, '#c48a60', 2)
    patch(pen, '-7 -62, 0 -72, 8 -62, 0 -59', '#7a4c34', 1.6)
    for (const line of [-34, -24, -14]) ink(pen, [-12, line, 12, line], 1.8, '#56331f', EVEN)
    ink(pen, [17, -66, 17, 0], 2.6, '#3a2a20', EVEN)
  })

/** A basin along the wall. */
const water = (pen: Pen, { x, y, width, height }: Chamber, chance: () => number) => {
  // Ends at 0.42 of the height, which leaves the floor below it free.
  const [left, top, right, foot] = [x + 50, y + 22, x + width - 50, y + height * 0.42]
  const pool = [left, top, right, top, right, foot, left, foot]
  polygon(pen, pool, ramp(pen, 0, top, 0, foot, '#17343a', '#2f6a6a', '#1a3f48'), 8, '#4a4037')
  for (let i = 0; i < 18; i++) {
    // A ripple starts at most 90 before the right edge and is 66 long, so it ends at least 24
    // inside the basin. This holds while the basin is wider than 110 and deeper than 22.
    const [wx, wy] = [left + 20 + chance() * (right - left - 110), top + 12 + chance() * (foot - top - 22)]
    ink(pen, [wx, wy, wx + 32, wy - 3, wx + 66, wy], 2.4, 'rgba(190,232,220,.5)')
  }
  for (const at of [0.2, 0.5, 0.8])
    paintThing(pen, 'lotus', left + at * (right - left), (top + foot) / 2 + 10, 54)
}

const heap = (pen: Pen, x: number, y: number, things: readonly string[], size: number) => {
  soft(pen, x, y + size * 0.35, 1, '#0e0a08', 0.6, size * 1.5, size * 0.5)
  things.forEach((thing, i) => {
    // Counts from the middle, so the row stays centred on x: three things get -1, 0 and 1, two get
    // -0.5 and 0.5. Steps of 0.62 of the size let neighbours overlap, and every second thing lies
    // a little lower.
    const at = i - (things.length - 1) / 2
    paintThing(pen, thing, x + at * size * 0.62, y + (i % 2) * size * 0.26, size)
  })
}

/**
 * Takes shares of the width and height, where 0.5, 0.5 is the middle of the floor, and gives a
 * pair that can be spread into the x and y of a painter. Loops and heap have local variables of
 * the same name that hide it.
 */
const at = ({ x, y, width, height }: Chamber, right: number, down: number): [number, number] => [
  x + width * right,
  y + height * down,
]

/** What stands in each chamber, in their order; most of the floor stays free for what players find. */
export const furniture: Furnish[] = [
  // Stairs, and daylight on them.
  (pen, room) => {
    const { x, y } = room
    // Each step is 19 high and 7 wider on both sides at its foot, exactly where the next begins,
    // so the stairs have no gaps. The first starts 66 above the floor, on the wall, and the last
    // ends 67 below its edge.
    for (let step = 0; step < 7; step++) {
      const top = y - 66 + step * 19
      const half = 44 + step * 7
      const tread = [x + 90 - half, top, x + 90 + half, top, x + 97 + half, top + 19, x + 83 - half, top + 19]
      polygon(pen, tread, stone(pen, top, top + 19), 2.4)
    }
    soft(pen, x + 86, y + 10, 190, '#dff0ff', 0.7, 0.8, 1)
    for (const right of [0.48, 0.86]) pillar(pen, ...at(room, right, 0.32))
  },
  (pen, room) => {
    lamps(pen, room, 3)
    for (const right of [0.14, 0.86]) heap(pen, ...at(room, right, 0.3), ['jar', 'jar', 'bowl'], 58)
  },
  (pen, room) => {
    lamps(pen, room, 3)
    coffin(pen, ...at(room, 0.24, 0.4), 0.62, PLAIN)
    coffin(pen, ...at(room, 0.76, 0.4), 0.62, PLAIN)
  },
  // The army of clay.
  (pen, room) => {
    lamps(pen, room, 4)
    // The rows stand at 0.24 and 0.37, and again at 0.84 and 0.97, with the floor between them
    // free. Nine files reach from 0.08 to 0.92. The row is the outer loop so that those in front
    // cover those behind.
    for (let row = 0; row < 2; row++)
      for (let file = 0; file < 9; file++) {
        warrior(pen, ...at(room, 0.08 + file * 0.105, 0.24 + row * 0.13))
        warrior(pen, ...at(room, 0.08 + file * 0.105, 0.84 + row * 0.13))
      }
  },
  (pen, room) => {
    lamps(pen, room, 3)
    for (const right of [0.12, 0.5, 0.88])
      heap(pen, ...at(room, right, 0.24), ['saber', 'swords', 'flag'], 66)
  },
  water,
  // Where somebody sleeps in jade.
  (pen, room) => {
    const { x, y, width, height } = room
    // The glow lies under the coffin and must come before it, or it would wash out the jade.
    soft(pen, x + width / 2, y + height * 0.36, 240, '#a8f0d8', 0.5)
    coffin(pen, ...at(room, 0.5, 0.36), 1, JADE)
    for (const right of [0.1, 0.9]) pillar(pen, ...at(room, right, 0.34))
    lamps(pen, room, 2)
  },
  (pen, room) => {
    lamps(pen, room, 3)
    for (const right of [0.12, 0.38, 0.64, 0.9]) heap(pen, ...at(room, right, 0.26), ['scroll', 'manual'], 58)
  },
  (pen, room) => {
    lamps(pen, room, 3)
    heap(pen, ...at(room, 0.16, 0.32), ['coins', 'ingot', 'coins'], 64)
    heap(pen, ...at(room, 0.82, 0.32), ['ingot', 'coins', 'gem'], 64)
  },
  (pen, room) => {
    lamps(pen, room, 3)
    // The inner loop goes from back to front, so a near pillar can cover the far one on its side.
    for (const right of [0.1, 0.9]) for (const down of [0.34, 0.84]) pillar(pen, ...at(room, right, down))
    heap(pen, ...at(room, 0.5, 0.18), ['lamp', 'bowl', 'lamp'], 70)
  },
  (pen, room) => {
    lamps(pen, room, 3)
    for (const right of [0.14, 0.86]) heap(pen, ...at(room, right, 0.28), ['zither', 'bell'], 66)
  },
  water,
  // He who had all of it built.
  (pen, room) => {
    const { x, y, width, height } = room
    // Wider and warmer than the glow around the jade coffin, and likewise painted before what
    // stands in it.
    soft(pen, x + width / 2, y + height * 0.3, 300, '#ffc04a', 0.6)
    for (const right of [0.08, 0.92]) for (const down of [0.32, 0.82]) pillar(pen, ...at(room, right, down))
    coffin(pen, ...at(room, 0.5, 0.3), 1.15, GOLDEN)
    heap(pen, ...at(room, 0.24, 0.22), ['crown', 'coins'], 56)
    heap(pen, ...at(room, 0.76, 0.22), ['gem', 'ingot'], 56)
    lamps(pen, room, 2)
  },
]
