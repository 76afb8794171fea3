import { ramp } from '../brush/ink'
import { ALL, NONE } from '../brush/mist'
import type { Pen } from '../canvas'
import type { PictureRecipe } from '../recipes'
import { type Part, posed, reachOf, solesOf } from './cast/cast'
import { bust, collarBehind } from './clothes'
import { face, neck } from './face'
import { grown } from './grown'
import { backHair } from './hair'
import { hat } from './hats'
import { litCloth, litHair } from './light'
import { type Look, readLook } from './look'
import { clipToRing, HEAD } from './ring'

/**
 * Someone of the martial world, turned to the left. Between the eyes lies the origin, the chin at 92, the crown at -112,
 * the shoulders run out at 290, the soles stand at 1096.
 */
export function portrait(pen: Pen, look: Look, part: Part = 'head'): void {
  pen.save()
  pen.lineJoin = 'round'
  if (part === 'whole') {
    // Whoever sits is as far from the ground as he sits.
    pen.translate(0, FLOOR - solesOf(look) * WHOLE)
    pen.scale(WHOLE, WHOLE)
  }
  if (part !== 'head' || look.as !== 'anybody') posed(pen, look, part)
  else headAlone(pen, look)
  pen.restore()
}

/** A short neck holds the head in small pictures. */
function headAlone(pen: Pen, look: Look): void {
  const raised = -38
  litHair(pen, look, (pen) => backHair(pen, look))
  pen.translate(0, raised)
  collarBehind(pen, look)
  pen.translate(0, -raised)
  neck(pen, look)
  litCloth(pen, (pen) => {
    pen.translate(0, raised)
    bust(pen, look)
  })
  face(pen, look)
  grown(pen, look)
  hat(pen, look)
}

/** Where the soles of whole people stand, and how large they are beside a head alone. */
const FLOOR = 1096
const WHOLE = 1.04

/** Whoever is wider than the picture stands beside its middle, or further back. */
function intoFrame(pen: Pen, look: Look, room: number): void {
  const [left, right] = reachOf(look).map((x) => x * WHOLE)
  const size = Math.min(1, room / (right - left))
  const aside = Math.max(0, -room / 2 - left * size) + Math.min(0, room / 2 - right * size)
  pen.translate(aside, FLOOR * (1 - size))
  pen.scale(size, size)
}

/** What a picture shows: where its middle and top lie on the person, and how much it is high. */
const CUTS = {
  full: { middle: 0, top: -188, height: 1300 },
  half: { middle: 24, top: -176, height: 470 },
  head: HEAD,
}
type Cut = keyof typeof CUTS
const PARTS: Record<Cut, Part> = { full: 'whole', half: 'bust', head: 'head' }

/** `shape` says how much shows: full, half or head. */
export function person(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const cut = (recipe.shape ?? 'full') as Cut
  const { middle, top, height: shown } = CUTS[cut]
  const scale = height / shown
  pen.save()
  pen.translate(width / 2 - middle * scale, -top * scale)
  pen.scale(scale, scale)
  const look = readLook(recipe.look ?? '', seed)
  if (cut === 'head') clipToRing(pen)
  if (cut === 'full') intoFrame(pen, look, width / scale - 6)
  portrait(pen, look, PARTS[cut])
  pen.restore()
  if (cut === 'head') thin(pen, width, height)
  if (cut === 'half') fade(pen, width, height)
}

/** Shoulders and what is carried on them may be wider than a bust: they end in mist as well. */
function fade(pen: Pen, width: number, height: number): void {
  keepWithin(pen, width, height, ramp(pen, 0, 0, width, 0, NONE, [0.07, ALL], [0.93, ALL], [1, NONE]))
}

/** Hair and hats that reach beyond a small picture end in the air, not at its edge. */
function thin(pen: Pen, width: number, height: number): void {
  const reach = height * 0.53
  const veil = pen.createRadialGradient(
    width / 2,
    height * 0.52,
    reach * 0.84,
    width / 2,
    height * 0.52,
    reach,
  )
  veil.addColorStop(0, ALL)
  veil.addColorStop(1, NONE)
  keepWithin(pen, width, height, veil)
}

function keepWithin(pen: Pen, width: number, height: number, veil: CanvasGradient): void {
  pen.save()
  pen.globalCompositeOperation = 'destination-in'
  pen.fillStyle = veil
  pen.fillRect(0, 0, width, height)
  pen.restore()
}
