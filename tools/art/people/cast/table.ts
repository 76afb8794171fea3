/*
 * Paints a figure seated at a small table, with either tea or a board game on it. Two thin
 * wrappers choose between them by one flag, which also picks the hand and what it holds.
 * Everything is laid down from back to front inside litBody: skirt and chest, table, things on it,
 * the reaching arm, then the arm that props the chin.
 */
import { dot, INK, ink, patch, ramp } from '../../brush/ink'
import type { Pen } from '../../canvas'
import { cloth, hem, limb } from './cloth'
import type { Dye } from './dye'
import { hand } from './limbs'
import { litBody } from './mane'
import { seat } from './seat'

/** Sits before a board, chin in hand; the next stone is already between two fingers. */
export const think = (pen: Pen, dye: Dye): void => atTable(pen, dye, false)

/** Sits at a small table; the tea is still hot, and it is for you. */
export const tea = (pen: Pen, dye: Dye): void => atTable(pen, dye, true)

function atTable(pen: Pen, dye: Dye, hasTea: boolean): void {
  const { coat, inner, thread, skin } = dye
  litBody(pen, (pen) => {
    // Blossoms go on the skirt only at tea, and a dye that leaves isMan out gets them too.
    seat(pen, dye, hasTea && !dye.isMan)
    table(pen)
    if (hasTea) pot(pen)
    else board(pen)
    limb(pen, '-42 190 50, -104 236 80, -182 320 78, -236 404 56', coat, {
      shade: '-70 280, -150 350, -230 430, -160 440, -40 300',
      folds: '7: -70 220, -140 290, -190 360\n5: -190 300, -170 326, -150 340',
    })
    cloth(
      pen,
      '-262 384, -218 424, -196 470, -176 540, -140 560, -110 500, -112 420, -150 350, -190 330',
      coat,
      {
        shade: '-200 400, -160 470, -150 560, -100 540, -110 420',
        folds: '6: -190 380, -164 450, -146 536\n5: -160 370, -136 430, -126 500',
      },
    )
    hem(pen, '-262 384, -218 424, -196 470, -176 540, -142 558', 13, thread)
    if (hasTea) {
      hand(pen, 'open', -236, 404, 1.42, skin, 0.9)
      // After the hand, so the cup stands in front of the fingers; the stone in the other branch
      // follows its hand for the same reason.
      cup(pen, -276, 388)
    } else {
      hand(pen, 'sword', -246, 412, 0.5, skin, 0.86)
      stone(pen, -292, 482, '#2a2a30')
    }
    limb(pen, '92 180 62, 180 260 76, 196 340 70, 150 360 50', coat, {
      folds: '7: 130 220, 176 270, 186 330',
    })
    // The bare forearm runs from the elbow at 176 350 up to the wrist at 70 140. The cuff painted
    // next hides the elbow end, and the hand at 66 136 covers the wrist.
    limb(pen, '176 350 52, 112 236 44, 70 140 32', [skin[0], skin[0], skin[1]], { line: 3.6 })
    cloth(pen, '150 300, 100 296, 96 330, 130 380, 180 420, 240 410, 250 350, 220 300, 190 280', coat, {
      shade: '180 340, 200 420, 270 420, 260 300',
      folds: '6: 130 320, 170 370, 216 390',
    })
    hem(pen, '150 298, 102 296, 96 330, 128 378', 12, inner[1])
    hand(pen, 'rest', 66, 136, 2.86, skin, 0.9)
  })
}

function stone(pen: Pen, x: number, y: number, colour: string): void {
  pen.beginPath()
  // An end angle of 7 is more than a full turn of about 6.28, so the ellipse closes.
  pen.ellipse(x, y, 13, 8, 0, 0, 7)
  pen.fillStyle = colour
  pen.fill()
  pen.strokeStyle = '#14100e'
  pen.lineWidth = 2.4
  pen.stroke()
}

/** Small, and blue as mountains after rain. */
function cup(pen: Pen, x: number, y: number): void {
  // The y given is close to the foot: the bowl reaches from y - 40 down to y + 2, and the steam
  // rises to y - 150.
  patch(
    pen,
    [x - 24, y - 40, x + 24, y - 40, x + 18, y - 8, x + 8, y + 2, x - 8, y + 2, x - 18, y - 8],
    ramp(pen, x + 24, 0, x - 24, 0, '#f4fbf6', '#a9cfc4', '#4f7f80'),
    3.6,
  )
  patch(pen, [x - 22, y - 40, x, y - 46, x + 22, y - 40, x, y - 34], '#b9822f', 2.4)
  for (const side of [-1, 1])
    ink(
      pen,
      [x + side * 6, y - 52, x - side * 8, y - 84, x + side * 10, y - 116, x, y - 150],
      7,
      'rgba(255,255,255,.62)',
    )
}

function pot(pen: Pen): void {
  // Spout and handle are each inked wide and then coloured narrower to leave an outline. Both come
  // before the body, which covers their roots.
  ink(pen, '-326 520, -366 508, -382 482', 17, INK, { from: 0.8, to: 0.5 })
  ink(pen, '-326 520, -364 506, -380 484', 10, '#9a4a34', { from: 0.8, to: 0.5 })
  ink(pen, '-236 500, -202 494, -204 532, -240 540', 14, INK, { from: 0.8, to: 0.8 })
  ink(pen, '-236 500, -204 496, -206 530, -240 540', 8, '#9a4a34', { from: 0.8, to: 0.8 })
  patch(
    pen,
    '-334 520, -316 486, -282 476, -246 486, -230 520, -246 552, -282 562, -318 552',
    ramp(pen, -230, 480, -330, 560, '#d88a68', '#9a4a34', '#4a1c1a'),
    4.4,
  )
  patch(pen, '-308 486, -282 474, -256 486, -282 494', '#7a3426', 3)
  dot(pen, -282, 468, 9, '#9a4a34', 3)
}

/** On two legs, as far as one sees. */
function table(pen: Pen): void {
  // The legs start at y 590, behind the front edge that is painted afterwards from 576 to 604, so
  // their upper ends never show.
  for (const x of [-372, -172])
    patch(
      pen,
      [x - 14, 590, x + 14, 590, x + 10, 880, x - 10, 880],
      ramp(pen, x + 14, 0, x - 14, 0, '#a86c3a', '#5a2c16'),
      4,
    )
  patch(pen, [-398, 576, -150, 576, -150, 604, -398, 604], ramp(pen, 0, 576, 0, 604, '#8a5228', '#4a2412'), 4)
  patch(pen, '-376 560, -172 560, -150 580, -398 580', '#a86c3a', 4)
}

/** A game that has been going on since morning. */
function board(pen: Pen): void {
  const top: [number, number][] = [
    [-372, 520],
    [-176, 520],
    [-146, 580],
    [-402, 580],
  ]
  pen.beginPath()
  // On a fresh path the first lineTo only sets the starting point, so no moveTo is needed.
  for (const [x, y] of top) pen.lineTo(x, y)
  pen.closePath()
  pen.fillStyle = ramp(pen, -150, 520, -390, 580, '#f0cf94', '#d2a05c')
  pen.fill()
  pen.strokeStyle = '#2a1810'
  pen.lineWidth = 4
  pen.stroke()
  for (let i = 1; i < 8; i++) {
    // Seven lines each way cut the board into eight parts. The far edge is 196 wide and the near
    // one 256, so the lines spread towards the viewer: at t = 0.5 the line stands upright at x
    // -274, while the others lean outwards.
    const t = i / 8
    ink(pen, [-372 + 196 * t, 522, -402 + 256 * t, 578], 1.8, '#6a4020', { from: 1, to: 1 })
    ink(pen, [-372 - 30 * t, 520 + 60 * t, -176 + 30 * t, 520 + 60 * t], 1.8, '#6a4020', { from: 1, to: 1 })
  }
  for (const [x, y, colour] of [
    [-330, 536, '#2a2a30'],
    [-290, 552, '#f6f2e8'],
    [-250, 540, '#2a2a30'],
    [-214, 556, '#f6f2e8'],
    [-352, 562, '#f6f2e8'],
    [-236, 568, '#2a2a30'],
  ] as const)
    stone(pen, x, y, colour)
}
