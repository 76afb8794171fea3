/*
 * Draws the hair and hat that a player has chosen by number, in two passes, so that a face can be
 * painted between them. hairBehind lays down what hangs behind the head, and hairBefore adds the
 * rest with the hat on top. Both ask styleOf for the same number, so their halves agree in shape
 * and colour. Strokes of hair go through litHair, which gives them a layer of their own, so that
 * light falls on the hair and not on the skin.
 */
import { ink, patch, pulls } from '../brush/ink'
import { type Pen, sheet } from '../canvas'
import { silhouette } from './face'
import { grown } from './grown'
import { backHair, frontHair, locks } from './hair'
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

/**
 * These pairs repeat the ones HAIR in look.ts holds for the same tones, and a change there does
 * not reach them. They set colours only: `tone` keeps the person's own word.
 */
const BLACK = { hairColour: '#1f1a1c', hairLight: '#5a5258' }
const WHITE = { hairColour: '#d9d5cb', hairLight: '#ffffff' }
const BROWN = { hairColour: '#36241c', hairLight: '#7a5a46' }
const AUBURN = { hairColour: '#5a1d18', hairLight: '#a24a34' }

/**
 * The back of the head, in the measures of the face. hairBefore fills it whole and then cuts the
 * face out of it, so only the rim beyond the face is ever seen.
 */
const SKULL = '-30 -104, 20 -114, 64 -88, 78 -30, 74 30, 60 50, 40 10, -40 -50'

/** Cut short: it falls over the brow, and what is left is tied at the neck. */
function cropped(pen: Pen, { hairColour, hairLight, accent }: Look): void {
  // The tail goes first, because its roots at 66 8 and 70 10 lie inside the patch that follows and
  // are hidden by it.
  locks(pen, '22: 66 8, 100 26, 120 66, 112 118\n14: 70 10, 112 40, 140 76', hairColour, 0.6)
  ink(pen, '82 4, 92 20, 84 34', 8, accent, { from: 0.9, to: 0.9 })
  // The shape runs down one side, over the crown, down the other and back along the brow, leaving
  // the forehead open. The strands after it fall across that edge and break it up.
  patch(
    pen,
    '-48 -40, -58 -4, -61 26, -71 -12, -70 -54, -53 -90, -22 -111, 16 -117, 54 -99, 76 -56, 79 -4, 70 34, 62 6, 57 -22, 46 -44, 26 -56, 0 -62, -26 -56',
    hairColour,
  )
  locks(
    pen,
    `20: 34 -100, -4 -78, -32 -52, -54 -22
    20: 40 -96, 12 -68, -10 -42, -32 -26
    18: 44 -94, 32 -66, 16 -42, -4 -28
    16: 48 -88, 54 -60, 46 -38, 28 -24
    15: 50 -84, 66 -54, 64 -30, 54 -14
    10: -40 -80, -60 -46, -64 4, -56 46
    12: 54 -76, 72 -30, 72 24, 60 62
    24: 24 -94, 54 -116, 82 -102`,
    hairColour,
    0.8,
  )
  pulls(
    pen,
    `2.4: 24 -104, -14 -82, -42 -50
    2: 32 -94, 6 -68, -14 -46
    2: 46 -90, 44 -62, 30 -42
    2.4: 40 -104, 64 -74, 72 -34`,
    hairLight,
  )
}

/**
 * Replaces the front hair only. Both styles that use it have `back` true, so the hair behind still
 * comes from backHair, which gets their word `loose`.
 */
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
  // Chain and stone follow the strands to lie on top of them. They are on the same layer as the
  // hair, so litHair's light falls on them too.
  ink(pen, '-50 -54, -20 -60, 2 -52, 30 -60, 62 -50', 2.4, '#e0b64e', { from: 0.8, to: 0.8 })
  patch(pen, '2 -54, 8 -45, 2 -34, -4 -45', flower, 1.4)
}

/** Two loops that stand up like startled swans. */
function loops(pen: Pen, look: Look): void {
  const { hairColour, hairLight } = look
  // Each pair is a loop and the shine on it. They come before frontHair, so what that paints lies
  // over the feet of the loops.
  for (const [loop, shine] of [
    ['-4 -104, -40 -118, -58 -146, -38 -166, -12 -150, 2 -112', '-30 -124, -46 -146, -36 -158'],
    ['32 -106, 44 -142, 66 -164, 90 -150, 82 -120, 46 -100', '54 -136, 68 -152, 80 -146'],
  ]) {
    ink(pen, loop, 25, hairColour, { from: 0.8, to: 0.8 })
    ink(pen, shine, 2.4, hairLight)
  }
  ink(pen, '-16 -112, 14 -120, 52 -112', 9, '#e0b64e', { from: 0.7, to: 0.7 })
  // The knot is forced on a copy for this one call. backHair for woman 250012 still gets the
  // person's own `hair`, since the style names none.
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

/**
 * The number must stand in the table of the person's sex, or reading `style.look` throws: 12 is
 * there for men but not for women.
 */
const styleOf = (look: Look, id: number): [Hairstyle, Look] => {
  const style = (look.woman ? WOMEN : MEN)[id]
  // Later spreads win. Man 9 is first given black hair and a bare head, whatever he came with, and
  // then the style's auburn and its band. What none of them names, such as skin or accent, stays
  // his own.
  return [style, { ...look, ...BLACK, hat: 'bare', ...style.look }]
}

export function hairBehind(pen: Pen, person: Look, id: number): void {
  const [style, look] = styleOf(person, id)
  // The inner `pen` belongs to litHair's layer. Strokes on the outer one would miss the light.
  if (style.back) litHair(pen, look, (pen) => backHair(pen, look))
}

export function hairBefore(pen: Pen, person: Look, id: number): void {
  const [style, look] = styleOf(person, id)
  // What is seen of the back of the head lies round the face, never on it.
  if (!style.back && look.hair !== 'bald') {
    // Cutting on `pen` itself would also rub out the picture already there. The sheet has the full
    // size and the same transform, so its pixels match the canvas one to one.
    const { canvas, pen: behind } = sheet(pen.canvas.width, pen.canvas.height)
    behind.setTransform(pen.getTransform())
    patch(behind, SKULL, look.hairColour)
    // From here on, whatever is painted erases, so the silhouette takes the face out of the skull.
    behind.globalCompositeOperation = 'destination-out'
    silhouette(behind, look)
    pen.save()
    // The sheet is in whole-canvas pixels already, and the person's transform would move and scale
    // it a second time. The restore below brings that transform back for the hair and hat.
    pen.resetTransform()
    pen.drawImage(canvas, 0, 0)
    pen.restore()
  }
  if (style.front) litHair(pen, look, (pen) => style.front!(pen, look))
  else grown(pen, { ...look, beard: 'shaven' })
  hat(pen, look)
}
