/*
 * Describes five figures of the story as data: a stance, the dyes of their clothes, and two
 * painters, one for what hangs or streams at the back and one for the head. Within a painter later
 * strokes cover earlier ones, so the order face, hair, bands, ornaments matters. Colours needed in
 * several places are kept in constants or read from a dye, though some ribbons repeat a colour by
 * hand.
 */
import { dot, INK, ink, patch, ramp } from '../../brush/ink'
import { beard } from '../beards'
import { face } from '../face'
import { roots } from '../hair'
import { litHair } from '../light'
import { type Look, readLook } from '../look'
import { limb, silk } from './cloth'
import { fairFace, SKIN } from './fair'
import { fringeBefore, tailBefore, tailBehind } from './hairdos'
import { BLACK, mane } from './mane'
import { nape } from './shield'
import type { Somebody } from './somebody'

/**
 * Hair colour and its shine; both painters of the guide and the rescuer's head take it from here,
 * so front and back match.
 */
const PLUM = { colour: '#241a1e', light: '#8a6a74' }

/** 阿萝, whom the player meets first. */
const guide: Somebody = {
  stand: 'offer',
  dye: {
    coat: silk('#cf4a32', '#4a0a26', 0.52, 0.3),
    inner: silk('#f4e6ca', '#a0705a', 0.4, 0.5),
    legs: silk('#3d5a86', '#120e2a', 0.56, 0.26),
    boots: silk('#a8432c', '#2a0814'),
    sash: silk('#3f7f78', '#0c2030'),
    trim: '#f4e6ca',
    thread: '#b98a3a',
    skin: SKIN.fair,
    holds: 'nothing',
    mantle: '#5a4450',
  },
  behind(pen) {
    // The first row, without a number, outlines the mass of hair. Rows that begin with a number
    // and a colon are single locks of that width.
    mane(
      pen,
      PLUM,
      `-30 -100, 20 -114, 64 -88, 82 -40, 84 30, 92 96, 84 150, 56 170, 36 130, 30 20, -40 -50
    15: 74 60, 100 120, 92 190
    12: 66 80, 82 140, 70 200`,
      '',
      '3: 74 0, 84 70, 84 130',
    )
    // Points here are triples of x, y and width: the first ribbon grows from 16 to 20 and runs out
    // at 5. Its silk repeats the values of her coat, so a new coat colour has to be entered here
    // as well.
    for (const way of [
      '84 -128 16, 140 -146 20, 192 -110 18, 238 -128 5',
      '84 -122 14, 130 -86 18, 180 -66 14, 220 -26 5',
    ])
      limb(pen, way, silk('#cf4a32', '#4a0a26', 0.52, 0.3), { line: 3.2 })
  },
  head(pen) {
    fairFace(pen, { eye: 3, eyebrow: 5, mouth: 5, iris: '#8a4a20', hairColour: PLUM.colour })
    fringeBefore(pen, PLUM)
    // The two buns sit on top of the fringe, hence after it. Shine, band and bead are all placed
    // from the centre x, y, so a bun can be moved by changing one pair.
    for (const [x, y] of [
      [-38, -118],
      [64, -114],
    ] as const) {
      dot(pen, x, y, 31, PLUM.colour, 2.4)
      ink(pen, [x - 18, y + 4, x - 8, y - 18, x + 12, y - 20], 3.4, PLUM.light)
      ink(pen, [x - 6, y + 10, x + 2, y - 6, x + 16, y - 6], 2.4, PLUM.light)
      // The band is drawn twice, 13 wide in ink and 9 wide in red, for an outline.
      ink(pen, [x - 24, y + 20, x, y + 28, x + 24, y + 18], 13, INK, { from: 0.8, to: 0.8 })
      ink(pen, [x - 24, y + 20, x, y + 28, x + 24, y + 18], 9, '#cf4a32', { from: 0.8, to: 0.8 })
      dot(pen, x, y + 28, 7, '#dcae54', 2.4)
    }
  },
}

/** The same girl, between you and the blade. */
const rescuer: Somebody = {
  stand: 'shield',
  dye: guide.dye,
  // She is seen from the back, so nape paints her whole head and nothing is added here. Her dye is
  // the guide's own object, and a change to one dresses both.
  behind() {},
  head: (pen) => nape(pen, PLUM.colour, PLUM.light, guide.dye.coat),
}

/** Her own hero. */
const heroine: Somebody = {
  stand: 'ready',
  dye: {
    coat: silk('#f1ece2', '#4c6f9c', 0.46, 0.7),
    inner: silk('#f1ece2'),
    legs: silk('#454053', '#120c1a', 0.5),
    boots: silk('#7c3626', '#1c0c14'),
    sash: silk('#6a2a22', '#180810'),
    trim: '#bf3e2b',
    thread: '#ecd08a',
    skin: SKIN.fair,
    holds: 'sword',
    mantle: '#5a4450',
  },
  behind(pen) {
    // Counterpart of tailBefore in head: both take BLACK, and the tail would fall into two colours
    // if only one were changed.
    tailBehind(pen, BLACK)
    const ribbon = silk('#bf3e2b', '#3c0a20', 0.52)
    // Both ribbons begin near 50 -126, close to the band that head ties around the hair, and share
    // its red, so they read as its loose ends.
    limb(pen, '50 -128 16, 150 -206 24, 260 -186 22, 350 -246 14, 420 -236 4', ribbon, { line: 3.2 })
    limb(pen, '50 -124 14, 140 -76 22, 220 -126 22, 330 -146 6', ribbon, { line: 3.2 })
  },
  head(pen) {
    fairFace(pen, { eye: 4, eyebrow: 2, mouth: 2, iris: '#8a4a22', jaw: 5 })
    tailBefore(pen, BLACK)
    // Goes on after tailBefore so that the band lies over the hair it ties.
    ink(pen, '-2 -104, 36 -118, 72 -100', 12, INK, { from: 0.8, to: 0.8 })
    ink(pen, '-2 -104, 36 -118, 72 -100', 8, '#bf3e2b', { from: 0.8, to: 0.8 })
    dot(pen, 36, -118, 7, '#ecd08a', 2)
  },
}

/** His own hero. */
const hero: Somebody = {
  stand: 'folded',
  dye: {
    coat: silk('#3f5f96', '#14102e', 0.6, 0.26),
    inner: silk('#ece6d6', '#5a6c92', 0.42, 0.6),
    legs: silk('#3a3a4e', '#0e0a16', 0.5),
    boots: silk('#54423c', '#120a0c'),
    sash: silk('#6a2a22', '#180810'),
    trim: '#3f5f96',
    thread: '#ecd08a',
    skin: SKIN.fair,
    holds: 'sword',
    mantle: '#5a4450',
  },
  behind(pen) {
    mane(
      pen,
      BLACK,
      `-30 -104, 20 -116, 66 -90, 84 -30, 90 40, 108 120, 104 210, 70 250, 40 160, 30 20, -40 -50
    30: 80 10, 120 100, 156 150, 212 176
    30: 74 60, 112 150, 136 270
    30: 60 90, 78 190, 76 280`,
      '3: 70 0, 96 100, 130 190',
      '3: 82 -20, 104 60, 130 130\n3: 76 40, 100 140, 112 220',
    )
    // Two tails of cloth from the neck, painted over the hair. They start 4 apart and then spread,
    // one ending at 14 and the other at 64, and both taper to a tip of 5 or 6.
    for (const way of [
      '60 -56 16, 150 -46 20, 220 4 18, 300 -16 14, 350 14 5',
      '60 -52 14, 130 -6 18, 190 54 16, 270 64 6',
    ])
      limb(pen, way, silk('#a83a2a', '#2c0814'), { line: 3.2 })
  },
  head(pen) {
    fairFace(pen, { woman: false, eye: 2, eyebrow: 2, mouth: 2, nose: 4 })
    // Besides the hair around the face there are two more outlines without a number: a knot above
    // the crown, up to -148, and a tail that sweeps from it to the right as far as 204. The
    // numbered rows after them are strands along that tail.
    mane(
      pen,
      BLACK,
      `-12 -78, -34 -62, -48 -38, -55 -6, -60 26, -70 -8, -68 -52, -52 -88, -22 -108, 16 -114, 52 -96, 73 -54, 76 -4, 70 40, 62 8, 56 -24, 38 -50, 12 -66
    12: -10 -90, -46 -52, -64 6, -60 70, -78 130
    8: -12 -90, -34 -58, -36 -28, -50 -4
    9: -2 -92, 6 -62, -4 -36, -16 -16
    9: 22 -92, 58 -52, 70 20, 60 96
    8: 12 -90, 34 -62, 40 -38, 50 -22
    -2 -106, 4 -138, 24 -148, 44 -136, 44 -108
    26 -140, 68 -148, 112 -126, 144 -84, 172 -46, 204 -30, 176 -20, 146 -34, 120 -70, 84 -104, 40 -112
    20: 90 -120, 140 -70, 164 -20, 204 14
    16: 90 -130, 150 -106, 190 -70, 232 -66`,
      '2.4: -4 -98, -36 -70, -56 -20\n2.4: 20 -100, 52 -70, 66 -14',
      '3: -28 -94, -52 -62, -62 -20\n2.4: -10 -98, -36 -72, -52 -34\n3: 20 -102, 54 -76, 70 -26\n2.6: 44 -132, 84 -116, 108 -70',
    )
    // The headband crosses the forehead over the hair, so it has to follow the mane. The gold
    // plate comes after it and sits on the band at about -12 -72.
    ink(pen, '-70 -34, -50 -60, -14 -72, 30 -70, 62 -50, 74 -30', 15, INK, { from: 0.9, to: 0.9 })
    ink(pen, '-70 -34, -50 -60, -14 -72, 30 -70, 62 -50, 74 -30', 10, '#a83a2a', { from: 0.9, to: 0.9 })
    patch(pen, '-22 -74, -12 -82, 0 -74, -10 -62', '#ecd08a', 2)
  },
}

/**
 * The words set the general look, and the numbers after the spread replace what readLook chose for
 * these features. Placed before the spread, they would be overwritten.
 */
const tyrantLook: Look = {
  ...readLook('man grown red wild black bare beard fierce scar tan nothing plain', 2),
  jaw: 2,
  eye: 2,
  eyebrow: 2,
  nose: 4,
  mouth: 2,
}

/**
 * Colours the tyrant's loose mane at the back and front; roots and beard go by tyrantLook instead.
 */
const CRIMSON = { colour: '#1c1518', light: '#7a4a48' }

/** 厉天行. */
const tyrant: Somebody = {
  stand: 'gate',
  dye: {
    coat: silk('#9a2a20', '#1c0410', 0.6, 0.16),
    inner: silk('#3a2a34', '#08040c', 0.6, 0.16),
    legs: silk('#2c2630', '#060408'),
    boots: silk('#4a2a24', '#0c0406'),
    sash: silk('#2a2026'),
    trim: '#241a20',
    thread: '#c9974a',
    skin: tyrantLook.skin,
    holds: 'saber',
    mantle: '#5a4450',
    glow: '#ff5a2a',
    isBare: true,
  },
  behind(pen) {
    // Locks fall to both sides here, from -140 on the left to 260 on the right, which makes him
    // broader than the other heroes, whose hair streams to the right.
    mane(
      pen,
      CRIMSON,
      `-50 -96, 20 -122, 80 -90, 104 -20, 124 60, 150 160, 130 240, 70 170, 20 60, -60 -30
    30: 70 -60, 140 10, 170 120, 230 190
    26: 80 0, 130 100, 150 220, 190 280
    24: -40 -60, -96 0, -104 80, -140 140
    20: -40 -30, -84 50, -92 130, -116 180
    16: 60 -90, 130 -50, 190 20, 260 40`,
      '4: 70 -40, 120 60, 150 170\n3: -50 -40, -84 30, -100 90',
      '4: 90 -50, 140 40, 170 130\n3: -56 -50, -92 10, -106 70',
    )
  },
  head(pen) {
    face(pen, tyrantLook)
    // Roots and beard draw on the pen handed to this function, which hides the outer one of the
    // same name. The face has to be painted before it, and the mane after it covers the roots.
    litHair(pen, tyrantLook, (pen) => {
      roots(pen, tyrantLook)
      beard(pen, tyrantLook)
    })
    mane(
      pen,
      CRIMSON,
      `-12 -78, -34 -66, -50 -44, -58 -8, -62 24, -74 -10, -72 -56, -54 -92, -22 -114, 18 -120, 56 -100, 78 -56, 82 0, 74 44, 62 8, 56 -26, 38 -54, 12 -72
    18: -10 -90, -56 -52, -74 10, -84 80, -110 130
    16: 10 -96, 58 -60, 80 0, 82 70, 112 130
    10: -14 -86, -40 -58, -46 -30, -60 -10
    9: 0 -90, 22 -64, 26 -44, 40 -28`,
      '3: -6 -100, -44 -68, -64 -10\n3: 24 -104, 60 -64, 76 0',
      '3: -30 -98, -58 -60, -70 -10\n3: 26 -106, 64 -70, 78 -10',
    )
    // One pale strand over the dark mane. It starts at 6 -96, and the crown painted next hides its
    // root.
    ink(pen, '6 -96, 40 -76, 62 -30, 66 30, 84 90', 12, '#cfc6c0', { from: 0.3 })
    // a crown of black iron
    patch(
      pen,
      '-40 -92, -44 -132, -22 -112, -6 -156, 14 -118, 34 -162, 50 -114, 76 -134, 70 -88, 16 -104',
      ramp(pen, -40, -150, 70, -90, '#8a7460', '#3c2e2c', '#16100f'),
      4,
    )
    // The stone sits just under the middle notch of the crown, at 14 -118, and needs the crown
    // beneath it.
    dot(pen, 16, -116, 8, '#d8391f', 2.6)
  },
}

/** Those whom the story follows. */
export const heroes = { guide, rescuer, heroine, hero, tyrant }
