/*
 * Paints single parts of a head, each from a row of PARTS that joins a box with a painter working
 * in the head's own measures. facePart fits the box to the picture's width and paints one row;
 * faceChoice paints several rows on one pen, giving the chosen number to the chosen part and 1 to
 * the rest. Both begin with the look from `plain`, and many rows hand their painter a copy of it
 * with one field replaced, so the look itself stays as it was.
 */
import { dot, INK, ink, patch, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { faint } from '../palette'
import type { PictureRecipe } from '../recipes'
import { beard } from './beards'
import { brows, eyes } from './eyes'
import { face, head, marks, neck, years } from './face'
import { hairBefore, hairBehind } from './hairstyles'
import { litHair } from './light'
import { type Look, readLook } from './look'
import { mouth, nose } from './mouth'
import { clipToRing } from './ring'

/** The faces that players put together: each part is a picture of its own, drawn in many kinds. */
export type PartName =
  | 'eye'
  | 'hair'
  | 'ringHair'
  | 'backHair'
  | 'ringBackHair'
  | 'mouth'
  | 'nose'
  | 'face'
  | 'decorate'
  | 'beard'
  | 'eyebrow'

/**
 * A painter does not know its box: whoever calls it has already scaled and moved the pen.
 */
interface Part {
  /** The piece of the head that it shows, from between the eyes; on full pictures 1.25 pixels each. */
  box: readonly [x: number, y: number, width: number, height: number]
  /**
   * `id` counts the kinds from one; for a face, numbers above 1000 mean a costume instead.
   */
  paint(pen: Pen, look: Look, id: number): void
  /** Cut to the ring that small heads lean out of. */
  inRing?: true
}

/** Beards by number, the last one white. */
const GROWN: Partial<Look>[] = [
  { beard: 'moustache' },
  { beard: 'goatee' },
  { beard: 'beard' },
  { beard: 'long' },
  { beard: 'long', hairColour: '#d9d5cb', hairLight: '#ffffff' },
]

/**
 * The ring rows share their painters with the plain hair rows and differ in box and clip.
 * ORNAMENTS is declared further down, which works because it is read only when an ornament is
 * painted.
 */
export const PARTS: Record<PartName, Part> = {
  backHair: { box: [-190, -175, 432, 625.6], paint: hairBehind },
  ringBackHair: { box: [-130, -130, 316.8, 307.2], paint: hairBehind, inRing: true },
  hair: { box: [-180, -175, 390.4, 483.2], paint: hairBefore },
  ringHair: { box: [-124, -172, 284.8, 347.2], paint: hairBefore, inRing: true },
  face: {
    box: [-66, -84.5, 139.2, 185.6],
    paint(pen, look, id) {
      // Clothes for the face replace all of it.
      if (id > 1000) return costumed(pen, look, id)
      // The number serves as the jaw for `head` alone; `years` still gets the look as it came.
      head(pen, { ...look, jaw: id })
      years(pen, look)
    },
  },
  eye: { box: [-70, -29, 121.6, 65.6], paint: (pen, look, eye) => eyes(pen, { ...look, eye }) },
  eyebrow: {
    box: [-72, -80, 131.2, 145.6],
    paint: (pen, look, eyebrow) => brows(pen, { ...look, eyebrow }),
  },
  nose: { box: [-54, -26, 65.6, 83.2], paint: (pen, look, id) => nose(pen, { ...look, nose: id }) },
  mouth: { box: [-52, 38, 68.8, 51.2], paint: (pen, look, id) => mouth(pen, { ...look, mouth: id }) },
  beard: {
    box: [-100, 24, 164.8, 252.8],
    paint(pen, look, id) {
      // The fifth beard replaces the hair's colours too, so litHair has to get the changed copy as
      // well. A number without a row spreads undefined, which adds nothing.
      const grown = { ...look, ...GROWN[id - 1] }
      // The inner `pen` hides the outer one on purpose: the beard belongs on the pen that litHair
      // hands over.
      litHair(pen, grown, (pen) => beard(pen, grown))
    },
  },
  decorate: { box: [-112, -150, 224, 286.4], paint: (pen, look, id) => ORNAMENTS[id - 1](pen, look) },
}

/**
 * The order is the numbering: ornament 2 is ORNAMENTS[1]. `costumed` takes the flower by that
 * index, so a row put in before it would change the feast face as well.
 */
const ORNAMENTS: ((pen: Pen, look: Look) => void)[] = [
  (pen, look) => marks(pen, { ...look, mark: 'scar' }),
  // a flower between the brows
  (pen) => {
    for (const petal of [
      '-18 -34, -22 -42, -18 -50, -14 -42',
      '-20 -34, -30 -36, -32 -44, -24 -42',
      '-16 -34, -6 -36, -4 -44, -12 -42',
    ])
      patch(pen, petal, '#c2351f')
    dot(pen, -18, -31, 2.4, '#e0b050')
  },
  (pen) => {
    dot(pen, 4, 42, 3, '#3a2018')
    for (const [x, y] of [
      [20, 26],
      [28, 22],
      [34, 28],
      [26, 32],
      [-44, 26],
      [-48, 21],
    ])
      dot(pen, x, y, 1.7, faint('#a8603c', 0.7))
  },
  // a patch over the near eye
  (pen) => {
    // The strap comes first, so that the patch covers its middle.
    ink(pen, '-52 -40, 10 -26, 66 -2', 4, INK, { from: 0.9, to: 0.9 })
    patch(pen, '-6 -14, 12 -20, 34 -12, 34 8, 18 22, 0 14', '#2a2422', 2)
    ink(pen, '2 -8, 16 -12, 28 -6', 2, '#6a5a4c')
  },
  // a ring in the ear
  (pen) => {
    pen.beginPath()
    // An end angle of 7 is more than a full turn of about 6.28, so the ellipse closes.
    pen.ellipse(63, 32, 6, 9, 0, 0, 7)
    pen.strokeStyle = '#7a5424'
    pen.lineWidth = 4.4
    pen.stroke()
    // The path is still there after the first stroke. Gold 2.4 wide over brown 4.4 wide leaves a
    // brown rim of 1 on either side.
    pen.strokeStyle = '#f0cf82'
    pen.lineWidth = 2.4
    pen.stroke()
    dot(pen, 63, 44, 4.4, '#6bb394', 1.2)
  },
  // stripes of war
  (pen) => {
    for (const line of [
      '8 22, 24 24, 42 18',
      '8 31, 24 33, 40 28',
      '-36 24, -44 25, -52 20',
      '-36 33, -43 34, -50 30',
    ])
      ink(pen, line, 5, faint('#b0341f', 0.85), { from: 0.8, to: 0.4 })
  },
  // half a mask
  (pen) => {
    patch(pen, '-8 -30, 14 -40, 46 -36, 58 -10, 52 18, 34 28, 14 22, 0 14, -10 0', '#d9d2c0', 2.6)
    patch(pen, '0 2, 12 -7, 26 -6, 36 0, 24 9, 10 9', '#2a1c18')
    ink(pen, '8 -30, 28 -32, 46 -22', 2.6, '#c9953e')
    ink(pen, '46 -16, 40 6, 26 20', 2.6, '#c9953e')
    dot(pen, 14, 1, 3.4, '#f6ecd8')
  },
]

/** Faces to wear: painted for a feast, or masked. */
function costumed(pen: Pen, look: Look, id: number): void {
  // Only this number is the painted face; every other one above 1000 gets the mask below.
  if (id === 230001) {
    face(pen, look)
    soft(pen, 26, 26, 24, '#e8567a', 0.5, 1.2, 0.8)
    soft(pen, -42, 26, 16, '#e8567a', 0.5, 1, 0.8)
    ORNAMENTS[1](pen, look)
    for (const [x, y] of [
      [34, -6],
      [40, 2],
      [38, 11],
    ])
      dot(pen, x, y, 2.4, '#fff0f2', 0.8, '#c2456a')
    return
  }
  // The mask lies over a finished head, and its eyes, pupils, brows, nose and mouth over the mask,
  // so this order has to stay.
  head(pen, look)
  patch(pen, '-52 -48, -24 -66, 20 -68, 52 -46, 58 -6, 48 40, 24 74, -8 86, -36 66, -52 30', '#a8321f', 3)
  for (const eye of ['-50 0, -42 -10, -28 -6, -26 4, -38 8', '2 0, 14 -10, 32 -8, 38 2, 20 10'])
    patch(pen, eye, '#fdf3d8', 2.4)
  dot(pen, -37, 0, 3.6, INK)
  dot(pen, 20, 0, 4.4, INK)
  for (const brow of ['-22 -16, -36 -26, -54 -22', '2 -18, 22 -32, 48 -26'])
    ink(pen, brow, 9, '#f0cf82', { from: 0.9 })
  patch(pen, '-30 12, -22 10, -14 22, -12 36, -34 36, -36 28', '#d8a23c', 2.2)
  patch(pen, '-40 50, -18 46, 8 50, 16 60, -4 68, -34 64', '#2a120c', 2.2)
  ink(pen, '-34 54, -16 52, 10 55', 5, '#fdf3d8', { from: 0.9, to: 0.9 })
  ink(pen, '40 -30, 46 0, 38 34', 3, '#6a140a')
}

/** Somebody in whom nothing but the parts is special. */
export const plain = (said: string): Look => ({
  ...readLook(`${said} young fair black bare shaven calm unmarked nothing`, 3),
  big: false,
  jaw: 1,
  eye: 1,
  eyebrow: 1,
  nose: 1,
  mouth: 1,
})

/** One part alone, filling its picture: `shape` names it, `part` says which one, `look` whose. */
export function facePart(pen: Pen, width: number, _height: number, recipe: PictureRecipe): void {
  // The cast checks nothing at run time: `shape` has to be a name in PARTS, or the destructuring
  // throws.
  const { box, paint, inRing } = PARTS[recipe.shape as PartName]
  // Width sets the scale for both directions, so the picture should have the box's proportions. A
  // nose 65.6 wide in a picture of 82 pixels is scaled by 1.25, and its corner (-54, -26) lands at
  // 0 0.
  pen.scale(width / box[2], width / box[2])
  pen.translate(-box[0], -box[1])
  pen.lineJoin = 'round'
  // The ring is given in the head's measures, so the clip has to follow the scaling and moving.
  if (inRing) clipToRing(pen)
  paint(pen, plain(recipe.look ?? 'man'), recipe.part ?? 1)
}

/** What a choice looks like: the head with it, near enough to see. */
export function faceChoice(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const chosen = recipe.shape as PartName
  // Hair and ornaments need the whole head around them; other parts are seen in their own box.
  const [x, y, w, h] = chosen === 'hair' || chosen === 'decorate' ? [-96, -160, 190, 250] : PARTS[chosen].box
  // The smaller ratio lets the box fit both ways. For hair in a picture of 100 by 100 that is 100
  // / 250 = 0.4, and 0.392 with the margin.
  const scale = Math.min(width / w, height / h) * 0.98
  const look = plain(recipe.look ?? 'man')
  // Hair comes in two pieces, so the piece behind takes the chosen number too.
  const id = (part: PartName) =>
    part === chosen || (part === 'backHair' && chosen === 'hair') ? (recipe.part ?? 1) : 1
  // These steps act on a point from the last to the first: the box's middle goes to the origin, is
  // scaled, then moves to the picture's middle.
  pen.translate(width / 2, height / 2)
  pen.scale(scale, scale)
  pen.translate(-x - w / 2, -y - h / 2)
  const all: PartName[] = ['backHair', 'face', 'eye', 'eyebrow', 'mouth', 'nose', 'hair']
  neck(pen, look)
  // Listed from back to front. The face is painted for any choice as the ground; the other
  // features join it only for hair and ornaments.
  for (const part of all) {
    pen.save()
    if (part === chosen || chosen === 'hair' || chosen === 'decorate' || part === 'face')
      PARTS[part].paint(pen, look, id(part))
    pen.restore()
  }
  // Neither is in the list above, so they are painted last, over all the rest.
  if (chosen === 'beard' || chosen === 'decorate') PARTS[chosen].paint(pen, look, recipe.part ?? 1)
}
