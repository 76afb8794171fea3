import { ink, patch, pulls } from '../brush/ink'
import { type Pen, sheet } from '../canvas'
import { silhouette } from './face'
import { backHair, frontHair, locks, roots } from './hair'
import { hat } from './hats'
import { litHair } from './light'
import type { Look } from './look'

/** What players can wear on their heads, by number. Without `back` all of it lies before the face. */
interface Hairstyle {
  look: Partial<Look>
  back: boolean
  /** Drawn in place of the look's own hair. */
  front?: (pen: Pen, look: Look) => void
}

const BLACK = { hairColour: '#1f1a1c', hairLight: '#5a5258' }
const WHITE = { hairColour: '#d9d5cb', hairLight: '#ffffff' }
const BROWN = { hairColour: '#36241c', hairLight: '#7a5a46' }
const AUBURN = { hairColour: '#5a1d18', hairLight: '#a24a34' }

const SKULL = '-30 -104, 20 -114, 64 -88, 78 -30, 74 30, 60 50, 40 10, -40 -50'

function cropped(pen: Pen, { hairColour, hairLight }: Look): void {
  patch(
    pen,
    '-14 -68, -34 -58, -50 -38, -56 -12, -60 10, -69 -16, -68 -54, -52 -88, -22 -108, 16 -114, 52 -96, 73 -54, 76 -6, 68 26, 61 0, 55 -26, 38 -50, 10 -62',
    hairColour,
  )
  locks(
    pen,
    `13: -24 -92, -48 -70, -52 -40, -64 -24
    12: -8 -88, -28 -66, -30 -44, -40 -30
    12: 10 -88, -2 -64, 2 -46, -6 -32
    12: 26 -88, 34 -62, 30 -44, 36 -32
    12: 44 -84, 62 -50, 64 -14, 72 8
    12: -28 -100, -54 -110, -72 -104
    11: -4 -108, -22 -128, -44 -130
    11: 18 -108, 16 -130, 4 -140
    11: 38 -104, 52 -124, 52 -138
    11: 56 -92, 82 -102, 92 -96`,
    hairColour,
    0.8,
  )
  pulls(
    pen,
    `2: -34 -92, -50 -66, -56 -36
    2: 2 -96, -14 -74, -18 -52
    2: 34 -92, 50 -64, 56 -30
    1.6: 16 -100, 20 -76, 20 -52`,
    hairLight,
  )
}

function curtains(pen: Pen, { hairColour, hairLight, flower }: Look): void {
  patch(
    pen,
    '0 -74, -26 -62, -46 -40, -56 -8, -60 34, -72 0, -70 -50, -52 -86, -22 -106, 16 -112, 52 -94, 72 -54, 77 0, 72 44, 62 6, 54 -24, 34 -52, 6 -76',
    hairColour,
  )
  locks(
    pen,
    `22: -4 -96, -54 -62, -70 0, -70 70, -84 140
    12: -10 -90, -44 -50, -58 0, -58 60
    24: 8 -96, 56 -56, 76 10, 78 90, 94 170
    12: 12 -90, 48 -50, 64 6, 66 80`,
    hairColour,
    0.6,
  )
  pulls(
    pen,
    `2: -12 -98, -48 -66, -64 -10, -68 60
    1.6: -6 -88, -38 -60, -54 -14
    2.2: 14 -100, 54 -62, 72 0, 78 80
    1.6: 10 -88, 40 -60, 58 -14`,
    hairLight,
  )
  ink(pen, '-50 -54, -20 -60, 2 -52, 30 -60, 62 -50', 2.4, '#e0b64e', { from: 0.8, to: 0.8 })
  patch(pen, '2 -54, 8 -45, 2 -34, -4 -45', flower, 1.4)
}

/** Two loops that stand up like startled swans. */
function loops(pen: Pen, look: Look): void {
  const { hairColour, hairLight } = look
  for (const [loop, shine] of [
    ['-4 -104, -40 -118, -58 -146, -38 -166, -12 -150, 2 -112', '-30 -124, -46 -146, -36 -158'],
    ['32 -106, 44 -142, 66 -164, 90 -150, 82 -120, 46 -100', '54 -136, 68 -152, 80 -146'],
  ]) {
    ink(pen, loop, 25, hairColour, { from: 0.8, to: 0.8 })
    ink(pen, shine, 2.4, hairLight)
  }
  ink(pen, '-16 -112, 14 -120, 52 -112', 9, '#e0b64e', { from: 0.7, to: 0.7 })
  frontHair(pen, { ...look, hair: 'knot', silver: false })
}

const MEN: Record<number, Hairstyle> = {
  1: { look: { hair: 'knot', silver: true }, back: false },
  2: { look: { hair: 'loose', silver: true }, back: true },
  3: { look: {}, back: false, front: cropped },
  4: { look: { hair: 'knot', hat: 'band' }, back: false },
  5: { look: BROWN, back: false, front: cropped },
  6: { look: { hair: 'wild' }, back: true },
  7: { look: { hair: 'loose', silver: true, ...WHITE }, back: true },
  8: { look: { hair: 'knot', hat: 'official' }, back: false },
  9: { look: { hair: 'wild', hat: 'band', ...AUBURN }, back: true },
  10: { look: { hair: 'loose' }, back: true, front: curtains },
  11: { look: { hair: 'bald', dress: 'monk' }, back: false },
  12: { look: { hair: 'knot', silver: false, ...WHITE }, back: false },
  250001: { look: { hair: 'knot', hat: 'crown' }, back: true },
  250002: { look: { hair: 'wild', ...WHITE }, back: true },
}

const WOMEN: Record<number, Hairstyle> = {
  1: { look: { hair: 'twin' }, back: false },
  2: { look: {}, back: false, front: loops },
  3: { look: { hair: 'bun', flower: '#d9694c' }, back: false },
  4: { look: { hair: 'twin', flower: '#5f93b0', ...BROWN }, back: false },
  5: { look: { hair: 'bun', flower: '#a05ab0' }, back: true },
  6: { look: { hair: 'loose', silver: true }, back: true },
  7: { look: { hair: 'loose' }, back: true, front: curtains },
  8: { look: { hair: 'bun', flower: '#e0b050', ...BROWN }, back: true },
  9: { look: { hair: 'loose', silver: true, ...WHITE }, back: true },
  10: { look: { hair: 'twin', ...AUBURN }, back: true },
  11: { look: { hair: 'bald', dress: 'monk' }, back: false },
  250001: { look: { hair: 'knot', hat: 'crown' }, back: true },
  250011: { look: { hair: 'bun', flower: '#c2351f', age: 'grown' }, back: true },
  250012: { look: { flower: '#e0b050' }, back: true, front: loops },
}

const styleOf = (look: Look, id: number): [Hairstyle, Look] => {
  const style = (look.woman ? WOMEN : MEN)[id]
  return [style, { ...look, ...BLACK, hat: 'bare', ...style.look }]
}

export function hairBehind(pen: Pen, person: Look, id: number): void {
  const [style, look] = styleOf(person, id)
  if (style.back) litHair(pen, look, (pen) => backHair(pen, look))
}

export function hairBefore(pen: Pen, person: Look, id: number): void {
  const [style, look] = styleOf(person, id)
  // What is seen of the back of the head lies round the face, never on it.
  if (!style.back && look.hair !== 'bald') {
    const { canvas, pen: behind } = sheet(pen.canvas.width, pen.canvas.height)
    behind.setTransform(pen.getTransform())
    patch(behind, SKULL, look.hairColour)
    behind.globalCompositeOperation = 'destination-out'
    silhouette(behind, look)
    pen.save()
    pen.resetTransform()
    pen.drawImage(canvas, 0, 0)
    pen.restore()
  }
  litHair(pen, look, (pen) => {
    if (style.front) style.front(pen, look)
    else {
      roots(pen, look)
      frontHair(pen, look)
    }
  })
  hat(pen, look)
}
