import { dot, INK, patch, ramp } from '../brush/ink'
import type { Pen } from '../canvas'

/** Places on the face of a die, by what it shows. */
const places: [x: number, y: number][][] = [
  [],
  [[0, 0]],
  [
    [-1, -1],
    [1, 1],
  ],
  [
    [-1, -1],
    [0, 0],
    [1, 1],
  ],
  [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ],
  [
    [-1, -1],
    [1, -1],
    [0, 0],
    [-1, 1],
    [1, 1],
  ],
  [
    [-1, -1],
    [1, -1],
    [-1, 0],
    [1, 0],
    [-1, 1],
    [1, 1],
  ],
]

/** A die of bone around 0, 0, seen a little from above. */
export function die(pen: Pen, size: number, shows: number): void {
  const half = size / 2
  pen.save()
  pen.scale(half / 50, half / 50)
  patch(
    pen,
    '-46 -34, -34 -48, 34 -48, 46 -34, 48 36, 36 50, -36 50, -48 36',
    ramp(pen, 0, -50, 0, 50, '#fffdf2', '#f2e6c8', '#cbb283'),
    5,
    INK,
  )
  patch(pen, '-38 -34, -28 -43, 28 -43, 38 -34, 0 -30', '#ffffff')
  // One and four are red.
  const colour = shows === 1 || shows === 4 ? '#b8321c' : '#2b211c'
  for (const [x, y] of places[shows]!) dot(pen, x * 23, y * 23 + 4, shows === 1 ? 15 : 9, colour)
  pen.restore()
}
