/*
 * Paints a tomb from above by turning cells of the game's map into rectangles on the picture. Rock
 * comes first, then the passages, the floors and walls, the furniture and at last the light and
 * the dark edges, because each layer hides part of the one before. Passages and furniture refer to
 * chambers by their index in tombChambers, so the order of that list binds all three. The seed,
 * with the index added for each chamber, feeds the random marks.
 */
import { TOMB_COLUMNS, TOMB_ROWS, tombChambers } from '../../../game/shared/tomb'
import { contour, EVEN, INK, ink, polygon, ramp, soft } from '../brush/ink'
import { blotches } from '../brush/mist'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import { furniture } from './cryptPieces'

/** Where the cells lie on the picture; the map's skin has the same place for its points. */
const AREA = { x: 100, y: 190, width: 3300, height: 1330 }
/**
 * Derived from the grid, so a change of its columns or rows rescales the chambers and keeps them
 * inside AREA.
 */
const CELL = { width: AREA.width / TOMB_COLUMNS, height: AREA.height / TOMB_ROWS }
/** Of the wall at the back of each chamber. */
const WALL = 74

/**
 * The floor of a chamber in pixels, with x and y at its upper left corner. The wall at the back is
 * not part of the height: for a chamber in column 0 and row 0, y is 190 - 20 = 170 and the wall
 * fills 96 to 170.
 */
export interface Chamber {
  x: number
  y: number
  width: number
  height: number
}

/** A little more than the cells: what lies in the outermost ones has to stand on the floor too. */
const chambers: Chamber[] = tombChambers.map(([column, row, width, height]) => ({
  x: AREA.x + column * CELL.width - 34,
  y: AREA.y + row * CELL.height - 20,
  width: width * CELL.width + 62,
  height: height * CELL.height + 48,
}))

/** Which chambers a passage joins. */
const passages = [
  [0, 1],
  [0, 2],
  [0, 3],
  [1, 4],
  [3, 4],
  [3, 5],
  [2, 5],
  [3, 6],
  [6, 7],
  [4, 7],
  [6, 8],
  [5, 8],
  [6, 9],
  [7, 10],
  [9, 10],
  [9, 11],
  [8, 11],
  [9, 12],
  [10, 12],
  [11, 12],
] as const

/** The old tomb from above, as far as lamps light it: chambers in the rock, and passages between them. */
export function crypt(pen: Pen, width: number, height: number, _recipe: object, seed: number): void {
  rock(pen, width, height, seed)
  for (const [from, to] of passages) passage(pen, chambers[from]!, chambers[to]!)
  // Those further down stand before the others.
  const order = chambers.map((each, at) => ({ each, at })).sort((a, b) => a.each.y - b.each.y)
  // All floors are done before any furniture, or the dark border of a lower chamber could cover
  // things in the one above. The index from before the sorting comes along, since it picks the
  // seed and the furniture; sorting works on a copy, so passages still find their chambers.
  for (const { each, at } of order) chamber(pen, each, seed + at)
  for (const { each, at } of order) furniture[at]!(pen, each, random(seed + at))
  shadows(pen, width, height)
}

function rock(pen: Pen, width: number, height: number, seed: number): void {
  pen.fillStyle = ramp(pen, 0, 0, width * 0.3, height, '#3a332d', '#2a2521', '#211d1b')
  pen.fillRect(0, 0, width, height)
  blotches(pen, 0, 0, width, height, '#5b5044', { opacity: 0.4, seed, wide: 1.6, cover: 0.05 })
  blotches(pen, 0, 0, width, height, '#141110', { opacity: 0.6, seed: seed + 3, wide: 1.2, cover: 0 })
  const chance = random(seed)
  for (let i = 0; i < 420; i++) {
    const [x, y] = [chance() * width, chance() * height]
    const long = 30 + chance() * 90
    // Between -0.3 and 0.7 of the length, so most cracks fall towards the right. With a length of
    // 60 and a draw of 0.8 the drop is 30, of which just 9 are reached halfway, and that bends the
    // line.
    const drop = (chance() - 0.3) * long
    const colour = chance() < 0.5 ? 'rgba(12,9,8,.55)' : 'rgba(134,116,94,.2)'
    ink(pen, [x, y, x + long * 0.5, y + drop * 0.3, x + long, y + drop], 2 + chance() * 4, colour)
  }
}

const FLOOR = ['#a08a6c', '#84705a', '#5f5145'] as const

/** From the middle of one to the middle of the other, round one corner. */
function passage(pen: Pen, from: Chamber, to: Chamber): void {
  const middle = ({ x, y, width, height }: Chamber) => [x + width / 2, y + height / 2] as const
  const [[x0, y0], [x1, y1]] = [middle(from), middle(to)]
  // The longer direction goes first. From 0, 0 to 300, 100 the corner is at 300, 0; to 100, 300 it
  // is at 0, 300. Equal distances start vertically.
  const way = Math.abs(x1 - x0) > Math.abs(y1 - y0) ? [x0, y0, x1, y0, x1, y1] : [x0, y0, x0, y1, x1, y1]
  const line = (width: number, colour: string, down = 0) => {
    pen.beginPath()
    pen.moveTo(way[0]!, way[1]! + down)
    pen.lineTo(way[2]!, way[3]! + down)
    pen.lineTo(way[4]!, way[5]! + down)
    pen.lineWidth = width
    pen.lineJoin = 'miter'
    pen.strokeStyle = colour
    pen.stroke()
  }
  // The same path is stroked from wide to narrow, so what is left of each stroke becomes a border.
  // On a level stretch the second one, moved up by 14, reaches 66 above the middle and the floor
  // 42, which leaves 24 as the wall behind; below, 17 of the darkest stroke remain as an edge.
  line(118, '#120f0e')
  line(104, '#4e443a', -14)
  line(84, FLOOR[1])
  line(60, blend(FLOOR[1], FLOOR[0], 0.5))
  // Marks of 3 with gaps of 42, as wide as the floor, look like joints between slabs. The dashes
  // have to be cleared afterwards, or later strokes would be broken too.
  pen.setLineDash([3, 42])
  line(84, 'rgba(34,24,18,.5)')
  pen.setLineDash([])
}

function chamber(pen: Pen, { x, y, width, height }: Chamber, seed: number): void {
  const chance = random(seed)
  pen.fillStyle = '#110e0d'
  // Leaves a dark border of 22 at the sides, 16 above the wall and 24 below the floor, and covers
  // the ends of the passages, which run on to the middle of the chamber.
  pen.fillRect(x - 22, y - WALL - 16, width + 44, height + WALL + 40)
  // The wall at the back, course by course.
  pen.fillStyle = ramp(pen, 0, y - WALL, 0, y, '#6d6052', '#8d7b66', '#4a4037')
  pen.fillRect(x - 8, y - WALL, width + 16, WALL)
  for (let row = 0; row < 3; row++) {
    const top = y - WALL + (row * WALL) / 3
    ink(pen, [x - 8, top, x + width + 8, top], 2.4, 'rgba(28,20,16,.6)', EVEN)
    // Every other course starts 34 further right, so that joints do not stand above each other.
    for (let at = x + (row % 2) * 34; at < x + width; at += 60 + chance() * 14)
      ink(pen, [at, top + 2, at, top + WALL / 3 - 2], 2, 'rgba(28,20,16,.5)', EVEN)
  }
  pen.fillStyle = ramp(pen, 0, y - WALL, 0, y - WALL + 12, '#b59f80', '#7a6a58')
  pen.fillRect(x - 12, y - WALL - 4, width + 24, 12)
  // Slabs of the floor, each with a shade of its own.
  pen.fillStyle = ramp(pen, x, y, x, y + height, FLOOR[1], FLOOR[0], FLOOR[2])
  pen.fillRect(x, y, width, height)
  const [across, down] = [58, 46]
  for (let row = 0; row * down < height; row++)
    for (let at = -(row % 2) * 0.5; at * across < width; at++) {
      // Odd rows begin half a slab to the left, and what sticks out is cut off: the first slab
      // there runs from x to x + 29. The last row is cut in the same way, so a floor 200 high ends
      // with slabs of 16.
      const left = Math.max(x, x + at * across)
      const right = Math.min(x + width, x + (at + 1) * across)
      const foot = Math.min(down, height - row * down)
      pen.fillStyle = chance() < 0.5 ? faint('#e0c89c', chance() * 0.16) : faint('#2a1e16', chance() * 0.18)
      pen.fillRect(left, y + row * down, right - left, foot)
      pen.strokeStyle = 'rgba(40,28,20,.45)'
      pen.lineWidth = 1.6
      pen.strokeRect(left, y + row * down, right - left, foot)
    }
  for (let i = 0; i < width / 90; i++) {
    const [cx, cy] = [x + 20 + chance() * (width - 60), y + 20 + chance() * (height - 50)]
    ink(pen, [cx, cy, cx + 16, cy + 9, cx + 22, cy + 24, cx + 40, cy + 30], 2.4, 'rgba(26,18,14,.55)')
  }
  // The wall throws its shadow on the first 40 of the floor.
  pen.fillStyle = ramp(pen, 0, y, 0, y + 40, 'rgba(18,12,9,.7)', 'rgba(18,12,9,0)')
  pen.fillRect(x, y, width, 40)
  const edge = [x, y, x + width, y, x + width, y + height, x, y + height]
  polygon(pen, edge, 'rgba(0,0,0,0)', 5, INK)
  contour(pen, [x - 2, y + height, x + width / 2, y + height + 2, x + width + 2, y + height], 9, '#0c0908')
}

function shadows(pen: Pen, width: number, height: number): void {
  for (const { x, y, width: w, height: h } of chambers)
    soft(pen, x + w / 2, y + h / 2, 1, '#ffca7a', 0.3, w * 0.75, h * 0.85)
  // The second band runs upwards from the lower edge, so its start is the larger number. Math.min
  // and Math.abs turn both into a proper rectangle: at a height of 1600 it begins at 1450 and is
  // 150 high.
  for (const [from, to] of [
    [0, 190],
    [height, height - 150],
  ]) {
    pen.fillStyle = ramp(pen, 0, from!, 0, to!, 'rgba(9,7,6,.92)', 'rgba(9,7,6,0)')
    pen.fillRect(0, Math.min(from!, to!), width, Math.abs(to! - from!))
  }
}
