import type { Pen } from '../canvas'
import type { PictureRecipe } from '../recipes'
import { beard } from './beards'
import { bust, collarBehind } from './clothes'
import { face, neck } from './face'
import { backHair, frontHair, roots } from './hair'
import { hat } from './hats'
import { litCloth, litHair } from './light'
import { type Look, readLook } from './look'
import { clipToRing, HEAD } from './ring'
import { standing } from './standing'

/**
 * Someone of the martial world, turned to the left. Between the eyes lies the origin, the chin at 92, the crown at -112,
 * the shoulders run out at 290, the soles stand at 1110.
 */
export function portrait(pen: Pen, look: Look, whole = false): void {
  // A short neck holds the head in small pictures; a whole body needs its full length.
  const raised = whole ? -20 : -38
  pen.save()
  pen.lineJoin = 'round'
  litHair(pen, look, (pen) => backHair(pen, look))
  pen.translate(0, raised)
  if (!whole) collarBehind(pen, look)
  pen.translate(0, -raised)
  neck(pen, look)
  litCloth(pen, (pen) => {
    pen.translate(0, raised)
    if (whole) standing(pen, look)
    else bust(pen, look)
  })
  face(pen, look)
  litHair(pen, look, (pen) => {
    roots(pen, look)
    beard(pen, look)
    frontHair(pen, look)
  })
  hat(pen, look)
  pen.restore()
}

/** What a picture shows: where its middle and top lie on the person, and how much it is high. */
const CUTS = {
  full: { middle: 0, top: -172, height: 1300 },
  half: { middle: 24, top: -176, height: 470 },
  head: HEAD,
}
type Cut = keyof typeof CUTS

/** `shape` says how much shows: full, half or head. */
export function person(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const cut = (recipe.shape ?? 'full') as Cut
  const { middle, top, height: shown } = CUTS[cut]
  const scale = height / shown
  pen.save()
  pen.translate(width / 2 - middle * scale, -top * scale)
  pen.scale(scale, scale)
  if (cut === 'head') clipToRing(pen)
  portrait(pen, readLook(recipe.look ?? '', seed), cut === 'full')
  pen.restore()
}
