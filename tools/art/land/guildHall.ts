/*
 * Paints one interior from back to front: the night outside, then floor, carpet, back wall,
 * columns and beams, then the folding screen, the stepped platform, the chair and last the
 * lanterns. Nothing passes between these steps but the pen and what is already on the canvas, so
 * their order matters: later shapes hide edges that earlier ones leave open. The entry point
 * shifts the pen once, and the helpers work in those shifted coordinates, where y runs from -167
 * to 1501.
 */
import { dot, EVEN, INK, ink, local, patch, polygon, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { WIDTH } from './ground'
import { pagoda } from './houses'
import { lantern } from './lantern'
import { crane } from './marks'
import { BLUE, behind, fold, GREEN } from './mountains'
import type { Place } from './view'

/** So far above the lowest screens the sheet begins; all below is measured on them. */
const ABOVE = 167
/** Where it ends. */
const FOOT = 1501
/** Where all lines of the floor meet. */
const EYE = [375, 330] as const

/** A guild's hall: lamplight within, moonlight without. People stand on the carpet that leads to the leader's seat. */
export const guildHall: Place = ({ pen }) => {
  // Puts y = 0 at 167 on the sheet, so FOOT lands at 167 + 1501 = 1668. The shift is still on the
  // pen when this function returns.
  pen.translate(0, ABOVE)
  night(pen)
  timberwork(pen)
  screen(pen, 375, 448, 336, 178)
  dais(pen)
  seat(pen, 375, 486)
  for (const [x, y, size] of [
    [196, 312, 21],
    [554, 312, 21],
    [710, 348, 32],
  ] as const)
    lantern(pen, x, y, size, true)
}

/** The hall is open at its sides: moon, mountains, other lights far away. */
function night(pen: Pen) {
  // The sky reaches down to 620 although the floor starts at 520. The floor is painted later and
  // covers the overlap, together with the feet of the mountains at 560 and 580.
  pen.fillStyle = ramp(pen, 0, 0, 0, 600, '#0d1730', '#27456b', '#6f93ab')
  pen.fillRect(0, 0, WIDTH, 620)
  soft(pen, 44, 346, 210, '#dfeaf6', 0.8)
  dot(pen, 44, 346, 38, ramp(pen, 0, 308, 0, 384, '#fffbe8', '#eadfbd'))
  const air = '#7f9db4'
  for (const [x, foot, width, height, seed, part] of [
    [30, 560, 260, 200, 3, 0.35],
    [150, 560, 180, 170, 8, 0.2],
    [620, 560, 230, 250, 5, 0.3],
    [736, 560, 220, 220, 11, 0.12],
    [-10, 580, 180, 110, 15, 0],
  ] as const)
    fold(
      pen,
      x,
      foot,
      width,
      height,
      behind({ top: '#1d3557', mid: '#44658a', foot: air, line: '#0b1326' }, air, part),
      seed,
      { moss: 0.4 },
    )
  pagoda(pen, 654, 462, 0.6, 5, true)
  mist(pen, -60, 470, 870, 110, 0.9, 4, '#a9c0cc')
}

/** Columns that grow towards the viewer, beams over them, a floor of dark stone that holds the lamps' light. */
function timberwork(pen: Pen) {
  pen.fillStyle = ramp(pen, 0, 520, 0, FOOT, '#7f8f88', [0.08, '#4f6a70'], [0.4, '#2c434e'], [1, '#101b24'])
  pen.fillRect(0, 520, WIDTH, FOOT - 520)
  const [eyeX, eyeY] = EYE
  // Seams that run away from the viewer. (1501 - 330) / (520 - 330) is about 6.16, so a line that
  // starts i * 34 from the middle must end roughly 6.17 times as far out to point at EYE. The
  // factor has to change with EYE or FOOT.
  for (let i = -14; i <= 14; i++)
    ink(pen, [eyeX + i * 34, 520, eyeX + i * 34 * 6.17, FOOT], 3, 'rgba(8,14,20,.5)', {
      from: 0.3,
      to: 1,
    })
  // Cross joints spread by 13 percent a row, starting at the floor's far edge: row 0 lies at 330 +
  // 190 = 520. Row 15 lies at about 1518, just past FOOT, so sixteen rows fill the floor.
  for (let row = 0; row < 16; row++) {
    const y = eyeY + 190 * 1.13 ** row
    ink(pen, [-20, y, 375, y, 770, y], 0.8 + row * 0.14, 'rgba(8,14,20,.45)', EVEN)
  }
  carpet(pen)
  for (const [x, wide] of [
    [375, 300],
    [150, 130],
    [600, 130],
  ] as const)
    soft(pen, x, 566, 1, '#ffb45a', 0.5, wide, 150)
  // back columns, wall and beams
  pen.fillStyle = ramp(pen, 0, 200, 0, 500, '#2a120c', '#6a2818', '#9a4a28')
  // The wall stops at 516, four short of the floor. The lowest step of the dais, painted later
  // from 508 to 526 and wider than the wall, closes that gap.
  pen.fillRect(190, 200, 370, 316)
  soft(pen, 375, 380, 260, '#ffb45a', 0.6, 1, 0.7)
  // Draws a shaft from y = 0 to its foot, then the painted band and the stone base, all sized from
  // half. The ramp runs across the shaft with its lightest colour right of the middle, which makes
  // it look round.
  const column = (x: number, half: number, foot: number) => {
    polygon(
      pen,
      [x - half, 0, x + half, 0, x + half, foot, x - half, foot],
      ramp(pen, x - half, 0, x + half, 0, '#3a0f0a', '#8f2a1a', '#dc6a42', '#8a2818'),
      2,
    )
    for (const [y, high, colour] of [
      [246, half * 1.5, '#2f5f6a'],
      [246 + half * 1.5, 4, '#e2b95e'],
      [242, 4, '#e2b95e'],
    ] as const) {
      pen.fillStyle = colour
      pen.fillRect(x - half, y, half * 2, high)
    }
    polygon(
      pen,
      [
        x - half * 1.5,
        foot + half * 0.5,
        x + half * 1.5,
        foot + half * 0.5,
        x + half * 1.25,
        foot - half * 0.5,
        x - half * 1.25,
        foot - half * 0.5,
      ],
      ramp(pen, x - half, 0, x + half, 0, '#6f7672', '#e9e2cc'),
      1.8,
    )
  }
  for (const side of [-1, 1]) {
    column(375 + side * 186, 13, 522)
    column(375 + side * 268, 18, 560)
  }
  for (const [y, high] of [
    [226, 20],
    [182, 28],
  ] as const) {
    pen.fillStyle = ramp(pen, 0, y, 0, y + high, '#3f8078', '#2a4c70', '#182a44')
    pen.fillRect(0, y, WIDTH, high)
    pen.fillStyle = '#e2b95e'
    pen.fillRect(0, y - 2, WIDTH, 2.6)
    pen.fillRect(0, y + high, WIDTH, 2.6)
    for (let x = 12; x < WIDTH; x += high * 2.4)
      polygon(
        pen,
        [x, y + high / 2, x + high * 0.7, y + 3, x + high * 1.4, y + high / 2, x + high * 0.7, y + high - 3],
        '#b5472e',
        1.2,
        '#f0cf82',
      )
  }
  // The ceiling's darkness, laid over columns and upper beam. Neither the sky nor the columns go
  // above y = 0, so this alone fills the sheet from -167 to 0. A ramp keeps its first colour
  // before its start, so that part is opaque, and below it the dark thins out until the fill ends
  // at 184.
  pen.fillStyle = ramp(pen, 0, 0, 0, 230, '#0c0a0e', 'rgba(18,10,12,.72)')
  pen.fillRect(0, -ABOVE, WIDTH, 184 + ABOVE)
}

/** It leads to the seat: clouds woven in gold, worn where people walk. */
function carpet(pen: Pen): void {
  const strip = (half: number, fill: string | CanvasGradient) =>
    polygon(
      pen,
      [EYE[0] - half, 520, EYE[0] + half, 520, EYE[0] + half * 5.36, FOOT, EYE[0] - half * 5.36, FOOT],
      fill,
    )
  // The strips go from widest to narrowest, and each later one leaves only a border of the one
  // before: 2 of dark edge, 4 of gold, 7 of green, 1.4 of gold, then the red field. At FOOT the
  // outermost half width is 63 * 5.36, about 338, so stone stays visible on both sides.
  strip(63, '#120c12')
  strip(61, ramp(pen, 0, 520, 0, 1240, '#f0c870', '#a8742e', '#4f3018'))
  strip(57, ramp(pen, 0, 520, 0, 1240, '#3f8078', '#1f4a50', '#12282e'))
  strip(50, ramp(pen, 0, 520, 0, 1240, '#f0c870', '#a8742e', '#4f3018'))
  strip(48.6, ramp(pen, 0, 520, 0, 1240, '#cf4f36', '#8f281c', '#3f1014'))
  const thread = ramp(
    pen,
    0,
    520,
    0,
    1240,
    'rgba(255,214,130,.75)',
    'rgba(214,160,84,.42)',
    'rgba(150,100,60,.2)',
  )
  // Even rows hold one cloud in the middle, odd rows a pair to its left and right. Spacing, offset
  // and size all grow with far, so the pattern keeps its proportions as it comes nearer.
  for (let row = 0; row < 15; row++) {
    const far = 1.125 ** row * 1.06
    const [y, size] = [EYE[1] + 190 * far + 6, far * 0.62]
    for (const side of row % 2 ? [-1, 1] : [0])
      local(pen, EYE[0] + side * 26 * far, y, size, () => {
        pen.strokeStyle = thread
        pen.lineWidth = 3
        for (const [cx, r] of [
          [-13, 9],
          [0, 13],
          [14, 9],
        ] as const) {
          pen.beginPath()
          pen.ellipse(cx, 0, r, r * 0.42, 0, Math.PI * 0.9, Math.PI * 2.3)
          pen.stroke()
        }
        pen.beginPath()
        pen.moveTo(-34, 5)
        pen.quadraticCurveTo(0, 12, 36, 4)
        pen.stroke()
      })
  }
}

/** Gold paper on six leaves, blue and green mountains across them. */
function screen(pen: Pen, x: number, foot: number, width: number, height: number) {
  const [l, top] = [x - width / 2, foot - height]
  // The clip keeps mountains, mist and cranes inside the paper. It must be lifted before the frame
  // is drawn, since posts and rails stick out past the paper, and everything painted afterwards
  // would be cut off too.
  pen.save()
  pen.beginPath()
  pen.rect(l, top, width, height)
  pen.clip()
  pen.fillStyle = ramp(pen, 0, top, 0, foot, '#f3cf80', '#fbe6ae', '#e6b866')
  pen.fillRect(l, top, width, height)
  dot(pen, x + 74, top + 50, 27, '#d8492b')
  for (const [at, wide, high, tint, seed] of [
    [-110, 150, 120, BLUE, 3],
    [-40, 130, 84, GREEN, 6],
    [126, 170, 110, BLUE, 9],
    [50, 120, 70, GREEN, 12],
    [-150, 100, 70, GREEN, 15],
  ] as const)
    fold(pen, x + at, foot - 6, wide, high, { ...tint, foot: '#eecb84' }, seed, { moss: 0.5 })
  mist(pen, l - 40, foot - 60, width + 80, 60, 0.9, 5, '#fbe6ae')
  for (const [at, y] of [
    [-60, 40],
    [-30, 56],
  ] as const)
    crane(pen, x + at, top + y, 0.34)
  pen.restore()
  // Six leaves need seven posts, hence the <=. With a width of 336 they stand 56 apart, the first
  // and last on the paper's edges.
  for (let leaf = 0; leaf <= 6; leaf++) {
    const at = l + (leaf / 6) * width
    polygon(
      pen,
      [at - 3, top - 5, at + 3, top - 5, at + 3, foot + 4, at - 3, foot + 4],
      ramp(pen, at - 3, 0, at + 3, 0, '#c9553a', '#4a140c'),
      1,
    )
  }
  for (const y of [top - 5, foot]) {
    pen.fillStyle = '#7a2416'
    pen.fillRect(l - 3, y, width + 6, 7)
    pen.fillStyle = '#f0cf82'
    pen.fillRect(l - 3, y + 5, width + 6, 1.6)
  }
}

/**
 * Three steps, each wider than the one above. Every y equals the previous y plus high (470 + 20 =
 * 490, 490 + 18 = 508), so changing one height means moving the steps below it.
 */
function dais(pen: Pen) {
  for (const [half, y, high] of [
    [172, 470, 20],
    [192, 490, 18],
    [214, 508, 18],
  ] as const) {
    polygon(
      pen,
      [375 - half, y, 375 + half, y, 375 + half + 8, y + high, 375 - half - 8, y + high],
      ramp(pen, 0, y, 0, y + high, '#f0d9a4', [0.25, '#b98a5a'], '#5a2f20'),
      1.8,
    )
    soft(pen, 375, y + 2, 1, '#fff0b8', 0.6, half * 0.7, 8)
  }
}

/** The leader's chair, a tiger's skin over it. */
const seat = (pen: Pen, x: number, y: number) =>
  local(pen, x, y, 1.02, () => {
    soft(pen, 0, 4, 1, '#1a0a06', 0.7, 74, 12)
    const wood = ramp(pen, 40, -120, -40, 0, '#d9694a', '#8f2a1a', '#4a120a')
    patch(pen, '-40 -20, -46 -96, -34 -124, 0 -138, 34 -124, 46 -96, 40 -20', wood, 3)
    patch(
      pen,
      '-30 -40, -34 -92, -22 -112, 0 -122, 22 -112, 34 -92, 30 -40',
      ramp(pen, 0, -120, 0, -40, '#f5c060', '#d9822e'),
      2,
    )
    for (const side of [-1, 1]) {
      polygon(pen, [side * 40, -60, side * 62, -56, side * 62, -46, side * 40, -48], wood, 2.4)
      dot(pen, side * 64, -52, 8, ramp(pen, 0, -60, 0, -44, '#ffeaa8', '#b9822e'), 2)
      polygon(pen, [side * 50, -50, side * 60, -50, side * 60, 0, side * 50, 0], wood, 2.2)
    }
    polygon(pen, '-48 -36, 48 -36, 52 -18, -52 -18', wood, 2.6)
    // the skin hangs over the seat: paws to the sides, the head in the middle
    const fur = ramp(pen, 30, -50, -30, 24, '#ffd98a', '#ee9a3c', '#b85a1c')
    patch(
      pen,
      '-36 -40, 36 -40, 46 -20, 50 4, 38 12, 28 0, 14 -6, -14 -6, -28 0, -38 12, -50 4, -46 -20',
      fur,
      2.4,
    )
    for (const side of [-1, 1]) {
      for (const [x, y, long, drop] of [
        [31, -92, 19, 3],
        [32, -76, 22, 4],
        [31, -60, 19, 4],
        [20, -108, 12, 4],
        [42, -28, 20, 3],
        [46, -14, 18, 3],
      ] as const)
        ink(
          pen,
          [side * x, y, side * (x - long * 0.5), y + drop, side * (x - long), y + drop * 0.4],
          6.4,
          '#3a1a0c',
          { from: 1, belly: 0.1 },
        )
      // Painted before the head, which then covers their inner part and leaves two round ears
      // showing.
      dot(pen, side * 17, -22, 7, '#e08a34', 2)
    }
    patch(pen, '0 -30, 18 -24, 22 -8, 14 8, 0 15, -14 8, -22 -8, -18 -24', fur, 2.4)
    patch(pen, '-10 5, -7 -1, 0 -3, 7 -1, 10 5, 6 11, 0 12, -6 11', '#fff4da', 0)
    for (const stripe of [
      '0 -27, 0 -14',
      '-8 -26, -6 -18',
      '8 -26, 6 -18',
      '-21 -8, -13 -5',
      '21 -8, 13 -5',
      '-18 2, -12 2',
      '18 2, 12 2',
    ])
      ink(pen, stripe, 3.6, '#3a1a0c', { from: 1 })
    for (const eye of ['-12 -8, -8 -5, -4 -7', '12 -8, 8 -5, 4 -7']) ink(pen, eye, 2.6, INK, EVEN)
    polygon(pen, '-4 1, 4 1, 0 5', '#7a2018', 1)
  })
