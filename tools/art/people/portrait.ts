import { dot, INK, ink, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { blend, QUALITIES } from '../palette'
import type { PictureRecipe } from '../recipes'
import { bust } from './clothes'
import { face, neck } from './face'
import { backHair, beard, frontHair } from './hair'
import { hat } from './hats'
import { type Look, readLook } from './look'
import { standing } from './standing'

/**
 * Someone of the martial world, turned to the left. Between the eyes lies the origin, the chin at 92, the crown at -112,
 * the shoulders run out at 290, the soles stand at 1110.
 */
export function portrait(pen: Pen, look: Look, whole = false): void {
  pen.save()
  pen.lineJoin = 'round'
  backHair(pen, look)
  neck(pen, look)
  pen.save()
  // A short neck holds the head in small pictures; a whole body needs its full length.
  pen.translate(0, whole ? -20 : -40)
  if (whole) standing(pen, look)
  else bust(pen, look)
  pen.restore()
  face(pen, look)
  beard(pen, look)
  frontHair(pen, look)
  hat(pen, look)
  pen.restore()
}

/** What a picture shows: where its middle and top lie on the person, and how much it is high. */
const CUTS = {
  full: { middle: 0, top: -172, height: 1300 },
  half: { middle: 24, top: -176, height: 470 },
  head: { middle: 12, top: -166, height: 344 },
}
type Cut = keyof typeof CUTS

/** A head leans out of a ring: its middle and radius as parts of the picture. */
const RING = { x: 0.5, y: 0.6, radius: 0.385 }

/** `shape` says how much shows: full, half or head. */
export function person(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const cut = (recipe.shape ?? 'full') as Cut
  const { middle, top, height: shown } = CUTS[cut]
  const scale = height / shown
  pen.save()
  if (cut === 'head') {
    pen.beginPath()
    pen.rect(0, 0, width, height * RING.y)
    pen.arc(width * RING.x, height * RING.y, height * RING.radius, 0, Math.PI)
    pen.clip()
  }
  pen.translate(width / 2 - middle * scale, -top * scale)
  pen.scale(scale, scale)
  portrait(pen, readLook(recipe.look ?? '', seed), cut === 'full')
  pen.restore()
}

/** How much larger a frame is than the head in its middle. */
const FRAME = 172 / 148

/** The ring that a head leans out of, in the colour of a quality. */
export function ringFrame(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const head = height / FRAME
  const x = width / 2
  const y = (height - head) / 2 + head * RING.y
  const radius = head * RING.radius
  const colour = recipe.quality === undefined ? '#8d8b86' : QUALITIES[recipe.quality]
  const ground = blend(colour, '#efe3c8', 0.62)
  soft(pen, x, y + radius, radius * 1.3, '#0c1820', 0.6, 1, 0.3)
  const light = pen.createRadialGradient(x + radius * 0.3, y - radius * 0.4, radius * 0.1, x, y, radius)
  light.addColorStop(0, blend(ground, '#ffffff', 0.5))
  light.addColorStop(0.7, ground)
  light.addColorStop(1, blend(ground, '#3a2a1e', 0.5))
  dot(pen, x, y, radius, light)
  // Its upper half would cross hair and hats.
  const lower = Array.from({ length: 13 }, (_, i) => {
    const angle = -0.1 + (i / 12) * (Math.PI + 0.2)
    return [x + Math.cos(angle) * (radius + 2), y + Math.sin(angle) * (radius + 2)]
  }).flat()
  ink(pen, lower, height * 0.064, INK, { from: 0.2, to: 0.2 })
  ink(pen, lower, height * 0.036, colour, { from: 0.2, to: 0.2 })
}

/** What lies before a head in its frame: wings at the ring's foot. */
export function ringFront(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const head = height / FRAME
  const x = width / 2
  const y = (height - head) / 2 + head * (RING.y + RING.radius * 0.86)
  const colour = QUALITIES[recipe.quality ?? 6]
  for (const side of [-1, 1])
    for (const [i, reach] of [0.46, 0.4, 0.32].entries()) {
      const out = side * width * reach
      const feather = [x + side * 4, y + i * 5, x + out * 0.55, y + 10 + i * 7, x + out, y - 26 + i * 14]
      ink(pen, feather, 15, INK, { from: 0.5 })
      ink(pen, feather, 10, i % 2 ? blend(colour, '#ffffff', 0.5) : colour, { from: 0.5 })
    }
  dot(pen, x, y + 4, 9, blend(colour, '#ffffff', 0.4), 2.4)
  dot(pen, x, y + 4, 4, '#c2351f', 1.4)
}
