/*
 * Paints things of water and stone straight onto a canvas pen. Each drawing is layered back to
 * front with its shadow first, so the order of the steps decides what covers what. The bridge
 * comes in two halves that share one curve: given the same place and scale they meet without a
 * gap, and a caller can paint somebody after the arch and before the rail.
 */
import { dot, EVEN, INK, ink, local, patch, polygon, ramp, soft } from '../brush/ink'
import { through } from '../brush/points'
import type { Pen } from '../canvas'
import { post } from '../land/palace'
import { paintThing } from '../things/paint'

/** A carp under the water: white and red, its fins like silk. */
export function koi(pen: Pen, x: number, y: number, turn: number, spots: number) {
  pen.save()
  pen.translate(x, y)
  // The squash stands before the turn and so acts on the points after it: the fish is flattened
  // along the picture's vertical whichever way it swims.
  pen.scale(1, 0.6)
  pen.rotate(turn)
  soft(pen, 6, 16, 1, '#143a44', 0.5, 36, 12)
  for (const fin of ['26 0, 38 -6, 54 -20', '26 0, 40 4, 56 16', '-8 -8, 2 -22, 14 -26', '-8 8, 2 22, 14 26'])
    ink(pen, fin, 13, 'rgba(255,244,230,.72)', { from: 0.3, to: 0.2, belly: 0.7 })
  patch(
    pen,
    '-34 0, -26 -10, -4 -12, 18 -6, 32 0, 18 6, -4 12, -26 10',
    spots ? '#fdf6ea' : '#ea6a34',
    1.8,
    'rgba(60,30,20,.8)',
  )
  pen.save()
  // The clip takes the current path, so the body must be the last outline traced before it. The
  // inner restore then lifts the clip, the outer one the position.
  pen.clip()
  for (const [sx, sy, r] of spots
    ? ([
        [-26, 0, 9],
        [-4, -5, 11],
        [18, 2, 8],
      ] as const)
    : ([[-2, 9, 10]] as const))
    dot(pen, sx, sy, r, spots ? '#e2532c' : '#f8c070')
  pen.restore()
  pen.restore()
}

/** A stone bridge with room for somebody on its crest. */
export const archOver = (pen: Pen, x: number, y: number, scale: number) =>
  local(pen, x, y, scale, () => {
    soft(pen, 0, 40, 1, '#163440', 0.7, 104, 13)
    const arch = through('50 38, 44 20, 26 6, 0 1, -26 6, -44 20, -50 38')
    // The upper edge runs left to right and the arch right to left, so the outline goes round the
    // stone without crossing itself.
    polygon(
      pen,
      [...through('-110 24, -70 2, -30 -11, 0 -14, 30 -11, 70 2, 110 24'), [114, 38], ...arch, [-114, 38]],
      ramp(pen, 80, -16, -80, 34, '#fbf4e0', '#cfc6ac', '#85867a'),
      1.6,
    )
    for (let i = 0; i <= 10; i++) {
      // Eleven joints, spread evenly by index and fanning outwards: at the crown a joint rises
      // straight by 9, at a foot, 50 across, it ends 5 further out and 6.5 higher.
      const [ax, ay] = arch[Math.round((i / 10) * (arch.length - 1))]!
      ink(pen, [ax, ay, ax * 1.1, ay - 9 + Math.abs(ax) * 0.05], 0.9, 'rgba(50,44,36,.7)', EVEN)
    }
    ink(pen, arch, 1.8, INK, EVEN)
  })
export const parapet = (pen: Pen, x: number, y: number, scale: number) =>
  local(pen, x, y, scale, () => {
    polygon(
      pen,
      [
        ...through('-110 14, -70 -8, -30 -21, 0 -24, 30 -21, 70 -8, 110 14'),
        ...through('110 24, 70 2, 30 -11, 0 -14, -30 -11, -70 2, -110 24'),
      ],
      ramp(pen, 60, -24, -60, 20, '#fffaf0', '#ddd3b8', '#a09c8a'),
      1.4,
    )
    // The posts follow a parabola close to the rail: the middle one stands at -10, the outer two,
    // 100 to either side, at 20.
    for (let at = -5; at <= 5; at++) post(pen, at * 20, 8 + (at * at * 30) / 25 - 18, 0.42)
  })

/** What waits under the blossom for guests. */
export const stoneTable = (pen: Pen, x: number, y: number) =>
  local(pen, x, y, 1, () => {
    soft(pen, 0, 42, 1, '#2f3a2a', 0.6, 116, 18)
    for (const [sx, sy] of [
      [-98, 22],
      [98, 22],
    ] as const) {
      polygon(
        pen,
        [sx - 17, sy, sx + 17, sy, sx + 20, sy + 26, sx - 20, sy + 26],
        ramp(pen, sx + 20, 0, sx - 20, 0, '#e9e2cc', '#8a8a7c'),
        2,
      )
      pen.beginPath()
      pen.ellipse(sx, sy, 20, 8, 0, 0, 7)
      pen.fillStyle = '#c2432c'
      pen.fill()
      pen.strokeStyle = INK
      pen.lineWidth = 2
      pen.stroke()
    }
    polygon(pen, '-24 6, 24 6, 34 44, -34 44', ramp(pen, 34, 0, -34, 0, '#e9e2cc', '#8a8a7c'), 2.2)
    // The darker ellipse lies 9 lower and goes first; what the pale top leaves uncovered reads as
    // the slab's thickness.
    for (const [dy, fill] of [
      [9, '#8f8f80'],
      [0, '#efe9d6'],
    ] as const) {
      pen.beginPath()
      pen.ellipse(0, dy, 84, 26, 0, 0, 7)
      pen.fillStyle = fill
      pen.fill()
      pen.strokeStyle = INK
      pen.lineWidth = 2.4
      pen.stroke()
    }
    for (const [thing, tx, ty, size] of [
      ['jar', -50, -22, 44],
      ['fish', 4, -10, 58],
      ['cake', 52, -12, 38],
      ['cup', -18, 8, 18],
      ['cup', 34, 10, 18],
    ] as const)
      paintThing(pen, thing, tx, ty, size)
  })
