/*
 * Paints the dining furniture: a laid table on its carpet, and an empty cushion ringed in light.
 * Both exported functions draw straight onto the given pen from back to front, so the order of
 * calls is the layering. Sideways positions are measured from half the width. The table keeps
 * fixed heights and lets just the carpet's foot follow `height`, while the seat's centre moves
 * with it.
 */
import { dot, EVEN, INK, ink, patch, polygon, ramp, soft } from '../brush/ink'
import type { Point } from '../brush/points'
import type { Pen } from '../canvas'
import { paintThing } from '../things/paint'

/** A laid table on its own carpet, with room for heads at both ends. Dishes come later. */
export function banquetTable(pen: Pen, width: number, height: number): void {
  const x = width / 2
  carpet(pen, x, 108, height - 10)
  soft(pen, x, 236, 1, '#07060c', 0.85, 330, 24)
  soft(pen, x, 112, 1, '#ffb45a', 0.5, 330, 100)
  // Silk to the ground, gold along its edge.
  const folds = Array.from({ length: 25 }, (_, i): Point => [x - 226 + i * 18.83, 232 + (i % 2 ? 5 : -3)])
  const silk = ramp(pen, 0, 166, 0, 236, '#cf4a30', '#94261a', '#5a1010')
  // `reverse` works in place, so it gets a copy: the hem below still needs `folds` running left to
  // right.
  polygon(pen, [[x - 220, 166], [x + 220, 166], ...[...folds].reverse()], silk, 2.6)
  // Odd steps are the folds that dip to 237; the creases stop at 228, above the gold hem.
  for (let i = 1; i < 24; i += 2)
    ink(pen, [x - 222 + i * 18.5, 172, x - 225 + i * 18.8, 228], 7, 'rgba(40,4,8,.36)', { from: 0.2, to: 1 })
  ink(pen, folds, 6, '#e9bf62', EVEN)
  const wood = ramp(pen, x + 210, 94, x - 210, 166, '#f3b878', '#b8643c', '#6f2c1c')
  polygon(pen, [x - 190, 94, x + 190, 94, x + 226, 166, x - 226, 166], wood, 2.8)
  polygon(pen, [x - 178, 100, x + 178, 100, x + 209, 159, x - 209, 159], 'rgba(0,0,0,0)', 1.8, '#f3d28a')
  polygon(pen, [x - 226, 166, x + 226, 166, x + 224, 175, x - 224, 175], '#7a2a18', 2)
  soft(pen, x, 128, 1, '#fff0c0', 0.6, 170, 32)
  // `at` counts from the table's centre, but `up` is a plain canvas height.
  for (const [thing, at, up, size] of [
    ['jar', -152, 102, 46],
    ['cup', -160, 142, 22],
    ['cup', 160, 142, 22],
    ['teapot', 156, 108, 40],
  ] as const)
    paintThing(pen, thing, x + at, up, size)
}

/** Celadon wool with a gold border: every table has its own island of light. */
function carpet(pen: Pen, x: number, top: number, foot: number): void {
  // Four corners, clockwise from the top left. An inset of 22 moves the top corners 22 inwards but
  // just 8.8 down, which keeps the slant of a floor seen from above.
  const edge = (inset: number) => [
    x - 322 + inset,
    top + inset * 0.4,
    x + 322 - inset,
    top + inset * 0.4,
    x + 358 - inset * 1.1,
    foot - inset * 0.5,
    x - 358 + inset * 1.1,
    foot - inset * 0.5,
  ]
  polygon(pen, edge(0), ramp(pen, 0, top, 0, foot, '#4f8a84', '#2c625f'), 2.2, '#0f1c20')
  polygon(pen, edge(9), 'rgba(0,0,0,0)', 4, '#d9ac52')
  polygon(pen, edge(22), ramp(pen, 0, top, 0, foot, '#3b706e', '#1f4a4c'), 1.6, '#d9ac52')
}

/** A brocade cushion in a ring of light: whoever taps it dines here. */
export function freeSeat(pen: Pen, width: number, height: number): void {
  const [x, y] = [width / 2, height * 0.44]
  soft(pen, x, y + 8, height * 0.56, '#ffcf6a', 0.8, 1.3, 1)
  // Widest first: the 5 wide gold leaves 2 of the dark 9 showing on either side.
  for (const [line, colour] of [
    [9, INK],
    [5, '#f0c460'],
    [1.6, '#fff6d0'],
  ] as const) {
    pen.beginPath()
    pen.ellipse(x, y + 18, 66, 30, 0, 0, 7)
    pen.strokeStyle = colour
    pen.lineWidth = line
    pen.stroke()
  }
  const silk = ramp(pen, x + 50, y - 20, x - 50, y + 40, '#f7926a', '#cf4a30', '#8a2016')
  const corners = [-40, -16, 0, -21, 40, -16, 47, 4, 56, 30, 0, 38, -56, 30, -47, 4]
  // Even entries are x, odd ones y, so `low` shifts the shape straight down; `lies(9)` goes first
  // and shows as the cushion's thickness.
  const lies = (low: number) => corners.map((at, i) => (i % 2 ? y + at + low : x + at))
  patch(pen, lies(9), '#5a100c', 2.6)
  patch(pen, lies(0), silk, 2.6)
  patch(
    pen,
    corners.map((at, i) => (i % 2 ? y + 7 + (at - 7) * 0.74 : x + at * 0.78)),
    'rgba(0,0,0,0)',
    2.4,
    '#f3cb70',
  )
  // The four creases meet at the point the inner border shrinks towards, and the button covers
  // their ends.
  for (const [across, along] of [
    [-30, -7],
    [30, -7],
    [-40, 21],
    [40, 21],
  ] as const)
    ink(pen, [x + across, y + along, x + across * 0.5, y + 7 + (along - 7) * 0.5, x, y + 7], 3, '#8a2016')
  dot(pen, x, y + 7, 5.5, '#f3cb70')
}
