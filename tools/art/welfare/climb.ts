/*
 * Paints a tall landscape in which a stair climbs from a meadow to a red sun. The scene has fixed
 * measures, with extra land at both sides, and `climb` scales the pen so that its full breadth
 * fills the sheet and its lower edge meets the bottom. Land, growth and stair then go on in that
 * order, each over the one before. Height beyond the usual screen becomes sky, whose size is
 * passed on to the land.
 */
import { dot, EVEN, INK, ink, polygon, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import { type Point, points, through } from '../brush/points'
import { ring } from '../brush/strokes'
import type { Pen } from '../canvas'
import { pagoda } from '../land/houses'
import { crane } from '../land/marks'
import { BLUE, behind, fold, GREEN, mountain, OCHRE } from '../land/mountains'
import { tree } from '../land/trees'
import { faint } from '../palette'
import { random } from '../random'
import { table } from '../table'

/** What every screen shows, and what wider ones see at both sides. */
const [WIDTH, HEIGHT, SIDE] = [750, 1334, 125]
const AIR = '#f3dfc2'

/** From the meadow up to the peak. */
const STAIR = points(
  '-180 1050, -40 1010, 100 960, 290 944, 470 930, 640 880, 700 800, 610 742, 430 730, 250 716, 112 668, 84 590, 170 532, 300 510, 392 470, 420 404',
)

/** `top` is how far the sky reaches above a usual screen. */
function land(pen: Pen, top: number): void {
  // The sky starts at `-top`, so on a taller sheet the same colours stretch over more height
  // instead of leaving a bare strip.
  pen.fillStyle = ramp(
    pen,
    0,
    -top,
    0,
    760,
    '#6f97a6',
    [0.3, '#8fb0b8'],
    [0.45, '#c4cfc4'],
    [0.62, '#f4d8b2'],
    [0.78, AIR],
    [1, '#dfe0c0'],
  )
  pen.fillRect(-SIDE, -top, WIDTH + SIDE * 2, top + HEIGHT)
  mist(pen, -230, -top + 40, 1210, 300, 0.4, 8, '#e8efe8')
  mist(pen, -230, 60, 1210, 330, 0.5, 5, '#fffaf0')
  soft(pen, 420, 300, 330, '#ff9a5a', 0.8)
  dot(pen, 420, 300, 138, ramp(pen, 0, 160, 0, 440, '#f0744a', '#d8452a'))
  // Never rays before a red sun: light stands behind what waits there like a pillar.
  soft(pen, 420, 290, 1, '#fff6d8', 0.9, 120, 150)
  ring(pen, 420, 300, 158, '#ffe9b0', 7, 9, 0.9)
  for (const [x, w, h, i] of table(
    '70 280 250 3, 680 300 290 8, 210 190 150 6, -90 300 210 11, 850 280 230 13',
  ))
    fold(pen, x!, 560, w!, h!, behind(i! % 2 ? BLUE : GREEN, AIR, 0.5), i!, { lines: 0.7 })
  // From here on bands of mist alternate with rows of mountains. Each band veils the feet of the
  // row behind and is itself covered by the next one, so moving a call changes what seems near.
  mist(pen, -190, 420, 1130, 170, 1, 3, AIR)
  mountain(pen, 420, 600, 460, 240, [GREEN, BLUE, GREEN], 4, 6)
  mist(pen, -190, 520, 1130, 130, 1, 7, AIR)
  mountain(pen, 90, 800, 330, 190, [BLUE, GREEN], 6, 5)
  mountain(pen, 560, 700, 460, 130, [GREEN, OCHRE, GREEN], 9, 5)
  mountain(pen, 860, 720, 260, 170, [BLUE, GREEN], 18, 5)
  mist(pen, -190, 640, 1130, 150, 1, 9, '#f0e2c4')
  mountain(pen, 300, 900, 560, 130, [GREEN, BLUE, GREEN], 12, 6)
  mountain(pen, 730, 1010, 260, 170, [BLUE, GREEN], 15, 5)
  mountain(pen, -100, 930, 260, 190, [GREEN, BLUE], 21, 5)
  mist(pen, -190, 850, 1130, 170, 1, 11, '#ece2c4')
  // The meadow begins fully transparent at 930, so it grows out of the mist without an edge. Below
  // 1240 its last colour simply goes on to the foot of the sheet.
  pen.fillStyle = ramp(pen, 0, 930, 0, 1240, faint('#cdd2a6', 0), '#aebd92', '#6f8f78')
  pen.fillRect(-SIDE, 930, WIDTH + SIDE * 2, HEIGHT - 930)
}

function growth(pen: Pen): void {
  for (const [x, y, size, kind] of [
    [30, 870, 1.5, 'plum'],
    [724, 650, 1.3, 'pine'],
    [36, 700, 1.4, 'pine'],
    [706, 960, 1.9, 'plum'],
    [330, 800, 1.2, 'pine'],
    [520, 560, 1, 'pine'],
    [-80, 960, 1.9, 'pine'],
    [826, 1000, 2, 'pine'],
  ] as const)
    tree(pen, x, y, size, kind, x)
  pagoda(pen, 156, 530, 1.1, 6)
  for (const [x, y, size] of table('120 236 0.9, 196 276 0.66, 66 300 0.52')) crane(pen, x!, y!, size!)
  const chance = random(6)
  for (let i = 0; i < 120; i++) {
    const [x, y] = [chance() * (WIDTH + SIDE * 2) - SIDE, 1000 + chance() * 220]
    // Tufts grow from 8 at the far edge of the meadow to about 23 at the near one, which gives it
    // depth.
    const tall = 8 + (y - 1000) * 0.07
    for (const lean of [-1, 0, 1])
      ink(
        pen,
        [x, y, x + lean * 3, y - tall * 0.6, x + lean * tall * 0.6, y - tall],
        2.4,
        'rgba(50,84,62,.5)',
        { from: 0.9 },
      )
    // Every fourth tuft bears a blossom, 30 in all, and these alternate: 0, 8 and 16 are red, 4,
    // 12 and 20 pale.
    if (i % 4 === 0) dot(pen, x + 4, y - tall, 2.6, i % 8 ? '#f6d9c8' : '#e8836a')
  }
}

function stair(pen: Pen): void {
  const curve = through(STAIR, false, 12)
  const last = curve.length - 1
  // Half the breadth shrinks from 34 at the foot to 14 at the top, so the stair seems to recede.
  const half = (i: number) => 34 - 20 * (i / last)
  // Steps sideways from the curve, at a right angle to the line between the neighbours of point
  // `i`; `way` chooses the side. At both ends the point stands in for its missing neighbour. `||
  // 1` avoids dividing by zero where the neighbours coincide, and 0.72 flattens the breadth as
  // seen from a low eye.
  const side = (i: number, way: number, more = 0): Point => {
    const [ax, ay] = curve[Math.max(0, i - 1)]!
    const [bx, by] = curve[Math.min(last, i + 1)]!
    const long = Math.hypot(bx - ax, by - ay) || 1
    const reach = (half(i) + more) * way
    return [curve[i]![0] - ((by - ay) / long) * reach, curve[i]![1] + ((bx - ax) / long) * reach * 0.72]
  }
  // Goes up one side and back down the other, which is why the second half is reversed: otherwise
  // the outline would cross itself.
  const band = (more: number, dy: number) =>
    [...curve.map((_, i) => side(i, 1, more)), ...curve.map((_, i) => side(i, -1, more)).reverse()].map(
      ([x, y]): Point => [x, y + dy],
    )
  // Shadow, thickness and dark rim lie under the steps and reach about 3 beyond them, so they must
  // come first and show only at the border.
  polygon(pen, band(3, 9), 'rgba(60,52,36,.5)')
  polygon(pen, band(3, 3), '#6a5a44')
  polygon(pen, band(2.5, 0), INK)
  // Stops one short of the last point, because each step spans from `i` to `i + 1`.
  for (let i = 0; i < last; i++) {
    polygon(pen, [side(i, 1), side(i + 1, 1), side(i + 1, -1), side(i, -1)], i % 2 ? '#f3e8cd' : '#e2d3ae')
    ink(pen, [side(i + 1, 1), side(i + 1, -1)], 1.6, 'rgba(70,52,34,.75)', EVEN)
  }
}

/** A stair of stone winds through the clouds up to the sun. Screens show its lower end; what is taller has more sky. */
export function climb(pen: Pen, width: number, height: number): void {
  const scale = width / (WIDTH + SIDE * 2)
  // Sky to spare, in the scene's own units. A sheet of 500 by 800 has scale 0.5 and so 1600 units
  // of height, which leaves 266. A sheet too low for the scene gives a negative value and loses
  // its upper part.
  const top = height / scale - HEIGHT
  pen.scale(scale, scale)
  // After the scaling, so the shift counts in scene units too: x = -125 falls on the left edge and
  // y = 1334 on the lower one.
  pen.translate(SIDE, top)
  land(pen, top)
  growth(pen)
  stair(pen)
}
