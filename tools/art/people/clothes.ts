import { dot, INK, ink, patch, ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import { creases, drape, hem } from './cloth'
import { locks } from './hair'
import type { Look } from './look'

const SHOULDERS = '-12 134, -50 146, -94 168, -122 214, -136 300, 190 300, 176 216, 142 172, 100 148, 60 122'
const FOLDS = `4: -70 176, -84 220, -92 290
  3: -40 170, -54 210, -56 250
  4.5: 118 176, 136 220, 140 290
  3: 92 176, 100 210, 96 260
  3: 150 210, 160 250, 160 296`

/** The crossed collar over white underwear. */
function collar(pen: Pen, { trim, thread }: Look): void {
  patch(pen, '-8 134, 56 116, 50 170, 24 214, 8 190', '#f8f1e2')
  ink(pen, '-2 142, 14 170, 34 196', 2, faint(INK, 0.5))
  for (const edge of ['60 116, 58 158, 16 214, -34 270, -60 310', '-12 132, -6 170, 26 214, 62 276, 76 310'])
    hem(pen, edge, 22, trim, thread, [6, 3])
}

/** Shoulders and chest. */
export function bust(pen: Pen, look: Look): void {
  const robe = look.dress === 'armour' ? blend(look.robe, '#5b6068', 0.6) : look.robe
  drape(pen, SHOULDERS, robe)
  creases(pen, FOLDS, robe)
  if (look.dress !== 'monk') collar(pen, look)
  over(pen, look)
}

/** What is worn over the robe. */
export const over = (pen: Pen, look: Look): void => OVER[look.dress](pen, look)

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
    for (const under of [true, false])
      for (let i = 0; i < 46; i++) {
        const t = i / 45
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
            ...[x(-1), y + 22, x(-0.6), y - 6, x(0), y - 14, x(0.6), y - 6],
            ...[x(1), y + 22, x(0.5), y + 34, x(0), y + 38, x(-0.5), y + 34],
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
        ink(pen, [x(-0.8), y + 24, x(0), y + 32, x(0.8), y + 24], 4, '#d4a652', { from: 0.8, to: 0.8 })
      }
  },
}
