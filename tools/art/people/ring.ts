import { dot, INK, ink, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { blend, faint, QUALITIES } from '../palette'
import type { PictureRecipe } from '../recipes'

/** What a head's picture shows of a person: where its middle and top lie, and how much it is high. */
export const HEAD = { middle: 12, top: -166, height: 344 }

/** A head leans out of a ring: how low its middle lies and how large it is, as parts of the picture's height. */
const RING = { y: 0.6, radius: 0.385 }

/** In the measures of a head: above the ring's middle all may show, below it only what is in the ring. */
export function clipToRing(pen: Pen): void {
  const middle = HEAD.top + HEAD.height * RING.y
  pen.beginPath()
  pen.rect(-1000, middle - 2000, 2000, 2000)
  pen.arc(HEAD.middle, middle, HEAD.height * RING.radius, 0, Math.PI)
  pen.clip()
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
  const ground = blend(colour, '#f0dcb8', 0.62)
  soft(pen, x, y + radius, radius * 1.3, '#0c1820', 0.6, 1, 0.3)
  const light = pen.createRadialGradient(x + radius * 0.3, y - radius * 0.4, radius * 0.1, x, y, radius)
  light.addColorStop(0, blend(ground, '#ffffff', 0.5))
  light.addColorStop(0.7, ground)
  light.addColorStop(1, blend(ground, '#3a2a1e', 0.5))
  dot(pen, x, y, radius, light)
  const lower = lowerArc(x, y, radius + 2)
  ink(pen, lower, height * 0.064, INK, { from: 0.2, to: 0.2 })
  ink(pen, lower, height * 0.036, colour, { from: 0.2, to: 0.2 })
}

/** Whose side a fighter is on: the lower half of his ring, which lies before him, and the circles around it on the ground. */
export function ringSide(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const head = height / FRAME
  const x = width / 2
  const y = (height - head) / 2 + head * RING.y
  const radius = head * RING.radius
  const colour = recipe.colour!
  for (const [reach, light] of [
    [1.5, 0.22],
    [1.24, 0.34],
  ] as const) {
    pen.beginPath()
    pen.ellipse(x, y + radius * 0.98, radius * reach, radius * reach * 0.3, 0, 0, 2 * Math.PI)
    pen.strokeStyle = faint('#f4ead2', light)
    pen.lineWidth = height * 0.011
    pen.stroke()
  }
  const arc = lowerArc(x, y, radius + 1, -0.08)
  ink(pen, arc, height * 0.078, INK, { from: 0.55, to: 0.25 })
  ink(pen, arc, height * 0.042, colour, { from: 0.5, to: 0.2 })
  ink(pen, lowerArc(x, y, radius - 0.4, -0.5), height * 0.01, blend(colour, '#ffffff', 0.45), {
    from: 0.1,
    to: 0.1,
  })
}

/** A ring's upper half would cross hair and hats. It reaches so far beyond the middle. */
function lowerArc(x: number, y: number, radius: number, beyond = 0.1): number[] {
  return Array.from({ length: 13 }, (_, i) => {
    const angle = -beyond + (i / 12) * (Math.PI + 2 * beyond)
    return [x + Math.cos(angle) * radius, y + Math.sin(angle) * radius]
  }).flat()
}

/** Lights up around the ring of a head that was chosen; as large as its frame, which it lies over. */
export function ringMark(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const head = height / FRAME
  const y = (height - head) / 2 + head * RING.y
  const colour = recipe.colour ?? '#ff5a34'
  const arc = lowerArc(width / 2, y, head * RING.radius + 4)
  pen.shadowColor = colour
  pen.shadowBlur = height * 0.05
  ink(pen, arc, height * 0.075, colour, { from: 0.3, to: 0.3 })
  pen.shadowColor = 'transparent'
  ink(pen, arc, height * 0.026, blend(colour, '#ffffff', 0.75), { from: 0.3, to: 0.3 })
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
