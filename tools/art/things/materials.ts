/*
 * Turns three-tone materials into painted surfaces. Outlined shapes get the tones as one slanting
 * wash, beads get them as an off-centre glow, and translucent strokes then add light or shadow on
 * top. Paint order matters, because later strokes cover earlier ones. Coordinates are relative to
 * the pen's current origin, so a caller places, scales or turns a thing by changing the pen first.
 */
import { contour, dot, INK, ink, polygon, ramp } from '../brush/ink'
import { type Points, shape } from '../brush/points'
import type { Pen } from '../canvas'
import { faint } from '../palette'

/** A material's lit side, its own colour, its shaded side. */
export type Material = readonly [light: string, colour: string, dark: string]

export const MATERIALS = {
  gold: ['#fff0b8', '#dca945', '#7f4f1c'],
  steel: ['#ffffff', '#b9c7cc', '#56656e'],
  iron: ['#cfd6d9', '#7d888e', '#33393d'],
  bronze: ['#e9d3a0', '#9a8a4c', '#3f4a30'],
  copper: ['#ffd0a4', '#c2703a', '#5c2812'],
  black: ['#7d747a', '#3a3438', '#141013'],
  jade: ['#e3f7e6', '#6bb394', '#245846'],
  red: ['#ec8460', '#b23a24', '#551508'],
  azure: ['#b5d3e6', '#47739c', '#18294a'],
  ice: ['#ffffff', '#a4d6ec', '#3f7a9c'],
  indigo: ['#8f9ab0', '#4b5873', '#1c2436'],
  violet: ['#e3cdf5', '#8f62b8', '#3c1f5c'],
  rose: ['#ffe0d8', '#e0849a', '#7a2c46'],
  white: ['#ffffff', '#e9e4d6', '#a39a84'],
  timber: ['#d9a873', '#8f5a35', '#41210f'],
  leather: ['#b08a66', '#6f4a30', '#2c180e'],
  bamboo: ['#e2f2c8', '#7fa35f', '#33532c'],
  paper: ['#fff7e2', '#dcc79a', '#8a744c'],
  clay: ['#ffffff', '#c9d8dc', '#5f7a8a'],
  amber: ['#ffdf9c', '#cf8a3a', '#6a3410'],
  leaf: ['#d5ec9c', '#7fae4f', '#2f5a2a'],
  stone: ['#e0dccc', '#9c978a', '#4c4a44'],
  pearl: ['#ffffff', '#e6e0ee', '#9a90b0'],
} as const satisfies Record<string, Material>

export type MaterialName = keyof typeof MATERIALS

/**
 * The ramp ends are fixed in the thing's square, not fitted to the part, so neighbouring parts
 * share one light: a piece near 26, -34 comes out pale and one near -24, 40 dark.
 */
const wash = (pen: Pen, [light, colour, dark]: Material) => ramp(pen, 26, -34, -24, 40, light, colour, dark)

/** A part of a painted thing, lit from the upper right. Things lie around 0, 0 and fill a square of 100. */
export function part(pen: Pen, places: Points, material: Material, line = 2.6): void {
  shape(pen, places)
  pen.fillStyle = wash(pen, material)
  pen.fill()
  // The last argument depends only on the outline's length, characters for a string or numbers for
  // an array, so an unchanged outline gives the same value at each painting. Twelve numbers give
  // 5.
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
  // The outline grows with the bead but stops thinning at 1.2: radius 27 gives 4.32, radius 5
  // gives 1.2.
  dot(pen, x, y, radius, ball, Math.max(1.2, radius * 0.16))
}

export const gleam = (pen: Pen, places: Points, width = 2.6, strength = 0.75): void =>
  ink(pen, places, width, faint('#fffbe8', strength))

export const shade = (pen: Pen, places: Points, width = 3): void =>
  ink(pen, places, width, faint('#160c08', 0.4))

export function turned(pen: Pen, angle: number, draw: () => void): void {
  pen.save()
  pen.rotate(angle)
  draw()
  pen.restore()
}

/** What a thing is made of, and what its recipe says of it. */
export interface Made {
  main: Material
  trim: Material
  words: string
  /** 0 to 10. */
  quality: number
}

export interface Thing {
  /** Its usual materials. */
  of: readonly [main: MaterialName, trim: MaterialName]
  /**
   * paintThing saves and restores the pen around this call, so a paint may leave a clip, transform
   * or style behind. A paint that calls another must do its own saving.
   */
  paint(pen: Pen, made: Made): void
}
