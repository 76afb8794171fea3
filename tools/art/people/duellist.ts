/*
 * Paints a whole fighter from back to front, each piece covering the root of the one before: hair
 * behind, far arm, legs, skirts, chest, sash, near arm with its weapon, and the head last. The
 * order of the calls is therefore the order of depth. All cloth colours are derived from the robe
 * and accent of the Look, while the pose decides the legs, the turn of the arms and whether there
 * is a blade. A Look that names a known somebody gets that person's own head; others get the neck,
 * face, hair and hat shared with the other pictures.
 */
import { EVEN, ink, patch, polygon, ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { table } from '../table'
import { MATERIALS } from '../things/materials'
import { cloth as stuff } from './cast/cloth'
import { throat } from './cast/fair'
import { feathers, saber } from './cast/gate'
import { tailBehind } from './cast/hairdos'
import { hand } from './cast/limbs'
import { SOMEBODIES } from './cast/somebodies'
import { creases, fall, hem } from './cloth'
import { face, neck } from './face'
import { grown } from './grown'
import { hat } from './hats'
import type { Look } from './look'

export interface Pose {
  /**
   * Changes the near leg and the turn of the far boot; the far leg's cloth is the same in both.
   */
  legs: 'leap' | 'lunge'
  /** How far each arm is turned in its shoulder. */
  near?: number
  /**
   * In radians. The far arm turns about 104, 176 and the near one about -64, 190; zero leaves an
   * arm as it is drawn.
   */
  far?: number
  /** Without a sword the hand is open. */
  isArmed?: boolean
}

/**
 * Moves the origin to x, y, turns, and moves it back, so that point stays fixed and the drawing
 * inside can go on using the figure's own coordinates.
 */
function turned(pen: Pen, x: number, y: number, angle: number, draw: () => void): void {
  pen.save()
  pen.translate(x, y)
  pen.rotate(angle)
  pen.translate(-x, -y)
  draw()
  pen.restore()
}

/** Fights somebody on the left, from head to foot, in the measures of a head: mostly in the middle of a leap. */
export function duellist(pen: Pen, look: Look, pose: Pose = { legs: 'leap', isArmed: true }): void {
  // A pose handed in without isArmed has an open hand, whereas leaving out the pose altogether
  // gives an armed leap.
  const { legs, near = 0, far = 0, isArmed = false } = pose
  const { robe, trim, accent, skin, thread } = look
  // Reads the two red digits alone, so the robe must be written '#rrggbb': 'c8' is 200 and counts
  // as bright, 'be' is exactly 190 and does not. Bright robes are shaded towards blue, the others
  // towards near black.
  const bright = Number.parseInt(robe.slice(1, 3), 16) > 190
  const dark = bright ? blend(robe, '#3f6f92', 0.72) : blend(robe, '#16101c', 0.62)
  const pale = bright ? blend(robe, '#ffffff', 0.5) : blend(robe, '#2a2432', 0.2)
  const under = '#2f3a52'
  const silk = blend(accent, '#c8432f', 0.5)
  // Gives each piece the same three tones and the same slant of light, from x = 120 at the top to
  // x = -20 at the bottom; callers choose just the heights between which it fades.
  const cloth = (places: string, colour: string, into: string, from: number, to: number) =>
    stuff(pen, places, [blend(colour, '#ffe4c0', 0.12), colour, into], {
      line: 4.8,
      axis: [120, from, -20, to],
    })
  tailBehind(pen, { colour: look.hairColour, light: look.hairLight })
  turned(pen, 104, 176, far, () => {
    // far arm, thrown back, two fingers up
    cloth(
      '84 150, 190 132, 300 88, 366 40, 396 62, 408 132, 452 226, 470 300, 410 280, 340 236, 250 246, 130 290',
      pale,
      dark,
      60,
      330,
    )
    creases(
      pen,
      `8: 130 190, 250 176, 400 240
    6: 180 160, 300 130, 392 150
    5: 150 230, 270 216, 380 250`,
      dark,
      0.5,
    )
    ink(pen, '396 60, 410 134, 454 228, 472 302', 13, trim, { from: 0.9, to: 0.6 })
    hand(pen, 'sword', 382, 46, 2.9, skin, 0.98)
  })
  cloth(
    '50 470, 130 480, 260 640, 392 770, 470 850, 436 888, 330 830, 180 730, 70 620',
    under,
    '#141826',
    470,
    900,
  )
  boot(pen, 470, 892, legs === 'leap' ? -1.25 : -0.86)
  if (legs === 'leap') {
    cloth(
      '-40 450, 70 460, 66 590, -30 650, -130 640, -60 730, 30 820, -2 862, -100 800, -214 680, -236 600, -150 530',
      under,
      '#141826',
      470,
      860,
    )
    boot(pen, 14, 846, -0.85)
  } else {
    cloth(
      '-40 450, 60 460, 50 600, -60 650, -190 640, -200 760, -196 880, -256 884, -290 740, -290 600, -220 540',
      under,
      '#141826',
      470,
      880,
    )
    boot(pen, -226, 884, 0.04)
  }
  // skirts: the one behind flies, the one before falls over the knee
  cloth(
    '40 430, 126 436, 250 500, 400 530, 540 500, 640 520, 600 566, 660 610, 570 632, 600 690, 470 676, 330 690, 190 660, 90 580',
    pale,
    dark,
    430,
    720,
  )
  creases(
    pen,
    `11: 90 470, 270 570, 600 560
    9: 80 500, 230 620, 540 660
    7: 120 460, 320 530, 600 530`,
    dark,
    0.5,
  )
  ink(pen, '640 522, 602 566, 658 610, 572 632, 598 688', 15, trim, { from: 0.9, to: 0.8 })
  cloth(
    '-70 420, 70 432, 96 560, 70 690, 20 780, -40 740, -90 790, -150 730, -220 740, -262 640, -240 560, -160 500',
    pale,
    blend(dark, robe, 0.2),
    430,
    800,
  )
  creases(
    pen,
    `11: -40 470, -130 570, -200 700
    9: 0 470, -20 610, -70 740
    7: 30 470, 50 600, 20 730
    6: -60 480, -170 540, -236 610`,
    dark,
    0.5,
  )
  ink(pen, '20 776, -40 738, -90 786, -150 728, -220 738, -258 642', 16, trim, { from: 0.8, to: 0.8 })
  // Rows of x, y and size. Three lie on the front skirt and two on the flying one, so the waves
  // have to follow both skirts; any earlier, the front one would cover its own.
  for (const [x, y, size] of table('-150 690 26, -40 700 22, 40 700 16, 470 590 26, 360 640 20'))
    wave(pen, x, y, size)
  // chest
  cloth(
    '-20 130, -74 148, -112 196, -104 300, -86 420, 20 440, 104 430, 122 320, 140 210, 120 160, 62 122',
    pale,
    blend(robe, dark, 0.35),
    130,
    520,
  )
  creases(
    pen,
    `8: 96 220, 84 330, 88 416
    6: -70 260, -62 340, -66 412
    6: -30 320, -24 370, -30 420`,
    dark,
    0.5,
  )
  patch(pen, '-8 134, 56 116, 50 176, 20 240, 4 200', '#fbf5e8')
  for (const edge of ['-12 132, -4 180, 18 226', '60 116, 60 170, 16 250, -40 330, -84 396'])
    hem(pen, edge, 25, trim, thread, [8, 3])
  // Both loose ends of the sash start beneath the belt that is painted after them, which hides
  // where they begin.
  cloth(
    '60 440, 150 470, 260 440, 380 470, 520 420, 500 470, 380 520, 250 500, 140 530',
    silk,
    blend(silk, '#1a0806', 0.5),
    420,
    540,
  )
  cloth(
    '50 452, 130 520, 220 560, 330 570, 420 620, 320 622, 200 610, 100 560',
    silk,
    blend(silk, '#1a0806', 0.5),
    440,
    640,
  )
  cloth(
    '-94 400, 10 414, 112 402, 114 470, 10 484, -94 466',
    blend(silk, '#2a0c06', 0.2),
    blend(silk, '#1a0806', 0.6),
    400,
    480,
  )
  for (const y of [0, 44]) ink(pen, [-90, 412 + y, 10, 426 + y, 110, 414 + y], 5, '#e0ba68', EVEN)
  turned(pen, -64, 190, near, () => {
    // near arm and its blade
    if (isArmed) {
      // Within the arm's turn the blade gets its own origin in the fist. Its tip at 0, 530, turned
      // by 2.24, lands near -752, -151 if the arm is not turned: up and to the left, at the
      // opponent. The inner restore gives hand and sleeve the arm's coordinates again.
      pen.save()
      pen.translate(-336, 178)
      pen.rotate(2.24)
      if (look.as === 'tyrant') saber(pen, 0, 0, 0, 0.98)
      else sword(pen)
      pen.restore()
    }
    // After the hilt, so that the fingers close over it, and before the sleeve, so that the cuff
    // covers the wrist.
    hand(pen, isArmed ? 'fist' : 'open', -312, 176, 1.62, skin, 1.1)
    cloth(
      '-40 138, -104 152, -200 168, -300 138, -322 150, -322 204, -306 280, -330 380, -350 450, -280 420, -220 360, -150 340, -90 330, -60 250',
      pale,
      dark,
      130,
      470,
    )
    creases(
      pen,
      `10: -96 200, -220 230, -320 400
    8: -90 240, -200 290, -290 400
    6: -110 180, -220 196, -310 240`,
      dark,
      0.5,
    )
    ink(pen, '-322 152, -322 206, -306 282, -330 382, -348 448', 15, trim, { from: 0.8, to: 0.7 })
  })
  // Known somebodies bring their own skin and head, so the return skips everything the general
  // face would paint on top.
  if (look.as !== 'anybody') {
    const { stand, dye, head } = SOMEBODIES[look.as]
    throat(pen, !look.woman, dye.skin)
    if (stand === 'gate') feathers(pen, dye.mantle)
    head(pen, true)
    return
  }
  neck(pen, look)
  face(pen, look)
  grown(pen, look)
  hat(pen, look)
}

/**
 * Drawn with the ankle near the origin and the toe to the left. A turn of -1.25 brings the toe
 * from -92, 30 to about 0, 97, pointing straight down; 0.04 leaves the sole almost level.
 */
function boot(pen: Pen, x: number, y: number, turn: number): void {
  pen.save()
  pen.translate(x, y)
  pen.rotate(turn)
  fall(pen, '-34 -70, 34 -70, 32 -10, 34 26, -10 40, -70 44, -92 30, -50 8, -34 -20', '#4a3c36', {
    into: '#171210',
    line: 5,
    from: -70,
    to: 50,
  })
  ink(pen, '-90 44, -20 50, 36 30', 9, '#efe3c8', EVEN)
  pen.restore()
}

/**
 * Stands upright with the origin in the grip and the tip at y = 530. The guard comes after the
 * blade to hide its upper end.
 */
function sword(pen: Pen): void {
  const steel = MATERIALS.steel
  polygon(pen, '-14 40, -12 470, 0 530, 12 470, 14 40', ramp(pen, 16, 0, -16, 0, ...steel), 4)
  ink(pen, '0 50, 0 300, 0 510', 3, '#7d8d94', { from: 1 })
  ink(pen, '6 60, 6 300, 5 480', 3, '#ffffff', { from: 1 })
  patch(pen, '-48 26, -24 16, 0 20, 24 16, 48 26, 32 46, 0 42, -32 46', '#dca945', 4)
  polygon(pen, '-10 -70, 10 -70, 10 18, -10 18', '#8a2c1c', 4)
}

/** A curling wave stitched on cloth. */
function wave(pen: Pen, x: number, y: number, size: number): void {
  const curl = Array.from({ length: 22 }, (_, i) => {
    // Runs through 8.2 radians, about one turn and a third. Dividing by 24 instead of 21 stops the
    // reach at an eighth of the size, so the curl stays open in the middle: 26 shrinks to 3.25.
    const angle = (i / 21) * 8.2
    const reach = size * (1 - i / 24)
    return [x + Math.cos(angle) * reach, y + Math.sin(angle) * reach * 0.8]
  }).flat()
  const thread = faint('#f8f1de', 0.62)
  ink(pen, curl, size * 0.2, thread, { from: 0.6 })
  ink(
    pen,
    [x + size, y, x + size * 1.7, y + size * 0.5, x + size * 2.9, y + size * 0.2],
    size * 0.2,
    thread,
    { from: 0.8 },
  )
}
