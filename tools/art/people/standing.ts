/*
 * Paints a standing body from the neck down, in layers from the cape behind to the near arm in
 * front. `standing` works out the robe's colours once, shares them with the painters of the pieces
 * and sets one scale for them all. Most pieces of cloth are laid first, then creased, then
 * trimmed. `layers` picks what is painted, and the body comes in two stretches, because the sash
 * belongs between the chest and the near arm.
 */
import { contour, INK, ink, patch, pulls, ramp } from '../brush/ink'
import { points, shape, shifted, through, trace } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { creases, fall, hem, sewn } from './cloth'
import { over } from './clothes'
import { held } from './held'
import { LINE, type Look } from './look'

const GOLD = '#e6d29a'
const FOAM = '#f8f1de'
const THICK = { from: 0.9, to: 0.8 }

/** The colours of a long robe: it turns from the cloth's into the dye's towards its hem. */
interface Robe {
  cloth: string
  dye: string
  trim: string
  under: string
}

const robeOf = ({ robe, trim }: Look): Robe => {
  // Only the red part decides, read from the two digits after the #, so the robe's colour has to
  // be written as #rrggbb. '#c84020' gives 200 and counts as bright. A bright robe turns blue
  // towards its hem, any other nearly black.
  const bright = Number.parseInt(robe.slice(1, 3), 16) > 190
  return {
    cloth: blend(robe, '#ffffff', bright ? 0.25 : 0.08),
    dye: bright ? blend(robe, '#4f7c9a', 0.6) : blend(robe, '#1c1420', 0.4),
    trim: blend(trim, '#2a1c1c', 0.12),
    under: '#2f3e58',
  }
}

/** What moves by itself on a figure that lives. */
export type Layer = 'cape' | 'body' | 'sash'

/** Everything below the neck, in the measures of a head: soles at 1110. */
export function standing(pen: Pen, look: Look, layers: readonly Layer[] = ['cape', 'body', 'sash']): void {
  const robe = robeOf(look)
  pen.save()
  pen.translate(24, 128)
  // Scales around the neck at (24, 128), which stays where it is. Height shrinks alike for
  // everybody: a sole drawn at 1244 lands at 128 + 1116 * 0.88, about 1110. Only the width tells
  // people apart, and `woman` is asked before `big`.
  pen.scale(look.woman ? 0.78 : look.big ? 0.94 : 0.88, 0.88)
  pen.translate(-24, -128)
  // Asking for the cape is not enough: the look has to be silver and plainly dressed too.
  if (layers.includes('cape') && look.silver && look.dress === 'plain') cape(pen, robe.under)
  if (layers.includes('body')) {
    boots(pen)
    skirts(pen, robe)
    farArm(pen, robe)
    chest(pen, robe)
  }
  if (layers.includes('sash')) sash(pen, look)
  if (layers.includes('body')) {
    // What is held comes before the near arm, so that the hand painted there closes over it.
    if (look.holds !== 'nothing') held(pen, look.holds, -248, 566, 0.22)
    nearArm(pen, robe, look)
    over(pen, look)
  }
  pen.restore()
}

/** What the wind carries behind. */
function cape(pen: Pen, colour: string): void {
  const cloth = blend(colour, '#5a7a96', 0.4)
  fall(
    pen,
    '70 150, 170 250, 236 420, 270 600, 320 760, 400 872, 404 877, 330 892, 300 950, 322 1040, 368 1124, 364 1130, 262 1070, 150 960, 60 760, 40 400',
    cloth,
    { into: blend(cloth, '#121826', 0.55), line: 4.4, from: 160, to: 1100 },
  )
  creases(
    pen,
    `8: 150 300, 220 600, 290 780, 380 870
    8: 130 360, 200 680, 250 880, 330 1010
    8: 110 420, 170 720, 250 930, 336 1100
    5: 180 330, 236 560, 290 720`,
    cloth,
    0.7,
  )
}

function boots(pen: Pen): void {
  // Each point is where one boot stands, and the outline below is written around 0 0. The near
  // foot stands 22 lower than the far one. The skirts come later and hide the tops of the shafts.
  for (const [x, y] of points('-78 1216, 92 1194')) {
    const boot = '-30 -150, 34 -150, 33 -40, 32 4, -10 24, -64 32, -78 18, -46 -12, -33 -60'
    fall(pen, shiftedPoints(boot, x, y), '#3a322e', { into: '#171210', line: 4, from: y - 170, to: y + 30 })
    ink(pen, [x - 76, y + 30, x - 20, y + 32, x + 33, y + 8], 8, '#efe3c8', THICK)
  }
}

/**
 * Gives one flat list of numbers instead of pairs: '-30 -150' moved by -78 and 1216 becomes -108,
 * 1066.
 */
const shiftedPoints = (places: string, dx: number, dy: number) =>
  points(places).flatMap(([x, y]) => [x + dx, y + dy])

function skirts(pen: Pen, { cloth, dye, trim, under }: Robe): void {
  // The dark underskirt lies behind both panels and shows where they part at the hem.
  fall(pen, '-60 640, 90 640, 128 900, 130 1090, 60 1104, 10 1020, -20 1100, -108 1096, -112 900', under, {
    into: '#171c2a',
    from: 640,
    to: 1080,
  })
  // the wearer's right side, then the left one wrapped over it
  fall(
    pen,
    '-78 430, 40 432, 60 620, 56 830, 26 1086, -4 1108, -30 1088, -62 1124, -98 1096, -128 1128, -160 1094, -196 1104, -166 860, -118 630',
    cloth,
    { into: dye, line: 4.2, from: 520, to: 1100 },
  )
  creases(
    pen,
    `9: -50 470, -94 760, -156 1096
    8: -16 470, -40 780, -92 1100
    6: 10 500, 6 790, -26 1094
    4: -68 520, -126 790, -184 1080
    4: -38 700, -70 880, -122 1070`,
    dye,
    0.36,
  )
  // Follows the hem's points a little higher up, so the band sits on the cloth. The gold thread
  // takes the same points 11 higher: -62 1117 becomes -62 1106. A changed hem needs this line
  // changed with it.
  const edge = '-196 1098, -160 1088, -128 1120, -98 1090, -62 1117, -30 1082, -4 1101, 24 1082'
  ink(pen, edge, 15, trim, THICK)
  ink(pen, shifted(edge, 0, -11), 2.6, GOLD, THICK)
  fall(
    pen,
    '10 430, 98 428, 140 620, 184 840, 252 1076, 214 1072, 196 1096, 158 1078, 130 1112, 96 1090, 66 1110, 48 900, 36 700',
    cloth,
    { into: dye, line: 4.6, from: 520, to: 1090 },
  )
  creases(
    pen,
    `8: 72 470, 118 760, 196 1080
    6: 50 560, 84 800, 130 1092
    4: 92 480, 160 780, 232 1060`,
    dye,
    0.36,
  )
  // Inside this function the name hides the imported `over`, which `standing` calls.
  const over = '66 1104, 96 1084, 130 1106, 158 1072, 196 1090, 214 1066, 248 1070'
  ink(pen, over, 15, trim, THICK)
  ink(pen, shifted(over, 0, -11), 2.6, GOLD, THICK)
  // The upright band runs down the edge of the upper panel and is inked after both, so it covers
  // the line where they overlap.
  ink(pen, '14 436, 42 700, 54 900, 70 1098', 16, trim, THICK)
  ink(pen, '22 440, 50 700, 62 900, 78 1090', 2.6, GOLD, THICK)
  wave(pen, -126, 990, 24)
  wave(pen, -50, 1034, 17)
  wave(pen, 120, 1010, 19)
  wave(pen, -94, 900, 14)
}

/** A curling wave stitched on cloth. */
function wave(pen: Pen, x: number, y: number, size: number): void {
  // A spiral of 22 points through 8.2 radians, about 1.3 turns. Its reach shrinks from the whole
  // size to an eighth, from 24 to 3 for the largest wave, and it is flattened to 0.8 in height.
  const curl = Array.from({ length: 22 }, (_, i) => {
    const angle = (i / 21) * 8.2
    const reach = size * (1 - i / 24)
    return [x + Math.cos(angle) * reach, y + Math.sin(angle) * reach * 0.8]
  }).flat()
  const thread = faint(FOAM, 0.5)
  const s = size
  ink(pen, curl, s * 0.17, thread, { from: 0.6 })
  // Begins at x + s, where the spiral has its first point, so the crest runs on into the water.
  ink(pen, [x + s, y, x + s * 1.7, y + s * 0.5, x + s * 2.9, y + s * 0.2], s * 0.17, thread, { from: 0.8 })
  ink(pen, [x + s * 0.6, y + s * 0.7, x + s * 1.6, y + s * 0.9, x + s * 2.4, y + s * 0.7], s * 0.15, thread, {
    from: 0.8,
  })
}

function farArm(pen: Pen, { cloth, dye, trim }: Robe): void {
  // Written once for two uses: the closed shape of the sleeve and the line that goes with it. That
  // line leaves out the side towards the body, which the chest covers afterwards.
  const sleeve = '104 144, 144 166, 178 230, 206 320, 216 410, 206 510, 180 596, 146 566, 112 480'
  sewn(pen, `44 126, ${sleeve}, 96 300`, [`70 128, ${sleeve}`], cloth, {
    into: blend(dye, cloth, 0.2),
    line: 4.4,
    from: 140,
    to: 640,
  })
  creases(
    pen,
    `8: 140 210, 176 330, 188 450
    7: 130 290, 158 400, 166 540`,
    dye,
  )
  ink(pen, '208 508, 182 590, 148 562', 9, trim, { from: 0.7, to: 0.7 })
}

function chest(pen: Pen, { cloth, dye, trim }: Robe): void {
  // Reaches down to 452, while the skirts begin at about 430, so no gap opens at the waist; the
  // belt lies over the overlap.
  sewn(
    pen,
    '-12 132, -50 144, -92 164, -108 220, -96 330, -82 440, 30 452, 102 438, 110 320, 124 220, 132 166, 100 146, 66 116, 58 156, 32 204, 6 168',
    ['112 214, 104 320, 98 420', '-92 250, -88 340, -80 430'],
    blend(cloth, '#ffffff', 0.2),
    { into: blend(cloth, dye, 0.16), line: 3.6, from: 130, to: 560 },
  )
  creases(
    pen,
    `6: 84 240, 76 330, 78 420
    5: -40 330, -34 380, -40 426
    5: -66 290, -58 360, -62 424`,
    dye,
  )
  // Band and thread share one colour, so the linen looks plain. It comes before the robe's bands,
  // which leave only its inner part to be seen.
  for (const linen of ['2 134, 14 172, 32 206', '62 118, 58 160, 30 210'])
    hem(pen, linen, 13, '#fbf5e8', '#fbf5e8', [0, 0])
  // A robe closes to the wearer's right: the band from his left shoulder lies on top.
  hem(pen, '-12 132, -4 180, 18 226, 26 238', 25, trim, GOLD, [8, 3])
  hem(pen, '60 116, 60 170, 16 250, -40 330, -80 396', 25, trim, GOLD, [-7, -4])
}

function sash(pen: Pen, { accent }: Look): void {
  const silk = blend(accent, '#a83a26', 0.35)
  const dark = blend(silk, '#1a0806', 0.5)
  // Both ribbons share these settings. They are painted before the belt, which hides their upper
  // ends.
  const ribbon = { into: dark, line: 3.6, from: 470, to: 880 }
  fall(pen, '-20 470, 8 468, 22 580, 52 700, 40 800, 84 930, 26 850, 2 740, -14 610', silk, ribbon)
  fall(pen, '-34 470, -6 474, 2 600, -16 730, -2 838, -48 760, -52 640', silk, ribbon)
  creases(
    pen,
    `5: -20 490, -24 640, -18 790
    5: 2 490, 14 640, 40 830`,
    dark,
  )
  const belt = '-86 398, 10 412, 106 398, 110 440, 106 464, 10 480, -88 464, -92 430'
  fall(pen, belt, blend(silk, '#2a0c06', 0.2), { into: dark, from: 390, to: 480 })
  // Two cords, about 11 inside the belt's upper and lower edges; the jade clasp is laid over them
  // afterwards.
  pulls(
    pen,
    `4.4: -88 409, 10 423, 106 409
    4.4: -88 454, 10 469, 106 454`,
    '#d9b35e',
    THICK,
  )
  patch(
    pen,
    '-34 444, -26 426, -6 421, 14 426, 22 444, 14 462, -6 467, -26 462',
    ramp(pen, -30, 420, 20, 466, '#d9f0e0', '#5fa389', '#2f6a58'),
    3.4,
  )
  ink(pen, '66 468, 70 540, 70 588', 4, '#e9dcc0', { from: 1, to: 1 })
  // The same circle twice, the wider one in ink: (15 - 9.5) / 2 leaves a rim of 2.75 on either
  // side of the jade. It also covers the lower end of the cord.
  for (const [colour, width] of [
    [INK, 15],
    ['#9fd0ba', 9.5],
  ] as const) {
    pen.beginPath()
    pen.arc(70, 610, 20, 0, 7)
    pen.strokeStyle = colour
    pen.lineWidth = width
    pen.stroke()
  }
  // Seven threads leave one point and spread to between 63 and 93. `i % 2` is -1 for odd numbers
  // below zero, which still counts as true, so the two reds take turns across the whole tassel.
  for (let i = -3; i <= 3; i++)
    ink(pen, [70, 634, 72 + i * 3, 690, 78 + i * 5, 744], 4.4, i % 2 ? '#a8321f' : '#c9553a', { from: 0.9 })
}

/** The wide sleeve falls from the wrist; the hand holds what there is to hold. */
function nearArm(pen: Pen, { cloth, dye, trim, under }: Robe, { skin }: Look): void {
  // The hand goes first, then the sleeve's dark inside, then the sleeve, each covering part of
  // what came before; that is how the hand seems to come out of it.
  hand(pen, -244, 556, skin)
  const inside = '-226 500, -252 560, -262 640, -240 716, -196 740'
  // The added point closes the shape for filling. The contour below follows only `inside`, as the
  // closing side disappears under the sleeve.
  trace(pen, through(`${inside}, -186 640`, true))
  pen.fillStyle = blend(under, '#0f0f16', 0.3)
  pen.fill()
  contour(pen, inside, 3.6, INK)
  // The two lines skip the sleeve's opening, which the trim covers below, and the top of its inner
  // side, where it runs into the shoulder.
  sewn(
    pen,
    '-40 140, -88 156, -124 200, -158 290, -192 390, -226 500, -218 600, -206 690, -192 738, -152 700, -124 610, -102 480, -88 340, -76 230',
    [
      '-46 142, -88 156, -124 200, -158 290, -192 390, -226 500',
      '-192 738, -152 700, -124 610, -102 480, -90 350, -84 260',
    ],
    cloth,
    { into: blend(dye, cloth, 0.12), line: 4.6, from: 160, to: 760 },
  )
  creases(
    pen,
    `9: -104 230, -160 400, -190 600
    8: -94 300, -136 480, -166 690
    6: -86 330, -112 500, -136 620
    5: -120 230, -176 380, -208 500`,
    dye,
  )
  ink(pen, '-222 500, -212 600, -202 690, -190 734', 17, trim, THICK)
  ink(pen, '-208 506, -198 600, -190 680', 2.6, GOLD, THICK)
  wave(pen, -176, 640, 12)
}

function hand(pen: Pen, x: number, y: number, [skin, shade]: Look['skin']): void {
  pen.save()
  // All that follows is written around the middle of the hand, so moving the hand takes only x and
  // y.
  pen.translate(x, y)
  shape(pen, '-20 -26, 8 -30, 24 -14, 26 12, 12 30, -14 28, -26 8')
  pen.fillStyle = ramp(pen, -20, -20, 20, 30, skin, shade)
  pen.fill()
  pen.strokeStyle = LINE
  pen.lineWidth = 3
  pen.stroke()
  // These come after the fill and the stroke, which both need the path that `shape` laid.
  for (const finger of [-10, 3, 15]) ink(pen, [-24, finger, -8, finger + 4, 8, finger - 2], 2.6, LINE)
  pen.restore()
}
