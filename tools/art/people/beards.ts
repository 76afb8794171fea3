/*
 * Paints a beard by the name that a look carries. The table has one painter for each kind, and
 * beard at the end looks it up and calls it. Painters lay down the large shape first, then locks,
 * then fine light hairs, so each layer stays visible on the one before.
 */
import { ink, patch, pulls } from '../brush/ink'
import { blend, faint } from '../palette'
import { type Hair, locks, mass } from './hair'
import type { Look } from './look'

/**
 * The Record type demands an entry for each kind of beard, so a new kind fails to compile until it
 * is painted here. Shaven has an empty painter, which spares callers a check.
 */
const BEARDS: Record<Look['beard'], Hair> = {
  shaven() {},
  moustache: (pen, { hairColour }) =>
    locks(
      pen,
      `5: -22 50, -32 50, -40 62
      6: -18 50, -4 49, 8 64`,
      hairColour,
    ),
  goatee(pen, look) {
    // A goatee is the moustache plus two locks on the chin, so a change to the moustache shows
    // here too.
    BEARDS.moustache(pen, look)
    locks(
      pen,
      `9: -26 74, -22 96, -30 120
      10: -18 74, -14 98, -18 126`,
      look.hairColour,
      0.9,
    )
  },
  beard(pen, look) {
    mass(
      pen,
      '-50 40, -44 58, -32 50, -20 52, -6 50, 10 60, 40 38, 58 6, 62 40, 48 84, 28 120, 0 142, -22 128, -40 100, -50 70',
      look,
    )
    locks(
      pen,
      `9: -22 50, -36 50, -50 66
      9: -16 50, 2 49, 18 66`,
      look.hairColour,
    )
    locks(
      pen,
      `16: -30 100, -28 130, -40 156
      18: -8 110, -6 140, -14 172
      16: 16 106, 18 130, 12 156
      12: 36 84, 42 104, 40 126`,
      look.hairColour,
      0.9,
    )
    // This line lies within the mass painted above and would vanish beneath it if drawn earlier.
    ink(pen, '-34 62, -20 66, -4 61', 4, '#8a3a2c')
    pulls(
      pen,
      `2: -26 84, -24 112, -30 136
      2.2: -6 86, -4 116, -8 144
      2: 16 80, 20 104, 16 130
      1.8: 38 60, 40 80, 34 100`,
      look.hairLight,
    )
  },
  long(pen, { hairColour, hairLight }) {
    // Six tenths of the way to brown, so that the outline still shows on very dark hair: pure
    // black gives #2c231d.
    const edge = blend(hairColour, '#4a3a30', 0.6)
    patch(
      pen,
      '-38 66, -30 70, -20 74, -8 70, 4 66, 16 78, 18 112, 12 152, 0 196, -22 248, -28 206, -44 168, -48 118, -44 84',
      hairColour,
      2.4,
      edge,
    )
    pulls(
      pen,
      `2.4: -34 78, -38 120, -32 176, -24 230
      2: -24 82, -26 140, -22 200
      2.2: -12 80, -10 130, -16 200
      2: 0 78, 4 120, -4 176
      1.8: 10 86, 12 124, 4 160`,
      faint(edge, 0.7),
    )
    pulls(
      pen,
      '3: -30 84, -33 130, -27 180\n3: -18 84, -17 140, -19 196\n2.4: -6 84, -2 126, -8 172',
      hairLight,
    )
    // The two halves of the moustache, painted last to hang over the beard. Widths 13, 9 and 2
    // give each an edge, its colour and a shine.
    for (const lock of ['-20 50, -33 50, -46 66, -50 96, -60 122', '-18 50, 0 48, 16 62, 22 92, 36 112']) {
      ink(pen, lock, 13, edge, { from: 0.4, belly: 0.3 })
      ink(pen, lock, 9, hairColour, { from: 0.4, belly: 0.3 })
      ink(pen, lock, 2, hairLight)
    }
  },
}

export const beard: Hair = (pen, look) => BEARDS[look.beard](pen, look)
