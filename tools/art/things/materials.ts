import { contour, dot, INK, ink, polygon, ramp } from '../brush/ink'
import { type Points, shape } from '../brush/points'
import type { Pen } from '../canvas'
import { faint } from '../palette'

/** A material's lit side, its own colour, its shaded side. */
export type Material = readonly [light: string, colour: string, dark: string]

export const GOLD: Material = ['#fff0b8', '#dca945', '#7f4f1c']
export const STEEL: Material = ['#ffffff', '#b9c7cc', '#56656e']
export const JADE: Material = ['#e3f7e6', '#6bb394', '#245846']
export const RED: Material = ['#ec8460', '#b23a24', '#551508']
export const AZURE: Material = ['#b5d3e6', '#47739c', '#18294a']
export const TIMBER: Material = ['#d9a873', '#8f5a35', '#41210f']
export const LEATHER: Material = ['#b08a66', '#6f4a30', '#2c180e']
export const PAPER: Material = ['#fff7e2', '#dcc79a', '#8a744c']
export const INDIGO: Material = ['#8f9ab0', '#4b5873', '#1c2436']
export const BLACK: Material = ['#6a5a50', '#362a25', '#120c0a']
export const BAMBOO: Material = ['#e2f2c8', '#7fa35f', '#33532c']
export const CLAY: Material = ['#ffffff', '#c9d8dc', '#5f7a8a']
export const VIOLET: Material = ['#e6cff5', '#8f5fb5', '#3a1c58']

const wash = (pen: Pen, [light, colour, dark]: Material) => ramp(pen, 26, -34, -24, 40, light, colour, dark)

/**
 * A part of a painted thing, lit from the upper right. Things are drawn around 0, 0 and fill a square of 100.
 */
export function part(pen: Pen, places: Points, material: Material, line = 2.6): void {
  shape(pen, places)
  pen.fillStyle = wash(pen, material)
  pen.fill()
  contour(pen, places, line * 1.15, INK, true, places.length % 7)
}

/** The same with straight edges: boards, blades, cut stones. */
export const board = (pen: Pen, places: Points, material: Material, line = 2.6): void =>
  polygon(pen, places, wash(pen, material), line)

export function bead(pen: Pen, x: number, y: number, radius: number, [light, colour, dark]: Material): void {
  const ball = pen.createRadialGradient(x + radius * 0.3, y - radius * 0.4, radius * 0.1, x, y, radius)
  ball.addColorStop(0, light)
  ball.addColorStop(0.45, colour)
  ball.addColorStop(1, dark)
  dot(pen, x, y, radius, ball, Math.max(1.2, radius * 0.16))
}

export const gleam = (pen: Pen, places: Points, width = 2.6, strength = 0.75): void =>
  ink(pen, places, width, faint('#fffbe8', strength))

export const shade = (pen: Pen, places: Points, width = 3): void =>
  ink(pen, places, width, faint('#160c08', 0.4))
