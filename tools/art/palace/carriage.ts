/*
 * Builds a horse and wagon that roll on the spot in a round of 20 frames. The wagon is one large
 * picture painted from back to front, while the wheels, the horse, its legs and its tail are parts
 * with keys of their own. Heights are negative upwards from the ground at 0, and the wagon's
 * measures hang on the constants below, so moving BACK, FRONT, FLOOR or ROOF moves posts, wall,
 * awning and lanterns together. WHEELS and the horse's places are plain numbers and do not follow.
 */
import { dot, EVEN, INK, ink, local, patch, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { lantern } from '../land/lantern'

/** Its floor ends at 0 and lies this high; six sit on it in two rows, and the horse stands before it. */
const [BACK, FRONT, FLOOR] = [-560, -52, -92]
const ROOF = -388
const [WIDE, HIGH] = [820, 480]
/**
 * The middle wheel stands at -306, halfway between BACK and FRONT, with the others 164 to either
 * side.
 */
const WHEELS = [-470, -306, -142]
const RADIUS = 50

/** The wagon that takes people into the palace by night: "1" drives, "2" stands. */
export function carriage(): Figure {
  const figure = new Figure(20)
    .picture('wagon', WIDE, HIGH, (pen) => {
      // Shifts the wagon within its picture, because it lies far to the left of 0 and high above
      // it. The part is placed at -246, -214 to undo exactly this, so wagon() can draw in the
      // figure's own coordinates; change both pairs together.
      pen.translate(246, 214)
      wagon(pen)
    })
    .picture('wheel', 116, 116, wheel)
    .picture('horse', 260, 230, horse)
    .picture('leg', 26, 90, leg)
    .picture('tail', 60, 80, (pen) => {
      // Both strokes start at 20 -34. The pivot 0.8, 0.1 of a 60 by 80 picture falls at 18 -32, so
      // the tail swings from its root.
      ink(pen, '20 -34, -8 -20, -14 10, -20 36', 22, INK, { from: 0.6, belly: 0.6 })
      ink(pen, '20 -34, -6 -18, -11 10, -18 32', 14, '#4a2c1c', { from: 0.6, belly: 0.6 })
    })
    .part(
      'tail',
      'tail',
      { x: -40, y: -118, pivot: [0.8, 0.1] },
      { rotation: '0 0 inOut, 10 16 inOut, 20 0' },
    )
  // Even and odd legs swing against each other: those at -14 and 82 start at -26, those at 4 and
  // 100 at 26. Each ends where it began, which keeps the round seamless.
  for (const [at, x] of [-14, 4, 82, 100].entries())
    figure.part(
      `leg${at}`,
      'leg',
      { x, y: -76, pivot: [0.5, 0.08] },
      { rotation: at % 2 ? '0 26 inOut, 10 -26 inOut, 20 26' : '0 -26 inOut, 10 26 inOut, 20 -26' },
    )
  // The horse is drawn shifted by -52, 30 and placed at 52, -126, so a point of its outline lies
  // 96 higher in the figure than its number says.
  figure
    .part('horse', 'horse', { x: 52, y: -126 }, { y: '0 0 inOut, 5 -5 inOut, 10 0 inOut, 15 -5 inOut, 20 0' })
    .part('wagon', 'wagon', { x: -246, y: -214 }, { y: '0 0, 4 -3, 8 0, 12 -2, 16 0, 20 0' })
  // Half a turn is enough for a seamless loop, as the spokes look the same after every twelfth of
  // a turn. A rim of radius 50 rolls about 157 units in that time. The wheels have no keys for y,
  // so they stay on the ground while the wagon jolts.
  for (const x of WHEELS) figure.part(`wheel${x}`, 'wheel', { x, y: -RADIUS }, { rotation: '0 0, 20 180' })
  return figure.animation('2', 1)
}

function wagon(pen: Pen): void {
  soft(pen, (BACK + FRONT) / 2, -6, 1, '#0a0604', 0.6, 290, 26)
  // Posts stand behind those who sit there.
  const lacquer = (left: number, right: number) =>
    ramp(pen, left, 0, right, 0, '#c24a30', '#7c2114', '#4a120c')
  // The ramp takes fixed positions, so each post needs its own, from its left edge to its right.
  for (const x of [BACK + 14, BACK + 178, FRONT - 178, FRONT - 14])
    polygon(pen, [x - 8, FLOOR, x - 7, ROOF + 40, x + 7, ROOF + 40, x + 8, FLOOR], lacquer(x - 8, x + 8), 3.4)
  polygon(
    pen,
    [BACK + 22, ROOF + 60, FRONT - 22, ROOF + 60, FRONT - 22, FLOOR, BACK + 22, FLOOR],
    ramp(pen, 0, ROOF + 60, 0, FLOOR, '#2b1a26', '#4a2a2c', '#6a3a2a'),
  )
  for (let x = BACK + 60; x < FRONT - 20; x += 44) ink(pen, [x, ROOF + 62, x, FLOOR], 2.4, '#7a4a34', EVEN)
  // A rail between the rows, and the floor's edge with its fittings.
  ink(pen, [BACK + 10, -214, FRONT - 10, -214], 13, INK, EVEN)
  // The gold line is narrower than the ink below it and lies 1 higher, which leaves a dark rim
  // that is thicker underneath. Other bars here are built the same way.
  ink(pen, [BACK + 12, -215, FRONT - 12, -215], 8, '#d9a94c', EVEN)
  polygon(
    pen,
    [BACK - 12, FLOOR, FRONT + 12, FLOOR, FRONT + 2, FLOOR + 34, BACK - 2, FLOOR + 34],
    ramp(pen, 0, FLOOR, 0, FLOOR + 34, '#d2563a', '#6b1a10'),
    4.4,
  )
  ink(pen, [BACK - 4, FLOOR + 10, FRONT + 4, FLOOR + 10], 5, '#ecc873', EVEN)
  for (let x = BACK + 24; x < FRONT; x += 60) dot(pen, x, FLOOR + 22, 5, '#ecc873', 2)
  // Painted after posts and wall because its band, from ROOF + 40 to ROOF + 62, covers the post
  // tops at ROOF + 40 and the wall's upper edge at ROOF + 60.
  awning(pen)
  ink(pen, [FRONT + 6, FLOOR + 20, 30, -96, 96, -108], 11, INK, EVEN)
  ink(pen, [FRONT + 6, FLOOR + 19, 30, -97, 94, -109], 6.5, '#a9743a', EVEN)
  for (const x of [BACK + 4, FRONT - 4]) lantern(pen, x, ROOF + 92, 17, true)
}

function awning(pen: Pen): void {
  const left = BACK - 26
  const right = FRONT + 26
  const silk = ramp(pen, 0, ROOF - 30, 0, ROOF + 60, '#f0d28a', '#b8812f', '#6d3f16')
  patch(
    pen,
    [left, ROOF + 44, left + 60, ROOF, (left + right) / 2, ROOF - 26, right - 60, ROOF, right, ROOF + 44],
    silk,
    4.4,
  )
  polygon(pen, [left, ROOF + 40, right, ROOF + 40, right - 4, ROOF + 62, left + 4, ROOF + 62], '#8f2a1a', 4)
  // Tassels are 22 wide at a step of 27, so 5 stays free between them.
  for (let x = left + 14; x < right - 8; x += 27) {
    patch(
      pen,
      [x - 11, ROOF + 60, x + 11, ROOF + 60, x + 8, ROOF + 80, x, ROOF + 87, x - 8, ROOF + 80],
      '#d9a94c',
      2.4,
    )
    // The seam starts lower the further it is from the middle, to follow the falling roof: at ROOF
    // + 10 in the centre, but at about ROOF + 29 for the first one, 266 away.
    ink(pen, [x, ROOF + 10 + Math.abs(x - (left + right) / 2) * 0.07, x, ROOF + 38], 2.4, '#8a5a20', EVEN)
  }
  dot(
    pen,
    (left + right) / 2,
    ROOF - 30,
    13,
    ramp(pen, 0, ROOF - 44, 0, ROOF - 16, '#fff0b4', '#c48f35'),
    3.4,
  )
}

function wheel(pen: Pen): void {
  dot(pen, 0, 0, RADIUS, '#7c2114', 6)
  dot(pen, 0, 0, RADIUS - 12, '#2a1712', 3)
  for (let spoke = 0; spoke < 6; spoke++) {
    // Each stroke runs right through the hub, so six of them, 30 degrees apart, make twelve spokes
    // and half a circle of angles is enough.
    const turn = (spoke * Math.PI) / 6
    const [x, y] = [Math.cos(turn) * (RADIUS - 12), Math.sin(turn) * (RADIUS - 12)]
    ink(pen, [-x, -y, x, y], 9, INK, EVEN)
    ink(pen, [-x, -y, x, y], 5.4, '#d9a94c', EVEN)
  }
  // Comes last to cover the point where the spokes cross.
  dot(pen, 0, 0, 12, '#ecc873', 4)
}

function horse(pen: Pen): void {
  pen.translate(-52, 30)
  const coat = ramp(pen, 0, -70, 0, 40, '#a9683c', '#6f3c22', '#41210f')
  patch(pen, '-46 -24, -20 -46, 30 -42, 70 -50, 104 -40, 112 -8, 92 22, 40 24, -10 26, -44 12', coat, 5)
  patch(pen, '76 -36, 100 -92, 124 -112, 150 -108, 176 -78, 166 -62, 138 -74, 122 -30, 104 0, 82 -6', coat, 5)
  patch(pen, '118 -108, 120 -128, 132 -112', coat, 4)
  // Its mane, the bridle and what it wears for the court.
  patch(pen, '80 -44, 92 -92, 116 -122, 108 -88, 98 -52', '#2a1712', 3)
  ink(pen, '136 -104, 142 -78', 6, '#c8432a', EVEN)
  ink(pen, '158 -90, 150 -72', 6, '#c8432a', EVEN)
  dot(pen, 140, -92, 4, INK)
  dot(pen, 170, -72, 2.6, INK)
  local(pen, 22, -30, 1, () => {
    patch(pen, '-34 -14, 36 -10, 42 34, 0 44, -36 34', ramp(pen, 0, -14, 0, 44, '#d2563a', '#7c2114'), 4)
    ink(pen, '-32 28, 0 37, 38 28', 5, '#ecc873', EVEN)
    dot(pen, 2, 10, 9, '#ecc873', 2.6)
  })
  ink(pen, '86 -34, 98 -10, 92 16', 10, INK, EVEN)
  ink(pen, '86 -34, 97 -10, 91 14', 6, '#ecc873', EVEN)
}

function leg(pen: Pen): void {
  patch(pen, '-9 -42, 9 -42, 7 -4, 5 28, -5 28, -7 -4', ramp(pen, -9, 0, 9, 0, '#8a5230', '#4a2614'), 3.4)
  polygon(pen, '-6 26, 7 26, 10 41, -6 41', INK)
}
