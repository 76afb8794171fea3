import type { Pen } from '../canvas'
import { faint } from '../palette'
import { noise } from '../random'
import { type Point, type Points, shape, through, trace } from './points'

export const INK = '#221a16'

export interface Pull {
  /** How much of its width the brush has where it sets down and where it leaves; 0 is a point. */
  from?: number
  to?: number
  /** Where along the way it is widest. */
  belly?: number
}

/** A line as wide at its ends as in its middle. */
export const EVEN: Pull = { from: 1, to: 1 }

/** One pull of a pointed brush along a curve. */
export function ink(pen: Pen, places: Points, width: number, colour: string, pull: Pull = {}): void {
  const { from = 0, to = 0, belly = 0.45 } = pull
  const curve = through(places, false, 4)
  const last = curve.length - 1
  fillAlong(pen, curve, colour, (i) => {
    const t = i / last
    const swell =
      t < belly
        ? from + (1 - from) * Math.sin(((t / belly) * Math.PI) / 2)
        : to + (1 - to) * Math.cos((((t - belly) / (1 - belly)) * Math.PI) / 2)
    return (width / 2) * Math.max(0.06, swell)
  })
}

const wander = noise(77)

type Ink = string | CanvasGradient

/** A hand-drawn outline: its weight wanders as a hand's does. */
export function contour(
  pen: Pen,
  places: Points,
  width: number,
  colour: Ink,
  closed = false,
  seed = 0,
): void {
  const curve = through(places, closed, 4)
  if (closed) curve.push(curve[0])
  const count = curve.length
  fillAlong(pen, curve, colour, (i) => {
    const end = closed ? 1 : Math.min(1, i / 5 + 0.15, (count - i) / 7 + 0.1)
    return (width / 2) * (0.72 + 0.5 * wander(i / 9 + seed * 7, seed)) * end
  })
}

/** Fills a band around a curve; `half` says how far it reaches to each side. */
function fillAlong(pen: Pen, curve: Point[], colour: Ink, half: (i: number) => number): void {
  const left: Point[] = []
  const right: Point[] = []
  curve.forEach(([x, y], i) => {
    const before = curve[Math.max(0, i - 1)]
    const after = curve[Math.min(curve.length - 1, i + 1)]
    const dx = after[0] - before[0]
    const dy = after[1] - before[1]
    const reach = half(i) / (Math.hypot(dx, dy) || 1)
    left.push([x - dy * reach, y + dx * reach])
    right.push([x + dy * reach, y - dx * reach])
  })
  trace(pen, [...left, ...right.reverse()])
  pen.fillStyle = colour
  pen.fill()
}

/** A breath of colour without an edge, `wide` and `high` times its radius. */
export function soft(
  pen: Pen,
  x: number,
  y: number,
  radius: number,
  colour: string,
  strength: number,
  wide = 1,
  high = 1,
  turn = 0,
): void {
  pen.save()
  pen.translate(x, y)
  pen.rotate(turn)
  pen.scale(wide, high)
  const breath = pen.createRadialGradient(0, 0, 0, 0, 0, radius)
  for (let i = 0; i <= 8; i++) breath.addColorStop(i / 8, faint(colour, strength * (1 - i / 8) ** 1.7))
  pen.fillStyle = breath
  pen.fillRect(-radius, -radius, radius * 2, radius * 2)
  pen.restore()
}

/** A gradient along a line. Colours stand evenly, or where they say: [0.2, '#fff']. */
export function ramp(
  pen: Pen,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  ...colours: (string | [at: number, colour: string])[]
): CanvasGradient {
  const gradient = pen.createLinearGradient(x0, y0, x1, y1)
  colours.forEach((stop, i) => {
    if (typeof stop === 'string') gradient.addColorStop(i / (colours.length - 1), stop)
    else gradient.addColorStop(...stop)
  })
  return gradient
}

/** Draws in measures of its own: `x`, `y` is the origin, `scale` the size of one pixel. */
export function local(pen: Pen, x: number, y: number, scale: number, draw: () => void, flip = 1): void {
  pen.save()
  pen.translate(x, y)
  pen.scale(scale * flip, scale)
  draw()
  pen.restore()
}

type Fill = string | CanvasGradient

/** A closed soft shape through points, with an even line round it when it has a `line`. */
export function patch(pen: Pen, places: Points, fill: Fill, line = 0, colour = INK): void {
  shape(pen, places)
  finish(pen, fill, line, colour)
}

/** The same with straight edges. */
export function polygon(pen: Pen, places: Points, fill: Fill, line = 0, colour = INK): void {
  trace(pen, places)
  finish(pen, fill, line, colour)
}

export function dot(
  pen: Pen,
  x: number,
  y: number,
  radius: number,
  fill: Fill,
  line = 0,
  colour = INK,
): void {
  pen.beginPath()
  pen.arc(x, y, radius, 0, 7)
  finish(pen, fill, line, colour)
}

function finish(pen: Pen, fill: Fill, line: number, colour: string): void {
  pen.fillStyle = fill
  pen.fill()
  if (!line) return
  pen.strokeStyle = colour
  pen.lineWidth = line
  pen.lineJoin = 'round'
  pen.stroke()
}

/** Several pulls, a line of text each: "width: x y, x y …". */
export function pulls(pen: Pen, lines: string, colour: string, pull?: Pull): void {
  for (const [width, places] of read(lines)) ink(pen, places, width, colour, pull)
}

function read(lines: string): [width: number, places: string][] {
  return lines
    .split('\n')
    .filter((line) => line.includes(':'))
    .map((line) => {
      const [width, places] = line.split(':')
      return [Number(width), places]
    })
}
