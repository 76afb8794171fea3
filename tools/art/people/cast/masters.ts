/*
 * Builds six characters through member, each from a line of look words, parts that override them
 * and a partial dye laid over the defaults. The callbacks paint what the shared head lacks: under
 * runs before the face, worn after face and hair, so later strokes cover earlier ones. The member
 * calls run as the module loads, and the callbacks only when a head is painted.
 */
import { dot, EVEN, ink, patch, pulls, ramp, soft } from '../../brush/ink'
import type { Pen } from '../../canvas'
import { readLook } from '../look'
import { cloth, silk } from './cloth'
import { hand } from './limbs'
import { member } from './somebody'

export const GOLD = '#dcb056'

/** The skin of old hands. */
const OLD = readLook('man old fair', 1).skin

/** A monk's shawl, sewn from what others threw away. */
function kasaya(pen: Pen): void {
  cloth(
    pen,
    '58 124, 104 134, 134 168, 128 262, 84 360, 10 440, -70 496, -104 480, -96 398, -40 330, 22 240, 46 180',
    silk('#b23c26', '#3a081c', 0.54, 0.3),
    {
      shade: '100 150, 96 270, 20 420, -60 500, 140 420, 160 160',
      // The first three seams run down the length of the shawl from the shoulder, the last four
      // cross them, and together they make the patches.
      over(pen) {
        for (const way of [
          '70 120, 62 220, 0 330, -84 430',
          '96 130, 94 240, 34 360, -60 476',
          '124 160, 118 270, 70 370, -20 480',
          '30 210, 70 226, 130 216',
          '-10 284, 40 306, 110 300',
          '-50 340, 0 376, 70 384',
          '-94 400, -50 430, 10 452',
        ])
          ink(pen, way, 5, GOLD, EVEN)
      },
    },
  )
  // The fill has zero alpha, so only the gold outline shows: a ring, with the shawl visible inside
  // it.
  dot(pen, 62, 164, 17, '#00000000', 7, GOLD)
}

/** 空明方丈: the same steps, every morning. */
const sweeper = member({
  stand: 'bell',
  look: 'man old gold bald long calm fair white',
  parts: { dress: 'monk', jaw: 3, eye: 5, eyebrow: 6, nose: 2, mouth: 5 },
  dye: {
    coat: silk('#d9a44c', '#5a1c1c', 0.5, 0.4),
    sash: silk('#a23c24', '#30081a'),
    trim: '#8a3420',
    thread: '#f0d795',
    holds: 'broom',
  },
  under: kasaya,
  worn(pen) {
    // brows that reach his cheeks
    for (const way of ['32 -22, 54 -12, 60 22, 54 58', '-40 -20, -56 -10, -62 20, -60 50']) {
      // Both strokes follow one path, the dark one first. At full width 11 against 7.4 leaves an
      // edge of 1.8 on each side; in the other order the dark stroke would bury the white.
      ink(pen, way, 11, '#8a7a6a', { from: 0.7 })
      ink(pen, way, 7.4, '#f6f3ea', { from: 0.7 })
    }
  },
})

/** 清虚真人, in the colours of a crane. */
const abbot = member({
  stand: 'bell',
  look: 'man old sky knot white long calm fair',
  parts: { jaw: 1, eye: 8, eyebrow: 3, nose: 1, mouth: 2, silver: false, accent: '#2f5f5a' },
  dye: {
    coat: silk('#eeeadf', '#5b7f8e', 0.48, 0.6),
    sash: silk('#4f8a86', '#102a3c', 0.55),
    trim: '#2f5f5a',
    thread: '#d9b35e',
    hasSign: true,
  },
  // The look stays inside member and worn gets only the pen and isNear, so the hand takes its skin
  // from OLD. A new complexion in the look words does not reach it.
  worn(pen) {
    // he strokes his beard
    hand(pen, 'rest', -34, 262, -2.5, OLD, 0.96, -1)
    // a lotus for a crown
    for (const leaf of [
      '22 -108, -18 -134, -16 -164, 6 -146',
      '22 -108, 62 -134, 62 -164, 38 -146',
      '22 -106, 2 -142, 22 -182, 42 -142',
    ])
      patch(pen, leaf, ramp(pen, 0, -180, 20, -110, '#fbf2da', '#d9b35e', '#8a5a24'), 3)
    ink(pen, '-30 -116, 22 -122, 74 -118', 6, '#5fa389', { from: 0.8, to: 0.8 })
  },
})

/** 静玄师太: the sword may be quick, the heart may not. */
const nun = member({
  stand: 'grace',
  look: 'woman old grey bun calm fair white',
  parts: { jaw: 1, eye: 8, eyebrow: 4, nose: 1, mouth: 3, hair: 'bald' },
  dye: {
    coat: silk('#e6d3d6', '#6a5a8a', 0.46, 0.5),
    sash: silk('#8a5a7a', '#24102e'),
    trim: '#8f5f84',
    thread: '#f3e2c0',
    holds: 'sword',
  },
  // The hair entry in parts beats the look words, because member spreads parts last. Head and back
  // hair are both painted from 'bald' before the hood goes on, so no bun sticks out.
  worn(pen) {
    // a hood that hides all hair
    patch(
      pen,
      '-60 24, -67 -20, -66 -62, -44 -104, -6 -130, 34 -128, 72 -96, 88 -44, 92 20, 104 90, 118 150, 70 160, 62 90, 66 30, 60 -18, 40 -44, 4 -56, -30 -50, -52 -26',
      ramp(pen, 60, -130, -30, 120, '#fdf8f2', '#ddcdd6', '#8f7f9c'),
      4,
    )
    pulls(
      pen,
      '4: 20 -122, 66 -70, 80 10, 92 120\n3: -6 -120, -48 -76, -60 -20\n3: 40 -116, 80 -50, 90 40',
      'rgba(90,70,110,.5)',
    )
    // Follows the opening of the hood, 2 -60 against 4 -56 for instance, and covers its edge. Move
    // the two together.
    ink(pen, '-58 -18, -36 -50, 2 -60, 42 -48, 62 -16', 9, '#8f5f84', { from: 0.8, to: 0.8 })
    for (const leaf of ['2 -62, -14 -78, -8 -96, 2 -104, 12 -96, 18 -78'])
      patch(pen, leaf, ramp(pen, 0, -100, 0, -60, '#fff3cf', GOLD, '#8a5a24'), 2.6)
  },
})

/** 洪七老丐, who smells a chicken three streets away. */
const tramp = member({
  stand: 'squat',
  look: 'man old earth wild ashen long merry tan',
  parts: { jaw: 3, eye: 6, eyebrow: 3, nose: 4, mouth: 6 },
  dye: {
    coat: silk('#8c7048', '#241410', 0.56),
    legs: silk('#6d7a6a', '#1a1c20', 0.56),
    sash: silk('#c8b07c'),
    trim: '#5c6a5c',
    thread: '#c8b07c',
  },
  worn: (pen) => soft(pen, -24, 31, 14, '#d8402c', 0.7),
})

/** 雪岭剑主: a second blow was never needed. */
const peak = member({
  stand: 'planted',
  look: 'man grown paper loose shaven stern pale white',
  parts: { jaw: 4, eye: 4, eyebrow: 2, nose: 4, mouth: 3, silver: true, age: 'young', iris: '#4a7aa8' },
  dye: {
    coat: silk('#8fb0d0', '#1c2a5a', 0.54, 0.5),
    inner: silk('#f2f6fa', '#5a78a8', 0.42, 0.6),
    boots: silk('#4a5a84', '#0e1230', 0.56),
    sash: silk('#2f4470', '#0a0c24', 0.5),
    trim: '#2f4a80',
    thread: '#e2eefa',
    mantle: '#eef2f6',
  },
  worn(pen) {
    // ice does not melt on him
    patch(
      pen,
      '-18 -98, -22 -128, -8 -116, 4 -152, 18 -120, 30 -160, 40 -118, 58 -138, 58 -100, 20 -108',
      ramp(pen, 40, -150, -10, -96, '#ffffff', '#bcdcf2', '#5f8fc0'),
      3.4,
    )
    patch(pen, '20 -126, 26 -116, 20 -106, 14 -116', '#2f5fa0', 2)
  },
})

/**
 * Has to stand above hostess, whose dye reads it at load time; a const read before its own line
 * throws. The pupil dart wears it too.
 */
export const VENOM = '#74a85c'

/** 唐门主母: there is nothing in the tea. */
const hostess = member({
  stand: 'tea',
  look: 'woman grown plum bun smirk fair black',
  parts: { jaw: 4, eye: 7, eyebrow: 5, nose: 1, mouth: 2, flower: '#4f9a86' },
  dye: {
    coat: silk('#5a3a72', '#0c0420', 0.6, 0.24),
    inner: silk('#2c2438', '#06040c', 0.5, 0.2),
    sash: silk('#4f8a5a', '#0c1c24', 0.5),
    trim: VENOM,
    thread: GOLD,
  },
  worn(pen) {
    // a peacock's feathers for pins, and each is hollow
    for (const [x, y, turn] of [
      [76, -118, -0.5],
      [92, -100, -0.05],
      [94, -78, 0.4],
    ] as const) {
      pen.save()
      // The quill starts at 0 0, so each feather turns about its foot. The first pin has its foot
      // at 56 -104, and the turn of -0.5 lifts the eye at 70 -2 to about 116 -139, up and to the
      // right.
      pen.translate(x - 20, y + 14)
      pen.rotate(turn)
      ink(pen, '0 0, 30 -6, 56 -4', 4, GOLD, EVEN)
      patch(pen, '44 -4, 58 -20, 84 -16, 92 -2, 82 12, 58 12', '#2f6f68', 3)
      dot(pen, 70, -2, 9, VENOM, 2)
      dot(pen, 71, -2, 4.4, '#2a1a4a')
      // Without this the next feather would be moved and turned on top of this one.
      pen.restore()
    }
  },
})

/** Who leads the six sects. */
export const masters = { sweeper, abbot, nun, tramp, peak, hostess }
