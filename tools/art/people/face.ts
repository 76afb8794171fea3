/*
 * Paints the bare head and the neck, leaving hair and hats to others. The face is built from the
 * skin outwards: head, lines of age, mouth, nose, eyes, brows and marks, each lying on what came
 * before. One jaw outline serves for the skin, for the clip that holds its shading and for the
 * cut-out silhouette, so these agree in shape. The neck is a separate call that belongs before the
 * face, because the chin has to cover its top. A wooden build swaps all the features for a simple
 * block.
 */
import { dot, INK, ink, patch, pulls, ramp, soft } from '../brush/ink'
import { points } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { fairHead, fairJaw } from './cast/fair'
import { brows, eyes } from './eyes'
import { isFair, LINE, type Look } from './look'
import { mouth, nose } from './mouth'

/** The face without hair: turned a little to the left, lit from where it looks. */
export function face(pen: Pen, look: Look): void {
  if (look.build === 'wooden') {
    block(pen, look.skin)
    return
  }
  head(pen, look)
  years(pen, look)
  mouth(pen, look)
  nose(pen, look)
  eyes(pen, look)
  brows(pen, look)
  // Last, so that a scar, which begins above the near eye, runs over brow and lid.
  marks(pen, look)
}

/** The head of a man of wood: a turned block that somebody gave two eyes and a slot. */
function block(pen: Pen, [light, shade, deep]: Look['skin']): void {
  patch(
    pen,
    '-50 -62, -28 -98, 10 -108, 46 -92, 62 -52, 62 20, 50 74, 10 96, -30 84, -52 40',
    ramp(pen, 60, -80, -50, 80, light, shade, deep),
    4,
  )
  pulls(
    pen,
    `3: -30 -84, -38 -20, -30 70
    3: -8 -98, -14 -50, -10 -10
    3: 16 -102, 26 -30, 18 88
    3: 40 -90, 50 -10, 38 76
    2.4: 0 -60, 8 -70, 14 -58, 6 -48, 0 -58`,
    faint(deep, 0.75),
    { from: 0.4, to: 0.4 },
  )
  for (const x of [-30, 18]) dot(pen, x, 0, 9, '#1c0f08', 3, deep)
  ink(pen, '-34 48, -8 54, 18 48', 8, '#1c0f08', { from: 0.8, to: 0.8 })
  // Two strokes along the same line: 13 of ink under 8 of grey leave a rim of 2.5 on either side.
  ink(pen, '-52 -44, 6 -54, 62 -40', 13, INK, { from: 1, to: 1 })
  ink(pen, '-52 -44, 6 -54, 62 -40', 8, '#7d888e', { from: 1, to: 1 })
}

/** From the far temple down over the chin to the near one: plain, square, full, gaunt, pointed. */
const JAWS = {
  man: [
    '-46 -62, -55 -36, -55 -17, -50 1, -55 16, -52 38, -45 60, -33 80, -19 92, -4 93, 14 85, 36 67, 50 43, 57 12',
    '-46 -62, -57 -36, -57 -17, -52 2, -59 16, -57 42, -54 66, -42 86, -24 97, 2 97, 26 90, 47 71, 57 44, 60 12',
    '-46 -62, -56 -34, -58 -14, -55 4, -63 22, -64 46, -54 72, -35 89, -12 96, 12 93, 42 80, 60 52, 63 18',
    '-44 -62, -53 -36, -55 -17, -49 3, -56 17, -46 38, -42 58, -35 80, -21 97, -5 99, 11 91, 28 72, 41 50, 55 14',
    '-46 -62, -54 -36, -55 -17, -50 1, -55 15, -49 38, -37 62, -22 85, -10 94, 3 89, 27 67, 47 41, 57 10',
  ],
  woman: [
    '-44 -60, -53 -35, -54 -16, -50 1, -53 16, -48 40, -36 63, -21 80, -10 85, 4 81, 28 63, 46 41, 55 13',
    '-44 -60, -54 -35, -55 -16, -51 2, -55 17, -51 42, -41 66, -25 83, -8 88, 10 83, 34 66, 50 42, 57 13',
    '-44 -60, -54 -34, -56 -14, -53 4, -58 20, -55 46, -42 68, -24 82, -8 86, 8 83, 34 68, 52 46, 58 16',
    '-43 -60, -52 -35, -54 -16, -49 2, -53 16, -46 38, -37 62, -24 84, -11 91, 3 86, 24 66, 42 42, 54 13',
    '-44 -60, -53 -35, -54 -16, -50 1, -52 15, -45 38, -32 60, -18 79, -9 85, 2 80, 25 60, 45 38, 55 12',
  ],
}
/**
 * Three points that close a jaw line over the top of the head. The leading comma belongs to it,
 * since the text is appended to an entry of JAWS.
 */
const CROWN = ', 59 -24, 48 -64, 0 -84'
const EAR = '54 -10, 64 -14, 71 -6, 68 10, 60 23, 54 20'
const jawOf = (look: Look) =>
  isFair(look) ? fairJaw(look) : JAWS[look.woman ? 'woman' : 'man'][look.jaw - 1] + CROWN

/** All that is skin above the collar, for cutting it out of something. */
export function silhouette(pen: Pen, look: Look): void {
  // The ink here serves as plain cover; what counts is the shape, so no shading is painted.
  patch(pen, jawOf(look), INK)
  patch(pen, EAR, INK)
  neck(pen, look)
}

export function neck(pen: Pen, { woman, skin: [light, shade, deep] }: Look): void {
  const column = woman
    ? '10 62, 46 40, 46 84, 54 112, 66 140, 34 206, 4 150, 12 112'
    : '2 66, 54 40, 57 84, 72 120, 62 150, 32 206, -6 146, 5 112'
  patch(pen, column, ramp(pen, 0, 0, 60, 0, light, blend(light, shade, 0.7)))
  pen.save()
  // The shadow's outline runs well past the column, from -20 to 90, and relies on this clip to end
  // at the neck's edge.
  pen.clip()
  // the chin's shadow, with an edge
  patch(pen, '-20 40, 70 20, 90 124, 56 128, 36 108, 16 98, 0 96', faint(deep, 0.7))
  pen.restore()
  ink(pen, woman ? '12 84, 12 110, 2 140' : '6 88, 7 112, -6 140', 2.2, LINE)
  pulls(
    pen,
    woman ? '1.5: 18 158, 28 162, 38 156' : '2: 44 104, 38 130, 28 158\n1.8: 12 156, 22 162, 32 164',
    faint(LINE, 0.5),
  )
}

/** Skin in three flat steps: light from where the face looks, a side in shade, warm air along its edge. */
export function head(pen: Pen, look: Look): void {
  // The fair painter does the whole skin, so none of the shading below may follow it.
  if (isFair(look)) {
    fairHead(pen, look)
    return
  }
  const [light, shade, deep] = look.skin
  const jaw = jawOf(look)
  // Before the jaw, because the face then covers the ear's root around x = 54.
  patch(pen, EAR, blend(shade, deep, 0.25))
  ink(pen, '56 -12, 65 -14, 71 -5, 68 10, 59 24', 2.4, LINE)
  ink(pen, '60 -6, 66 -3, 62 9', 1.8, faint(LINE, 0.7))
  patch(pen, jaw, ramp(pen, -56, -30, 50, 40, blend(light, '#ffffff', 0.3), light, light))
  pen.save()
  // From here to the restore everything is held inside the jaw. The shade shapes run out to x = 90
  // on purpose, so their outer edge needs no fitting to any particular jaw.
  pen.clip()
  // the side that turns away: temple, cheekbone, hollow, jaw
  patch(
    pen,
    '36 -100, 45 -52, 41 -22, 45 2, 40 20, 27 35, 22 52, 25 68, 6 92, -14 108, 90 120, 90 -100',
    faint(shade, 0.62),
  )
  patch(
    pen,
    '50 -100, 55 -52, 51 -18, 53 6, 47 26, 36 42, 33 56, 34 72, 14 100, 90 120, 90 -100',
    faint(deep, 0.36),
  )
  // The fourth jaw is the gaunt one and gets an extra hollow in the cheek.
  if (look.jaw === 4) patch(pen, '50 10, 30 30, 14 46, 10 62, 18 74, 32 60, 46 36', faint(deep, 0.3))
  // under the hair, or under a wide brim
  const brim = look.hat === 'straw' || look.hat === 'veil'
  patch(
    pen,
    '-70 -100, -58 -26, -44 -44, -22 -55, 6 -57, 32 -46, 50 -18, 70 -10, 70 -100',
    faint(deep, brim ? 0.6 : 0.34),
  )
  // sockets: depth between brow and nose
  soft(pen, -14, -6, 15, deep, 0.5, 0.9, 0.8)
  soft(pen, 12, -9, 22, shade, 0.8, 1.2, 0.45)
  soft(pen, -40, -8, 15, shade, 0.8, 1, 0.5)
  const blush = look.woman ? 0.5 : 0.26
  soft(pen, -43, 29, 17, '#e0705a', blush, 0.9, 0.8)
  soft(pen, 22, 31, 23, '#e0705a', blush, 1.2, 0.7)
  soft(pen, -14, 82, 13, '#ffffff', 0.4, 1.2, 0.5)
  soft(pen, -16, -34, 24, '#ffffff', 0.4, 1.3, 0.6)
  ink(pen, '57 12, 49 42, 35 65, 12 84', 4, faint('#ffd9a8', 0.55), { from: 0.3 })
  pen.restore()
  // Leaves out the first point, at the temple, and the three of CROWN, so that no line crosses the
  // skull under the hair. The first man's jaw has 14 + 3 points and keeps 13. Adding a point to
  // CROWN means changing the -3 here.
  ink(pen, points(jaw).slice(1, -3), 3, LINE, { belly: 0.62, from: 0.3, to: 0.4 })
}

/** What the years have written. */
export function years(pen: Pen, { age, woman }: Look): void {
  // Women show no lines before they are old, and then fainter ones, at 0.45 against 0.62. A man
  // neither young nor old gets just the first two at 0.62 * 0.7 = 0.434.
  if (woman && age !== 'old') return
  const deep = woman ? 0.45 : 0.62
  if (age !== 'young')
    pulls(pen, '2: 2 32, 12 42, 12 54\n1.6: 36 3, 44 0', faint(LINE, deep * (age === 'old' ? 1 : 0.7)))
  if (age === 'old')
    pulls(
      pen,
      `1.8: -8 -41, 12 -46, 34 -41
      1.5: -2 -50, 14 -54, 30 -50
      1.8: 38 8, 47 9
      1.7: 30 40, 36 52, 32 64
      1.8: 0 17, 14 22, 28 17
      1.5: -46 34, -48 46, -43 56`,
      faint(LINE, deep),
    )
}

const SCAR = '24 -36, 12 -2, 20 38'

export function marks(pen: Pen, { mark }: Look): void {
  if (mark === 'scar') {
    // Both strokes share one line: the pale one, 2.2 wide, runs inside the red one of 6.4. Marks
    // other than scar and jewel draw nothing.
    ink(pen, SCAR, 6.4, '#a8412c', { from: 0.2 })
    ink(pen, SCAR, 2.2, '#ffdcc6')
  }
  if (mark === 'jewel') patch(pen, '-18 -45, -14 -37, -18 -28, -22 -37', '#c2351f')
}
