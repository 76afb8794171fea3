import { dot, INK, ink, patch, pulls, ramp, soft } from '../brush/ink'
import { points, shape } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import type { Look } from './look'

/** Lines of a face are softer than ink. */
export const LINE = '#4a2a1e'

const JAWS = {
  woman:
    '-44 -60, -53 -34, -55 -14, -51 3, -53 18, -47 42, -35 64, -21 80, -10 85, 4 82, 28 64, 46 42, 55 14, 57 -24, 46 -62, 0 -82',
  big: '-48 -62, -57 -34, -59 -14, -55 4, -60 22, -56 50, -46 76, -30 95, -9 101, 14 97, 42 80, 58 52, 62 16, 62 -24, 50 -64, 0 -84',
  man: '-46 -62, -55 -34, -57 -14, -53 4, -56 20, -50 46, -38 70, -24 87, -9 93, 8 90, 34 74, 51 50, 58 16, 59 -24, 48 -64, 0 -84',
}

export function neck(pen: Pen, { woman, skin }: Look): void {
  const [, shade, deep] = skin
  patch(
    pen,
    woman
      ? '12 62, 46 40, 46 84, 56 126, 30 150, 0 146, 12 112'
      : '4 66, 54 40, 56 84, 70 128, 36 156, -6 150, 6 116',
    shade,
  )
  pen.save()
  pen.clip()
  soft(pen, 22, 82, 46, deep, 0.85, 1.3, 0.6)
  pen.restore()
  ink(pen, woman ? '14 84, 14 110, 2 142' : '8 88, 8 112, -4 142', 2, LINE)
  if (!woman) ink(pen, '46 86, 34 112, 18 136', 1.6, faint(LINE, 0.5))
}

/** The face without hair: turned a little to the left, lit from where it looks. */
export function face(pen: Pen, look: Look): void {
  head(pen, look)
  eyes(pen, look)
  brows(pen, look)
  nose(pen, look)
  mouth(pen, look)
  wrinkles(pen, look)
  marks(pen, look)
}

export function eyes(pen: Pen, look: Look): void {
  for (const [x, size] of [
    [14, 1],
    [-38, -0.74],
  ])
    eye(pen, look, x, size)
}

export function wrinkles(pen: Pen, look: Look): void {
  if (look.age === 'old')
    pulls(
      pen,
      `2: 0 22, 10 34, 8 50
      1.6: -42 22, -44 34, -40 46
      1.6: 6 15, 20 18, 32 12
      1.6: -4 -40, 14 -44, 32 -40
      1.3: -2 -50, 14 -53, 28 -50
      1.4: 38 -2, 46 -6
      1.4: 38 4, 46 6`,
      faint(LINE, 0.55),
    )
}

export function marks(pen: Pen, look: Look): void {
  if (look.mark === 'scar') {
    ink(pen, '22 -34, 14 -4, 20 34', 4, '#b5533c', { from: 0.2 })
    ink(pen, '23 -34, 15 -4, 21 34', 1.4, '#fbe0cc')
  }
  if (look.mark === 'jewel') patch(pen, '-18 -44, -14 -36, -18 -28, -22 -36', '#c2351f')
}

const EAR = '54 -10, 64 -14, 70 -6, 67 10, 60 22, 54 20'
const jawOf = ({ woman, big }: Look) => (woman ? JAWS.woman : big ? JAWS.big : JAWS.man)

/** All that is skin above the collar, for cutting it out of something. */
export function silhouette(pen: Pen, look: Look): void {
  patch(pen, jawOf(look), INK)
  patch(pen, EAR, INK)
  neck(pen, look)
}

export function head(pen: Pen, look: Look): void {
  const { woman, skin, hat } = look
  const [light, shade, deep] = skin
  const jaw = jawOf(look)
  patch(pen, EAR, blend(light, shade, 0.5))
  ink(pen, '56 -12, 65 -14, 70 -5, 67 10, 59 23', 2, LINE)
  ink(pen, '60 -6, 65 -4, 62 8', 1.4, faint(LINE, 0.7))
  patch(pen, jaw, light)
  pen.save()
  pen.clip()
  const shaded = hat === 'straw' || hat === 'veil'
  soft(pen, 66, 40, 66, shade, 0.85, 0.8, 1.5, 0.3)
  soft(pen, -4, 110, 44, shade, 0.5, 1.6, 0.6)
  soft(pen, 0, -76, 62, deep, shaded ? 1 : 0.6, 1.3, shaded ? 1 : 0.62)
  soft(pen, -40, 30, 18, '#e07a5c', woman ? 0.4 : 0.18, 1.1, 0.8)
  soft(pen, 24, 30, 24, '#e07a5c', woman ? 0.42 : 0.18, 1.2, 0.75)
  soft(pen, -16, 30, 15, shade, 0.7, 0.6, 1.1, 0.1)
  soft(pen, -14, -8, 14, shade, 0.5, 0.9, 0.8)
  pen.restore()
  ink(pen, points(jaw).slice(1, 12), 2.5, LINE, { belly: 0.6 })
}

export function brows(pen: Pen, { woman, age, mood, tone, hairColour }: Look): void {
  const fair = tone === 'white' || tone === 'ashen'
  const colour = fair ? blend(hairColour, '#5a5048', 0.35) : INK
  const [near, far, width] = woman
    ? ['-4 -18, 10 -24, 24 -26, 37 -19', '-27 -18, -36 -23, -45 -24, -53 -18', 3.4]
    : mood === 'fierce'
      ? ['-10 -7, 8 -17, 26 -28, 43 -27', '-24 -7, -35 -16, -46 -24, -57 -22', 9]
      : age === 'old'
        ? ['-6 -14, 10 -20, 26 -22, 46 -10', '-25 -14, -35 -19, -46 -20, -60 -10', 9.5]
        : ['-5 -15, 10 -21, 25 -25, 41 -21', '-26 -15, -36 -20, -46 -23, -56 -18', 6.6]
  ink(pen, near, width, colour, { from: 0.5, belly: 0.35 })
  ink(pen, far, width * 0.9, colour, { from: 0.5, belly: 0.35 })
  if (mood === 'fierce') ink(pen, '-17 -14, -16 -4', 1.8, faint(LINE, 0.7))
}

export function nose(pen: Pen, { woman, big }: Look): void {
  const line = faint(LINE, 0.9)
  const bridge = woman
    ? '-24 10, -28 21, -33 30, -31 35, -26 36'
    : big
      ? '-24 6, -30 20, -39 32, -37 40, -28 41'
      : '-24 8, -28 20, -35 32, -33 38, -26 39'
  ink(pen, bridge, woman ? 1.5 : 2.1, line, { belly: 0.85 })
  ink(pen, woman ? '-23 36, -17 35, -14 31' : '-23 39, -16 38, -12 32', woman ? 1.2 : 1.8, line)
}

const MOUTHS: Partial<Record<Look['mood'], string>> = {
  smirk: '-36 60, -28 60, -20 62, -8 58, 3 52',
  stern: '-36 63, -26 58, -20 59, -10 58, 3 64',
  fierce: '-36 63, -26 58, -20 59, -10 58, 3 64',
}

export function mouth(pen: Pen, { woman, age, mood }: Look): void {
  if (!woman) {
    ink(pen, MOUTHS[mood] ?? '-35 59, -27 57, -20 60, -10 57, 1 58', 2.8, '#8a3a2c')
    soft(pen, -19, 64, 10, '#c46a52', 0.45, 1.3, 0.45)
    ink(pen, '-27 70, -20 71, -11 69', 1.8, faint(LINE, 0.5))
    return
  }
  const up = mood === 'smirk' ? 3 : 1
  patch(
    pen,
    [-32, 57 - up, -26, 53, -20, 55, -14, 53, -4, 57 - up, -12, 62, -20, 65, -27, 62],
    age === 'old' ? '#b56a55' : '#c4402f',
  )
  ink(pen, [-34, 56 - up, -26, 57.5, -20, 59, -12, 57.5, -1, 55 - up], 1.8, '#7a2018')
  soft(pen, -20, 61, 6, '#ffd9c9', 0.7, 1.2, 0.5)
}

/** `size` below 0 is the far eye, seen from its other side. */
function eye(pen: Pen, { woman, mood, age, iris }: Look, x: number, size: number): void {
  pen.save()
  pen.translate(x, 4)
  pen.scale(size, Math.abs(size) < 1 ? 0.98 : 1)
  if (mood === 'dozing') {
    ink(pen, '-18 2, -6 8, 8 8, 22 0', 4, INK, { from: 0.3 })
    pen.restore()
    return
  }
  const wide = woman ? 1 : mood === 'fierce' || age === 'old' ? 0.58 : 0.82
  shape(pen, [-18, 5, -8, -5 * wide, 4, -8 * wide, 16, -4, 20, -1, 10, 6 * wide, -4, 7 * wide])
  pen.fillStyle = '#fdf8ee'
  pen.fill()
  pen.save()
  pen.clip()
  const middle = size < 0 ? 3 : -1
  pen.beginPath()
  pen.ellipse(middle, 0, 7.4, 8.6, 0, 0, 7)
  pen.fillStyle = ramp(pen, 0, -8, 0, 8, '#1c1210', iris)
  pen.fill()
  pen.beginPath()
  pen.ellipse(middle, 0, 3, 4, 0, 0, 7)
  pen.fillStyle = '#140c0a'
  pen.fill()
  pen.fillStyle = 'rgba(40,20,14,.32)'
  pen.fillRect(-20, -10, 44, 6.5)
  dot(pen, size < 0 ? 5 : -4, -2.5, 2.2, '#ffffff')
  pen.restore()
  const lid = [-19, 6, -9, -5 * wide, 4, -8.5 * wide, 16, -5, 26, woman ? -6 : -4]
  ink(pen, lid, 4.6, INK, { from: 0.3, belly: 0.62 })
  ink(pen, [-2, 8 * wide, 8, 7 * wide, 19, 1], 1.5, faint(LINE, 0.8), { belly: 0.7 })
  ink(pen, [-10, -11 * wide - 1, 4, -14.5 * wide - 1, 18, -11], 1.3, faint(LINE, 0.7))
  if (woman) {
    ink(pen, '17 -5, 23 -7, 28 -11', 2, INK, { from: 1, belly: 0.1 })
    soft(pen, 20, -8, 13, '#c4503a', 0.5, 1.1, 0.7)
  }
  pen.restore()
}
