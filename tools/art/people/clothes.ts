/*
 * Paints the upper garment of a person in layers, from the collar at the nape to whatever lies
 * over the robe. A Look picks the colours and the kind of dress, and places are measured from a
 * point between the eyes. The back of the collar has to be painted before the neck and the robe
 * after it, or the neck would not stand inside its collar. The robe's painter first puts the pen
 * back as it found it, then hands it to the table entry for that dress.
 */
import { dot, INK, ink, patch, pulls, ramp } from '../brush/ink'
import { points } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import { creases, drape } from './cloth'
import { locks } from './hair'
import type { Look } from './look'

/** A stitched edge with ink on both sides. */
function band(
  pen: Pen,
  places: string,
  colour: string,
  thread: string,
  [dx, dy]: [number, number],
  width = 22,
): void {
  const round = { from: 0.3, to: 1, belly: 0.1 }
  // The dark stroke goes first and is 6 wider: under a band of 22 it is 28, so 3 stay visible on
  // either side. In the other order the ink would hide the colour.
  ink(pen, places, width + 6, INK, round)
  ink(pen, places, width, colour, round)
  if (!thread) return
  // One step for all points keeps the seam in the shape of the edge. Bands with an empty thread
  // have returned by now, so their step has no effect.
  const inner = points(places).flatMap(([x, y]) => [x + dx, y + dy])
  ink(pen, inner, 2.4, thread, { from: 0, to: 1, belly: 0.2 })
}

/** What of the collar lies behind the neck. */
export const collarBehind = (pen: Pen, { trim, dress, woman }: Look) => {
  if (dress === 'monk') return
  const behind = woman ? '6 150, 16 140, 34 130' : '-18 144, -2 122, 30 110, 58 106, 78 122'
  band(pen, behind, blend(trim, '#2a1a1c', 0.35), '', [0, 0], 17)
}

/** A robe from the neck to the hips. It closes to the wearer's right: the band from his left shoulder lies on top. */
export function bust(pen: Pen, look: Look): void {
  const { robe: cloth, trim, thread, dress, woman } = look
  // The plates in OVER.armour are mixed from the robe in the same way; change both together or
  // sleeves and plates part in colour.
  const colour = dress === 'armour' ? blend(cloth, '#5b6068', 0.6) : cloth
  const dark = blend(colour, '#140c14', 0.5)
  pen.save()
  if (woman) {
    // Narrows the robe about x = 30, which stays in place, while 262 moves to 30 + 232 * 0.9 =
    // 238.8. The restore below ends this before the outer layer is painted.
    pen.translate(30, 0)
    pen.scale(0.9, 1)
    pen.translate(-30, 0)
  }
  const body =
    '-8 130, -36 146, -84 164, -120 192, -140 250, -152 340, -176 620, 262 620, 236 340, 212 250, 186 196, 144 164, 98 140, 70 112, 60 150, 32 204, 8 166'
  patch(pen, body, ramp(pen, -40, 140, 60, 560, blend(colour, '#ffffff', 0.1), colour, dark), 4)
  pulls(
    pen,
    `6: -84 176, -104 240, -112 340, -130 470
    5: -52 170, -68 240, -74 330, -92 450
    4: -30 250, -40 340, -50 440
    7: 140 180, 166 250, 178 350, 196 500
    5: 112 170, 130 240, 134 340, 150 470
    4: 92 250, 100 340, 104 440`,
    faint(dark, 0.7),
    { from: 0.2 },
  )
  if (dress !== 'monk') {
    band(pen, '-4 132, 8 168, 32 204', '#fbf4e4', '', [0, 0], 13)
    band(pen, '68 112, 64 156, 30 206, 10 230', '#fbf4e4', '', [0, 0], 13)
    band(pen, '-20 136, -8 170, 16 212, 24 224', trim, thread, [5, -4])
    band(pen, '70 100, 80 124, 76 160, 38 220, -18 286, -60 352, -84 470', trim, thread, [-6, -4])
  }
  pen.restore()
  over(pen, look)
}

/** What is worn over the robe. */
export const over = (pen: Pen, look: Look): void => OVER[look.dress](pen, look)

/**
 * Keyed by every kind of dress, so a new kind does not compile until it has an entry here, even an
 * empty one.
 */
const OVER: Record<Look['dress'], (pen: Pen, look: Look) => void> = {
  plain() {},
  scarf(pen, look) {
    drape(pen, '-34 112, 0 100, 50 100, 84 96, 96 124, 70 150, 20 164, -24 152, -44 132', look.accent, 3)
    creases(
      pen,
      `4: -30 124, 10 140, 80 118
      3: -20 142, 20 150, 74 134`,
      look.accent,
    )
    locks(
      pen,
      `24: 76 120, 130 120, 170 90, 214 104
      18: 76 130, 130 144, 176 124, 208 146`,
      look.accent,
      0.8,
    )
    creases(pen, '3: 90 122, 130 122, 166 98', look.accent)
  },
  fur(pen) {
    const chance = random(5)
    const fur = '#8a7058'
    // A whole pass of wide dark tufts comes first, then one of narrower pale tufts, so that the
    // dark shows between them as depth.
    for (const under of [true, false])
      for (let i = 0; i < 46; i++) {
        const t = i / 45
        // Odd tufts go to the left shoulder of the picture, even ones to the right: i = 0 starts
        // at x = 64, i = 45 ends at -148. Squaring t keeps the line flat by the neck and lets it
        // drop faster outwards.
        const side = i % 2 ? -1 : 1
        const x = side < 0 ? -20 - t * 128 : 64 + t * 128
        const y = 134 + t * t * 60 + chance() * 26
        const out = side * (10 + chance() * 26)
        ink(
          pen,
          [x, y - 12, x + out * 0.4, y + 10, x + out, y + 30 + chance() * 22],
          under ? 15 : 9,
          under ? blend(fur, '#1a1210', 0.35 + chance() * 0.3) : blend(fur, '#ffffff', 0.1 + chance() * 0.35),
          { from: 0.8, belly: 0.3 },
        )
      }
  },
  monk(pen, look) {
    patch(pen, '-12 132, 54 116, 60 150, 30 196, -2 170', look.skin[1])
    const shawl = '#a23c24'
    drape(pen, '70 120, 100 146, 146 170, 180 220, 190 300, -30 300, -50 260, 10 220, 50 176', shawl, 3.2)
    creases(
      pen,
      `4: 60 180, 20 240, -20 290
      4: 90 180, 60 240, 30 296
      4: 130 190, 110 240, 90 296`,
      shawl,
    )
    for (let i = 0; i < 15; i++) {
      // Dividing by 14 puts the first bead at t = 0 and the fifteenth at t = 1. The sine hangs the
      // string: both ends lie at y = 150, the middle bead at 14, 242.
      const t = i / 14
      const x = -34 + t * 96
      const y = 150 + Math.sin(t * Math.PI) * 92
      dot(pen, x, y, 9, ramp(pen, x, y - 9, x, y + 9, '#9a5a34', '#3a1c10'), 1.6)
    }
  },
  armour(pen, look) {
    const metal = blend(look.robe, '#5b6068', 0.6)
    for (const middle of [-84, 136])
      for (let row = 3; row >= 0; row--) {
        const half = 44 + row * 9
        const y = 158 + row * 30
        const x = (part: number) => middle + half * part
        patch(
          pen,
          [
            x(-1),
            y + 22,
            x(-0.6),
            y - 6,
            x(0),
            y - 14,
            x(0.6),
            y - 6,
            x(1),
            y + 22,
            x(0.5),
            y + 34,
            x(0),
            y + 38,
            x(-0.5),
            y + 34,
          ],
          ramp(
            pen,
            x(-1),
            y,
            x(1),
            y + 30,
            blend(metal, '#ffffff', 0.3),
            metal,
            blend(metal, '#000000', 0.4),
          ),
          2.4,
        )
        // The plate above ends at y + 8 in this row's measure, so the gilt line from y + 24 to y +
        // 32 is not covered.
        ink(pen, [x(-0.8), y + 24, x(0), y + 32, x(0.8), y + 24], 4, '#d4a652', { from: 0.8, to: 0.8 })
      }
  },
}
