/*
 * Builds six younger characters through member, which paints behind before the back hair and worn
 * after face and hair. Ribbons and scarves use that order: their tails start in the back layer,
 * where hair or a wrap can cover the roots. Two of the callbacks stop early when isNear is set,
 * dropping loose things far from the head.
 */
import { dot, INK, ink, patch, ramp } from '../../brush/ink'
import { limb, silk } from './cloth'
import { GOLD, VENOM } from './masters'
import { plum } from './seat'
import { member } from './somebody'

/** 了尘: a thousand times, then ask again. */
const boxer = member({
  stand: 'fists',
  look: 'man grown gold bald shaven stern tan black',
  parts: { jaw: 2, eye: 2, eyebrow: 3, nose: 2, mouth: 3, dress: 'plain' },
  dye: {
    coat: silk('#d9a44c', '#5a1c1c', 0.5, 0.4),
    legs: silk('#8a6a48', '#241012', 0.5),
    boots: silk('#6a5a4c', '#180c10', 0.56),
    sash: silk('#a23c24', '#30081a'),
    trim: '#8a3420',
    thread: '#f0d795',
  },
  worn(pen) {
    // Three columns by two rows give six marks, 16 apart across and 13 apart down.
    for (const x of [-24, -8, 8]) for (const y of [-90, -77]) dot(pen, x, y, 3, '#a8684a')
  },
})

/** 陆知白 listens to the wind before he draws. */
const breeze = member({
  stand: 'folded',
  look: 'man young paper loose shaven calm fair black',
  parts: { jaw: 1, eye: 8, eyebrow: 1, nose: 1, mouth: 1, silver: true, accent: '#2f6f68' },
  dye: {
    coat: silk('#f0eee6', '#4a7f8e', 0.46, 0.6),
    inner: silk('#5f9a92', '#12303e', 0.5, 0.3),
    sash: silk('#2f5f5a', '#0c2030'),
    boots: silk('#3a4a52', '#0c1218'),
    trim: '#2f6f68',
    thread: '#d9b35e',
  },
  // Both ribbons start at x 40 behind the head, and member paints the back hair over those roots
  // afterwards. The third number of a point is the breadth there, so each ribbon swells to 18 and
  // runs out at 5.
  behind(pen) {
    for (const way of [
      '40 -124 13, 120 -150 18, 190 -116 16, 268 -140 5',
      '40 -120 13, 116 -104 18, 176 -64 14, 236 -70 5',
    ])
      limb(pen, way, silk('#5f9a92', '#12303e', 0.5, 0.3), { line: 3 })
  },
})

/** 苏映雪, lighter than what falls from the trees. */
const petal = member({
  stand: 'leap',
  look: 'woman young paper loose calm fair black',
  parts: { jaw: 5, eye: 4, eyebrow: 4, nose: 3, mouth: 5, silver: true },
  dye: {
    coat: silk('#e8a9ac', '#6a3a6a', 0.5, 0.4),
    inner: silk('#f8eeee', '#8a6a96', 0.36, 0.6),
    sash: silk('#8f5f84', '#24102e'),
    trim: '#c9727e',
    thread: '#fff0d8',
    legs: silk('#f3e2e2', '#8a6a96', 0.44, 0.5),
    boots: silk('#c9727e', '#3a1430', 0.5),
  },
  behind(pen, isNear) {
    // The petals lie as far out as x 340 and y 860, of no use to a picture of the head. The return
    // ends only this callback; member still paints the back hair.
    if (isNear) return
    // petals that came along
    for (const [x, y, turn] of [
      [-330, 10, 0.4],
      [-280, 320, 1.2],
      [-190, 470, 2],
      [-340, 560, 0.2],
      [310, -100, 1.6],
      [340, 300, 0.9],
      [-210, 760, 2.6],
      [110, 860, 0.6],
    ] as const) {
      pen.save()
      // One petal shape drawn round 0 0 serves all eight places; save and restore keep each move
      // and turn from adding to the next.
      pen.translate(x, y)
      pen.rotate(turn)
      patch(pen, '-15 0, -4 -11, 15 -3, 10 8, -4 9', '#f3b6bc', 2.2, '#a85a6a')
      pen.restore()
    }
  },
  worn(pen) {
    for (const [x, y, size] of [
      [60, -92, 17],
      [80, -74, 12],
      [44, -108, 11],
    ] as const)
      plum(pen, x, y, size)
    patch(pen, '-17 -44, -13 -36, -17 -26, -21 -36', '#d0606a')
  },
})

/** 石破风: first a sip, then a round. */
const stick = member({
  stand: 'yoke',
  look: 'man grown earth wild shaven merry tan black',
  parts: { jaw: 2, eye: 4, eyebrow: 5, nose: 5, mouth: 6, age: 'young' },
  dye: {
    coat: silk('#a8844e', '#2c1418', 0.54, 0.34),
    legs: silk('#5f7a6a', '#141c28', 0.54),
    boots: silk('#a8884e', '#2c1a14', 0.5),
    sash: silk('#5f8a4a', '#14242a', 0.5),
    trim: '#5c6a4c',
    thread: '#d8c490',
  },
  worn(pen) {
    const band = '-66 -34, -46 -58, -10 -70, 30 -68, 60 -48, 74 -28'
    // The same path twice, 17 wide in ink and then 12 in green, leaves an outline of 2.5 on each
    // side.
    ink(pen, band, 17, INK, { from: 0.9, to: 0.9 })
    ink(pen, band, 12, '#5f8a4a', { from: 0.9, to: 0.9 })
    // a straw between the teeth
    ink(pen, '-20 60, -52 66, -82 52', 4.4, '#c9a04c', { from: 1, to: 0.6 })
    ink(pen, '-74 56, -92 40, -96 26', 5, '#8fae54')
  },
})

/** 楚寒山: first beat this wind. */
const gale = member({
  stand: 'ready',
  look: 'man young sky loose shaven smirk fair black',
  parts: { jaw: 5, eye: 2, eyebrow: 2, nose: 6, mouth: 2, silver: true },
  dye: {
    coat: silk('#4f7fb0', '#101a48', 0.56, 0.4),
    legs: silk('#e2e8ee', '#5a6c92', 0.44, 0.5),
    boots: silk('#3a4a74', '#0a0c20', 0.56),
    sash: silk('#e2eaf2', '#4a6494', 0.44),
    trim: '#eef4fa',
    thread: '#7fa6cc',
  },
  behind(pen) {
    const scarf = silk('#eef4fa', '#5a78a8', 0.44, 0.5)
    // Both tails start at x 50, within the wrap that worn lays from -26 to 86, so their roots end
    // up under it. Wrap and tails each make their own silk from the same values; recolour both or
    // the scarf falls apart.
    limb(pen, '50 140 44, 150 110 52, 240 130 44, 320 86 34, 392 96 8', scarf, {
      line: 3.8,
      folds: '4: 80 130, 170 112, 250 130, 330 92',
    })
    limb(pen, '50 150 40, 140 160 46, 220 196 38, 300 176 26, 360 200 6', scarf, { line: 3.8 })
  },
  worn(pen) {
    const scarf = silk('#eef4fa', '#5a78a8', 0.44, 0.5)
    limb(pen, '-26 128 36, 14 150 46, 62 138 44, 86 112 34', scarf, {
      line: 3.8,
      folds: '4: -10 136, 24 152, 66 136\n3: -6 150, 26 164, 70 148',
    })
  },
})

/** 唐惊羽 never misses, except today. */
const dart = member({
  stand: 'offer',
  look: 'man young plum knot shaven smirk pale black',
  parts: { jaw: 5, eye: 7, eyebrow: 5, nose: 5, mouth: 2, silver: true },
  dye: {
    coat: silk('#5a3a72', '#0c0420', 0.6, 0.24),
    inner: silk('#3a3448', '#08060e', 0.5, 0.24),
    legs: silk('#2c2836', '#06040a', 0.5),
    boots: silk('#4a3a44', '#0c080e', 0.56),
    sash: silk('#4f8a5a', '#0c1c24', 0.5),
    trim: VENOM,
    thread: GOLD,
  },
  behind(pen) {
    for (const way of [
      '56 110 26, 130 90 34, 200 110 28, 270 76 8',
      '56 118 24, 120 130 30, 180 164 24, 236 156 6',
    ])
      limb(pen, way, silk('#4f8a5a', '#0c1c24', 0.5), { line: 3.4 })
  },
  worn(pen, isNear) {
    // Closes the scarf over the tails that start at x 56 in behind. The same silk is written out
    // in the sash, the tails and here, so a new colour has to go into all three.
    limb(pen, '-22 124 32, 14 142 40, 60 130 38, 78 108 28', silk('#4f8a5a', '#0c1c24', 0.5), { line: 3.6 })
    patch(pen, '60 -108, 86 -150, 120 -166, 108 -130, 78 -96', '#2f6f68', 3)
    ink(pen, '64 -102, 90 -138, 112 -158', 3, GOLD)
    // What is worn on the head must stay above this return, or it would vanish from the near
    // picture.
    if (isNear) return
    // three, between his fingers
    for (const [x, y, turn] of [
      [-316, 262, -0.34],
      [-330, 290, 0],
      [-316, 318, 0.34],
    ] as const) {
      pen.save()
      pen.translate(x, y)
      // Each dart points left, and the turns draw the tips together: the centres lie 28 apart, but
      // the tips come to about y 281, 290 and 299.
      pen.rotate(turn)
      patch(
        pen,
        '34 -5, -14 -10, -56 0, -14 10, 34 5',
        ramp(pen, 0, -10, 0, 10, '#ffffff', '#a9b8ba', '#4f5c66'),
        3,
      )
      // The tassel sits at the blunt end, away from the point at -56 0.
      ink(pen, '30 0, 46 -8, 56 -2', 7, VENOM)
      pen.restore()
    }
  },
})

/** The first pupils of the six sects. */
export const pupils = { boxer, breeze, petal, stick, gale, dart }
