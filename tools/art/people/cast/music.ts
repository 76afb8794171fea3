/*
 * Paints one lute player as a Somebody written out by hand, without member and its defaults. The
 * back layer goes veil, rock, long hair, each over the one before; the head layer goes face, front
 * hair, then ornaments, all under one tilt. Neither method looks at isNear, so veil and rock are
 * painted near by as well.
 */
import { dot, INK, ink, patch, pulls, ramp } from '../../brush/ink'
import { limb, silk } from './cloth'
import { fairFace, SKIN } from './fair'
import { mane } from './mane'
import { plum } from './seat'
import type { Somebody } from './somebody'

/**
 * Shared by the hair behind and before the face, so both match; the loops on top take the two
 * tones one by one.
 */
const WINE = { colour: '#2a1a1e', light: '#a8604c' }

/** 沈朝歌: red silk, and a veil that floats round her like a gate. */
export const music: Somebody = {
  stand: 'lute',
  dye: {
    coat: silk('#c4442f', '#3a0822', 0.56, 0.24),
    inner: silk('#f3e6cc', '#9a6a5a', 0.42, 0.5),
    legs: silk('#c4442f'),
    boots: silk('#ecd08a'),
    sash: silk('#d9a548', '#5a1c0c'),
    trim: '#f3e6cc',
    thread: '#ecd08a',
    skin: SKIN.fair,
    holds: 'nothing',
    mantle: '#5a4450',
  },
  behind(pen) {
    const veil = silk('#e8b45c', '#8a3a24', 0.4, 0.4)
    // a veil that floats round her like a gate
    limb(
      pen,
      '-120 330 20, -262 200 30, -276 0 34, -140 -136 36, 70 -160 36, 240 -120 34, 300 20 32, 250 190 30, 300 350 32, 350 460 24, 386 470 6',
      veil,
      {
        line: 3.4,
        folds: '4: -266 180, -282 10, -146 -142, 68 -166, 236 -124\n4: 304 20, 250 190, 304 350, 350 464',
        shine: '4: -250 190, -264 10, -132 -126, 70 -148',
      },
    )
    // rock
    patch(
      pen,
      '60 560, 180 520, 300 540, 350 640, 400 740, 420 900, 330 930, 60 930',
      ramp(pen, 340, 540, 120, 930, '#8fa79c', '#5c7a74', '#2c444c'),
      5,
    )
    // These cracks have to follow the rock's patch, which would cover them.
    pulls(
      pen,
      '9: 300 560, 330 700, 380 890\n7: 250 550, 290 720, 300 900\n5: 340 660, 370 760, 396 820',
      '#2a3e44',
      { from: 0.4 },
    )
    mane(
      pen,
      WINE,
      `-30 -100, 20 -116, 66 -90, 90 -40, 100 40, 130 130, 160 260, 150 380, 110 440, 84 330, 60 200, 34 120, 30 20, -40 -50
    18: 96 60, 150 190, 190 320, 176 430`,
      '3: 80 0, 112 140, 130 300',
      '4: 92 0, 124 120, 152 250\n3: 74 20, 100 150, 120 300',
    )
  },
  head(pen) {
    pen.save()
    // Tilts the head about 20 100, at the neck: move there, turn, move back. The pivot stays put,
    // while 20 -100 lands near 0 -99. The hair painted in behind is not tilted.
    pen.translate(20, 100)
    pen.rotate(-0.1)
    pen.translate(-20, -100)
    fairFace(pen, { eye: 4, eyebrow: 4, mouth: 4, lips: '#c43a30', hairColour: WINE.colour, jaw: 3 })
    patch(pen, '-17 -42, -13 -34, -17 -25, -21 -34', '#c4301f')
    mane(
      pen,
      WINE,
      `-12 -70, -34 -56, -47 -34, -54 -4, -60 26, -70 -10, -68 -54, -52 -88, -22 -108, 16 -114, 52 -96, 73 -54, 76 -4, 70 34, 62 8, 56 -20, 38 -44, 14 -60
    9: -10 -84, -44 -48, -60 0, -60 60, -72 110
    9: 16 -88, 58 -50, 68 10, 62 70, 70 120`,
      '2.4: -4 -96, -36 -66, -56 -16\n2.4: 20 -98, 52 -66, 66 -10',
      '3: -28 -92, -52 -60, -62 -20\n2.4: -10 -96, -36 -70, -52 -34\n3: 20 -100, 54 -74, 70 -26',
    )
    // two loops of WINE that stand like wings
    for (const [loop, shine] of [
      ['2 -106, -42 -122, -60 -150, -34 -166, 0 -152, 10 -116', '-36 -128, -50 -148, -32 -160'],
      ['30 -108, 46 -142, 78 -166, 112 -156, 106 -128, 50 -104', '56 -142, 80 -158, 100 -152'],
    ] as const) {
      // Ink at 31 under hair at 27 leaves an outline of 2 on each side, as long as the wider
      // stroke comes first.
      ink(pen, loop, 31, INK, { from: 0.9, to: 0.9 })
      ink(pen, loop, 27, WINE.colour, { from: 0.9, to: 0.9 })
      ink(pen, shine, 3.4, WINE.light)
    }
    // Comes after the loops to cover their feet at 2 -106 and 30 -108.
    patch(
      pen,
      '-14 -104, -10 -128, 18 -142, 46 -130, 52 -104, 18 -114',
      ramp(pen, -10, -140, 50, -104, '#fff3cf', '#dcae54', '#7a5020'),
      2.6,
    )
    for (const [x, y] of [
      [-4, -136],
      [18, -150],
      [40, -138],
    ] as const) {
      ink(pen, [18, -116, x, y], 4, '#dcae54', { from: 1, to: 1 })
      dot(pen, x, y, 6, '#c4301f', 2)
    }
    plum(pen, 62, -96, 15)
    for (const [x, long] of [
      [66, 46],
      [76, 36],
    ] as const) {
      // The thread drifts 2 to the right as it falls and the bead hangs 2 below its end: a long of
      // 46 gives a thread down to 68 -44 and a bead at 68 -42.
      ink(pen, [x, -90, x + 2, -90 + long], 2.4, '#dcae54', { from: 1, to: 1 })
      dot(pen, x + 2, -88 + long, 4.4, '#c4301f', 1.4)
    }
    dot(pen, 65, 30, 4, '#dcae54', 1.6)
    pen.restore()
  },
}
