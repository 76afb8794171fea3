/*
 * Paints a whole evening kitchen in fixed places, from the back wall forward. The wall is covered
 * first, then come the window with its view, the timber, what hangs and stands on the wall, the
 * floor, the stove, and the things around it. Helpers share one pen and one coordinate system, and
 * two constants tie them together: the line where wall meets floor, and the window's middle with
 * its half sizes. Since later calls paint over earlier ones, their order is part of the picture.
 */
import { dot, EVEN, INK, ink, local, patch, polygon, pulls, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { peach } from '../house/blossom'
import { lantern } from '../land/lantern'
import { BLUE, behind, fold } from '../land/mountains'
import { random } from '../random'
import { paintThing } from '../things/paint'
import { vapour } from './steam'
import { greatStove } from './stove'

const FLOOR = 986
/**
 * `x` and `y` are the middle, `wide` and `high` are halves: the opening runs from 172 to 472
 * across and from 302 to 622 down.
 */
const WINDOW = { x: 322, y: 462, wide: 150, high: 160 }

/** The player's own kitchen in the evening: a window on the garden, what hangs and stands there, and the great stove. */
export function kitchenRoom(pen: Pen, width: number, height: number): void {
  pen.fillStyle = ramp(pen, 0, 0, 0, FLOOR, '#2a1710', [0.2, '#5f3820'], [0.6, '#b27c4c'], '#d9a468')
  pen.fillRect(0, 0, width, FLOOR)
  const chance = random(9)
  // Faint strokes, some darker and some lighter, make the plaster uneven. The draws are taken in
  // the order x, y, tone; one more draw in between would change the whole wall.
  for (let i = 0; i < 260; i++) {
    const [x, y] = [chance() * width, 200 + chance() * (FLOOR - 200)]
    const tone = chance() < 0.5 ? 'rgba(70,34,14,.1)' : 'rgba(255,226,170,.12)'
    ink(pen, [x, y, x + 50, y + 2, x + 100, y], 6, tone)
  }
  soft(pen, 610, 800, 430, '#ffb45a', 0.55)
  view(pen)
  // After the window, because the sill reaches to x 514 and the middle post, which begins at 505,
  // has to cover its end.
  timber(pen, width)
  hung(pen)
  shelf(pen)
  floor(pen, width, height)
  // The stove's foot lies at 760 + 268 = 1028, which is 42 below the wall's lower edge. So it
  // stands on the floor and must be painted after it.
  greatStove(pen, 610, 760)
  beside(pen)
  lantern(pen, 520, 274, 27, true)
}

function view(pen: Pen): void {
  const { x, y, wide, high } = WINDOW
  soft(pen, x, y, 290, '#ffd9a0', 0.7)
  pen.save()
  // Sun, hills, meadow and tree all reach beyond the opening; the clip cuts them off. It is lifted
  // before the frame is drawn, since half of the frame's line lies outside it.
  pen.beginPath()
  pen.rect(x - wide, y - high, wide * 2, high * 2)
  pen.clip()
  pen.fillStyle = ramp(pen, 0, y - high, 0, y + high, '#6a6f9c', '#e8a48a', '#ffd9a0')
  pen.fillRect(x - wide, y - high, wide * 2, high * 2)
  soft(pen, x + 84, y - 30, 170, '#ffb060', 0.9)
  dot(pen, x + 84, y - 30, 46, ramp(pen, 0, y - 76, 0, y + 16, '#f6824a', '#d8432a'))
  fold(pen, x - 70, y + 110, 300, 170, behind(BLUE, '#f6cf9c', 0.15), 5, { moss: 0.4 })
  fold(pen, x + 100, y + 120, 280, 100, behind(BLUE, '#f6cf9c', 0.4), 9, { moss: 0.4 })
  pen.fillStyle = ramp(pen, 0, y + 104, 0, y + high, '#e9c48a', '#8fa070')
  pen.fillRect(x - wide, y + 104, wide * 2, 80)
  peach(pen, x - 120, y + 190, 0.92, 6)
  pen.restore()
  // One outline three times, each thinner than the last: 24 of ink under 17 of wood leaves 3.5 of
  // ink on both sides, and the last is a thin light. The fill is fully transparent so that the
  // view stays visible.
  const frame = [x - wide, y - high, x + wide, y - high, x + wide, y + high, x - wide, y + high]
  polygon(pen, frame, 'rgba(0,0,0,0)', 24, INK)
  polygon(pen, frame, 'rgba(0,0,0,0)', 17, '#7d4526')
  polygon(pen, frame, 'rgba(0,0,0,0)', 3, '#d99a5c')
  // The bars are made the same way, 9 of ink under 5 of wood, which leaves an edge of 2. The
  // crossbar comes later and runs over the upright ones.
  for (const at of [-wide / 3, wide / 3]) {
    ink(pen, [x + at, y - high, x + at, y + high], 9, INK, EVEN)
    ink(pen, [x + at, y - high, x + at, y + high], 5, '#8a4f2e', EVEN)
  }
  ink(pen, [x - wide, y - high * 0.46, x + wide, y - high * 0.46], 9, INK, EVEN)
  ink(pen, [x - wide, y - high * 0.46, x + wide, y - high * 0.46], 5, '#8a4f2e', EVEN)
  polygon(
    pen,
    [
      x - wide - 34,
      y + high,
      x + wide + 34,
      y + high,
      x + wide + 42,
      y + high + 24,
      x - wide - 42,
      y + high + 24,
    ],
    ramp(pen, 0, y + high, 0, y + high + 24, '#c98a54', '#6a3a20'),
    3,
  )
}

function timber(pen: Pen, width: number): void {
  // Each row is the middle and half the width of a post. Their tops at 150 disappear under the
  // lower beam, which covers 118 to 192 and is painted next.
  for (const [x, half] of [
    [40, 26],
    [520, 15],
    [width - 40, 26],
  ]) {
    polygon(
      pen,
      [x - half, 150, x + half, 150, x + half, FLOOR, x - half, FLOOR],
      ramp(pen, x - half, 0, x + half, 0, '#3a1c10', '#8a4f2e', '#b9764a', '#5c2f1a'),
      2.8,
    )
  }
  // The upper beam ends at 50 and the lower one starts at 118; the rafters fill exactly the space
  // between.
  for (const [y, high] of [
    [-10, 60],
    [118, 74],
  ])
    polygon(
      pen,
      [-10, y, width + 10, y, width + 10, y + high, -10, y + high],
      ramp(pen, 0, y, 0, y + high, '#5c2f1a', '#8a4f2e', '#2f160c'),
      3,
    )
  // Rafters under the thatch.
  for (let x = 20; x < width; x += 92)
    polygon(
      pen,
      [x, 50, x + 34, 50, x + 30, 118, x + 4, 118],
      ramp(pen, x, 0, x + 34, 0, '#4a2414', '#7a4428'),
      2.4,
    )
}

/** Above the stove: ladles, peppers, garlic, a ham and a fish. */
function hung(pen: Pen): void {
  const pole = 250
  ink(pen, [556, pole, 884, pole + 4], 15, INK, EVEN)
  ink(pen, [557, pole - 1, 883, pole + 3], 9, '#b9935c', EVEN)
  // A string starts at the pole and ends at `to`. It is drawn before the thing it carries, which
  // then hides its end.
  const string = (x: number, to: number) => ink(pen, [x, pole, x, to], 3, '#3a1c10', EVEN)
  string(592, 428)
  // Peppers hang left and right in turn, 9 apart, down to 426, just above the string's end at 428.
  // One in three is lighter.
  for (let i = 0; i < 15; i++) {
    const [x, y] = [592 + (i % 2 ? 9 : -9), 300 + i * 9]
    patch(
      pen,
      [x - 4, y - 4, x + 4, y - 4, x + (i % 2 ? 17 : -9), y + 22, x + (i % 2 ? 11 : -15), y + 22],
      i % 3 ? '#c9301c' : '#e8552c',
      1.8,
    )
  }
  string(652, 310)
  for (let i = 0; i < 8; i++) {
    const [x, y] = [652 + (i % 2 ? 13 : -13), 314 + i * 13]
    dot(pen, x, y, 14, ramp(pen, x + 12, y - 12, x - 12, y + 12, '#ffffff', '#ead9cf', '#a88a94'), 2)
    ink(pen, [x, y - 12, x + 2, y, x, y + 11], 1.6, 'rgba(140,100,120,.5)')
  }
  string(726, 300)
  // The fish is drawn lying down with its head to the left, and the quarter turn brings the head
  // up. Its nose at -46 becomes 350 - 46 * 1.16, about 297, where the string ends at 300.
  local(pen, 726, 350, 1.16, () => {
    pen.rotate(Math.PI / 2)
    patch(
      pen,
      '-46 1, -26 -14, 4 -15, 28 -4, 48 -17, 43 0, 48 16, 28 5, 4 15, -26 14',
      ramp(pen, 0, -16, 0, 16, '#f0dcae', '#c08f58', '#6b4226'),
      2.6,
    )
    patch(pen, '-12 -14, 0 -25, 14 -20, 10 -11', '#a8744a', 2)
    pulls(
      pen,
      '2.4: -22 -12, -17 0, -22 12\n1.8: -8 -8, -4 0, -8 8\n1.8: 4 -8, 8 0, 4 8\n1.8: 16 -5, 19 0, 16 5',
      '#5a3420',
      EVEN,
    )
    dot(pen, -33, -4, 3, '#1f1410', 0)
  })
  for (const [x, size] of [
    [802, 30],
    [852, 26],
  ] as const) {
    ink(pen, [x, pole, x, 388], 9, INK, EVEN)
    ink(pen, [x, pole + 2, x, 386], 5, '#c9a06a', EVEN)
    pen.save()
    pen.translate(x, 404)
    patch(
      pen,
      [-size, -12, size, -12, size * 0.7, 14, 0, 22, -size * 0.7, 14],
      ramp(pen, size, 0, -size, 0, '#e6ecee', '#8d999e', '#454d52'),
      2.6,
    )
    pen.restore()
  }
}

function shelf(pen: Pen): void {
  const y = 590
  // Things are placed by their middle, so each is lifted by 0.42 of its size to stand on the
  // shelf: the first jar, 92 big, is set at 551.4. The board is painted after them and covers what
  // reaches below its upper edge.
  for (const [thing, x, size, of] of [
    ['jar', 600, 92, ''],
    ['jar', 674, 78, 'clay azure'],
    ['bowl', 740, 60, ''],
    ['gourd', 790, 88, ''],
    ['teapot', 844, 74, ''],
  ] as const)
    paintThing(pen, thing, x, y - size * 0.42, size, {
      of,
      words: thing === 'jar' ? (x < 640 ? '酱' : '醋') : '',
    })
  polygon(
    pen,
    [552, y, 888, y, 894, y + 17, 546, y + 17],
    ramp(pen, 0, y, 0, y + 17, '#d99a5c', '#7a4526'),
    2.8,
  )
  for (const x of [584, 850])
    polygon(pen, [x - 7, y + 17, x + 7, y + 17, x + 5, y + 46, x - 5, y + 46], '#6a3a20', 2.2)
}

function floor(pen: Pen, width: number, height: number): void {
  pen.fillStyle = ramp(pen, 0, FLOOR, 0, height, '#a87850', [0.2, '#7a5238'], '#2a1912')
  pen.fillRect(0, FLOOR, width, height - FLOOR)
  // Joints spread from 72 apart at the wall to 210 apart at the lower edge, around x 500, which
  // gives the floor its depth.
  for (let i = -14; i <= 14; i++)
    ink(pen, [500 + i * 72, FLOOR, 500 + i * 210, height], 3.4, 'rgba(30,14,8,.5)', { from: 0.5, to: 1 })
  for (let i = 0; i < 7; i++) {
    // The power widens the gaps towards the viewer: the first three lines lie at 1006, 1032 and
    // about 1090.
    const y = FLOOR + 20 + i ** 1.7 * 26
    ink(pen, [0, y, width, y], 2.6, 'rgba(30,14,8,.42)', EVEN)
  }
  soft(pen, 610, 1070, 1, '#ffa64a', 0.65, 330, 96)
  // A dark band across the line where wall and floor meet, so it has to come after both.
  pen.fillStyle = ramp(pen, 0, FLOOR - 8, 0, FLOOR + 16, 'rgba(20,8,4,.7)', 'rgba(20,8,4,0)')
  pen.fillRect(0, FLOOR - 8, width, 24)
}

/** Firewood, a basket of greens, and a pot that keeps warm. */
function beside(pen: Pen): void {
  soft(pen, 812, 1050, 1, '#140a06', 0.7, 120, 18)
  // Three logs, then two, then one, from the bottom row up, so that each row lies over the one
  // beneath. Rows are 36 apart and moved by 22, half the distance between neighbours.
  for (const [x, y] of [
    [762, 1036],
    [806, 1036],
    [850, 1036],
    [784, 1000],
    [828, 1000],
    [806, 964],
  ]) {
    polygon(pen, [x - 18, y - 17, x + 34, y - 26, x + 34, y + 8, x - 18, y + 18], '#6a3c20', 2.4)
    dot(pen, x - 12, y, 19, ramp(pen, x + 6, y - 16, x - 30, y + 16, '#f3cf94', '#b9814c'), 2.4)
    for (const radius of [12, 6]) {
      pen.beginPath()
      // 7 is more than a whole turn of 6.28, so the ring closes.
      pen.arc(x - 12, y, radius, 0, 7)
      pen.strokeStyle = 'rgba(110,62,28,.6)'
      pen.lineWidth = 1.8
      pen.stroke()
    }
  }
  soft(pen, 836, 762, 1, '#1a0c06', 0.7, 58, 14)
  paintThing(pen, 'jar', 836, 722, 92, { of: 'timber red', words: '汤' })
  // Painted last so that it drifts in front of the wall. Its tallest pull ends at 684 - 70 = 614,
  // a little below the shelf's board, which ends at 607.
  vapour(pen, 836, 684, 70)
}
