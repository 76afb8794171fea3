import { blotches } from '../brush/mist'
import { onLayer, type Pen, sheet } from '../canvas'
import { blend, faint } from '../palette'
import { layered, noise, random } from '../random'
import type { Hour } from './hours'

export const WIDTH = 750
export const HEIGHT = 1668

function sky(pen: Pen, hour: Hour, seed: number): void {
  const fill = pen.createLinearGradient(0, 0, 0, HEIGHT)
  fill.addColorStop(0.06, hour.sky[0])
  fill.addColorStop(0.46, hour.sky[1])
  fill.addColorStop(1, hour.sky[2])
  pen.fillStyle = fill
  pen.fillRect(0, 0, WIDTH, HEIGHT)
  blotches(pen, 0, 0, WIDTH, HEIGHT * 0.6, hour.mist, { opacity: 0.35, seed: seed + 3, wide: 4, high: 1.5 })
}

/** Sun or moon with the glow around it. */
function disc(pen: Pen, hour: Hour): void {
  const { colour, glow, reach, x, y, size } = hour.disc
  const halo = pen.createRadialGradient(x, y, size * 0.5, x, y, reach)
  // Fades ever more slowly: a straight fade would end in a visible ring.
  for (let out = 0; out <= 1; out += 0.125) halo.addColorStop(out, faint(glow, 0.62 * (1 - out) ** 2))
  pen.fillStyle = halo
  pen.fillRect(0, 0, WIDTH, HEIGHT)
  pen.beginPath()
  pen.arc(x, y, size, 0, 7)
  pen.fillStyle = faint(colour, 0.88)
  pen.fill()
}

/**
 * The sky and what `paint` puts before it. Far mountains are thin washes that sun and moon would shine through, so
 * what stands before these is first taken out of them.
 */
export function landscape(pen: Pen, hour: Hour, seed: number, paint: (pen: Pen) => void): void {
  const land = sheet(WIDTH, HEIGHT)
  paint(land.pen)
  sky(pen, hour, seed)
  onLayer(pen, WIDTH, HEIGHT, (layer) => {
    disc(layer, hour)
    layer.globalCompositeOperation = 'destination-out'
    for (let i = 0; i < 5; i++) layer.drawImage(land.canvas, 0, 0)
  })
  pen.drawImage(land.canvas, 0, 0)
}

export type Ridge = (x: number) => number

export interface RangeShape {
  /** Where the foot lies, how high the peaks may stand above it. */
  foot: number
  height: number
  seed: number
  /** 0 far, 1 near. */
  depth: number
  /** Pixels from peak to peak, roughly. */
  pitch?: number
}

export function ridgeOf({ foot, height, seed, pitch = 330 }: RangeShape): Ridge {
  const field = noise(seed)
  return (x) =>
    foot -
    Math.max(0, layered(field, x / pitch, seed, 5) * 1.05 + 0.45) * height -
    Math.abs(layered(field, x / 80, seed + 9, 3)) * height * 0.16
}

/** Where between two points a tower stands highest, `half` its foot's width, with no gap between foot and rock. */
export function summit(ridge: Ridge, from: number, to: number, half: number): { x: number; y: number } {
  let best = { x: from, y: Number.POSITIVE_INFINITY }
  for (let x = from; x <= to; x += 4) {
    let y = 0
    for (let at = x - half; at <= x + half; at += 4) y = Math.max(y, ridge(at))
    if (y < best.y) best = { x, y }
  }
  return best
}

/** The outline of all that lies below a ridge, down to `bottom`. */
export function below(pen: Pen, ridge: Ridge, bottom: number): void {
  pen.beginPath()
  pen.moveTo(-5, bottom)
  for (let x = -5; x <= WIDTH + 5; x += 2) pen.lineTo(x, ridge(x))
  pen.lineTo(WIDTH + 5, bottom)
  pen.closePath()
}

/**
 * A range of ink mountains: a wash that thins towards the foot, the side away from the light darker, brush lines that
 * run down the slopes.
 */
export function range(pen: Pen, hour: Hour, shape: RangeShape): void {
  const { foot, height, depth } = shape
  const ridge = ridgeOf(shape)
  const ink = blend(hour.far, hour.near, depth)
  const strength = 0.42 + depth * 0.5
  pen.save()
  below(pen, ridge, foot + height)
  const wash = pen.createLinearGradient(0, foot - height * 1.1, 0, foot + height * 0.3)
  wash.addColorStop(0, faint(ink, strength))
  wash.addColorStop(0.5, faint(ink, strength * 0.66))
  wash.addColorStop(1, faint(ink, 0))
  pen.fillStyle = wash
  pen.fill()
  pen.clip()
  shade(pen, ridge, shape, ink, strength, hour.disc.x)
  hatch(pen, ridge, shape, ink, strength)
  pen.restore()
}

/** How much of a mountain shows at `y`: all of it above, nothing where the mist begins. */
const dryness = ({ foot, height }: RangeShape, y: number): number =>
  Math.max(0, Math.min(1, (foot + height * 0.1 - y) / (height * 0.4)))

/** Darkens the slopes that turn away from the sun, strongest right below the ridge; right under it, none do. */
function shade(pen: Pen, ridge: Ridge, shape: RangeShape, ink: string, strength: number, sun: number): void {
  const { foot, height } = shape
  for (let x = 0; x < WIDTH; x += 3) {
    const slope = (ridge(x + 16) - ridge(x - 16)) / 32
    const away = slope * Math.max(-1, Math.min(1, (x - sun) / 160))
    const top = ridge(x)
    const dark = Math.min(0.5, away * 0.34) * strength * dryness(shape, top)
    if (dark < 0.005) continue
    const reach = Math.min(height * 0.6, foot + height * 0.1 - top)
    const fall = pen.createLinearGradient(0, top, 0, top + reach)
    fall.addColorStop(0, faint(ink, dark))
    fall.addColorStop(1, faint(ink, 0))
    pen.fillStyle = fall
    pen.fillRect(x, top - 2, 3, reach)
  }
}

function hatch(pen: Pen, ridge: Ridge, shape: RangeShape, ink: string, strength: number): void {
  const { height, seed } = shape
  const chance = random(seed * 7 + 1)
  pen.lineCap = 'round'
  for (let i = 0; i < WIDTH * 1.9; i++) {
    const x = chance() * WIDTH
    const deep = chance() * chance() * 0.85
    const y = ridge(x) + deep * height
    const dry = dryness(shape, y)
    if (!dry) continue
    const lean = Math.max(-1.3, Math.min(1.3, (ridge(x + 12) - ridge(x - 12)) / 24))
    const length = (8 + chance() * height * 0.13) * (1 - deep * 0.4)
    const side = length * (lean > 0 ? 0.62 : -0.62) * Math.min(1, Math.abs(lean) + 0.15)
    pen.strokeStyle = faint(ink, strength * (0.07 + chance() * 0.3) * (1 - deep) * dry)
    pen.lineWidth = 0.6 + chance() * 2
    pen.beginPath()
    pen.moveTo(x, y)
    pen.quadraticCurveTo(x + side * 0.3, y + length * 0.55, x + side, y + length)
    pen.stroke()
  }
}

/** A bank of mist: solid in its middle, torn above and below. */
export function mist(pen: Pen, hour: Hour, y: number, height: number, strength: number, seed = 1): void {
  const bank = sheet(WIDTH, height)
  bank.pen.fillStyle = faint(hour.mist, strength * 0.72)
  bank.pen.fillRect(0, 0, WIDTH, height)
  blotches(bank.pen, 0, 0, WIDTH, height, hour.mist, { opacity: strength * 1.1, seed, wide: 3.6, high: 1.5 })
  const mask = bank.pen.createLinearGradient(0, 0, 0, height)
  mask.addColorStop(0, 'rgba(0,0,0,0)')
  mask.addColorStop(0.5, 'rgba(0,0,0,1)')
  mask.addColorStop(1, 'rgba(0,0,0,0)')
  bank.pen.globalCompositeOperation = 'destination-in'
  bank.pen.fillStyle = mask
  bank.pen.fillRect(0, 0, WIDTH, height)
  pen.drawImage(bank.canvas, 0, y)
}

/** The ground that fighters stand on, from its far edge to the bottom of the sheet; `paved` lays stones. */
export function ground(pen: Pen, hour: Hour, y: number, seed: number, paved = false): void {
  const chance = random(seed)
  const near = blend(hour.sky[2], hour.near, paved ? 0.3 : 0.42)
  const depth = HEIGHT - y
  const fill = pen.createLinearGradient(0, y, 0, HEIGHT)
  fill.addColorStop(0, faint(blend(near, hour.mist, 0.55), 0))
  fill.addColorStop(0.1, blend(near, hour.mist, 0.42))
  fill.addColorStop(1, blend(near, hour.near, 0.35))
  pen.fillStyle = fill
  pen.fillRect(0, y, WIDTH, depth)
  patches(pen, hour, y, depth, seed)
  if (paved) pave(pen, hour, y, chance)
  for (let i = 0; i < 380; i++) {
    const close = chance() ** 1.4
    const py = y + 26 + close * depth
    const length = 18 + close * 120 * chance()
    const x = chance() * (WIDTH + 100) - 100
    pen.strokeStyle = faint(chance() < 0.62 ? hour.near : hour.mist, 0.05 + chance() * 0.12)
    pen.lineWidth = 0.6 + close * 2.6 * chance()
    pen.beginPath()
    pen.moveTo(x, py)
    pen.quadraticCurveTo(x + length / 2, py - 3 + chance() * 6, x + length, py + chance() * 3)
    pen.stroke()
  }
  if (paved) return
  for (let patch = 0; patch < 15; patch++) {
    const close = chance()
    const x = chance() < 0.5 ? chance() * 250 : WIDTH - chance() * 250
    const py = y + 30 + close * depth
    for (let i = 0; i < 5; i++)
      grass(pen, x + (chance() - 0.5) * (30 + close * 110), py + chance() * 8, 6 + close * 26, hour, chance)
  }
}

/** Damp and worn places, none of them at the far edge, where the mist lies. */
function patches(pen: Pen, hour: Hour, y: number, depth: number, seed: number): void {
  onLayer(pen, WIDTH, HEIGHT, (layer) => {
    blotches(layer, 0, y, WIDTH, depth, hour.near, { opacity: 0.24, seed: seed + 4, wide: 4, high: 1.5 })
    const near = layer.createLinearGradient(0, y, 0, HEIGHT)
    near.addColorStop(0.05, 'rgba(0,0,0,0)')
    near.addColorStop(0.5, 'rgba(0,0,0,1)')
    layer.globalCompositeOperation = 'destination-in'
    layer.fillStyle = near
    layer.fillRect(0, 0, WIDTH, HEIGHT)
  })
}

function grass(pen: Pen, x: number, y: number, size: number, hour: Hour, chance: () => number): void {
  for (let i = 0; i < 9; i++) {
    const lean = (i / 4 - 1 + (chance() - 0.5) * 0.5) * size * 0.75
    const height = size * (1.25 - Math.abs(i / 4 - 1) * 0.6) * (0.7 + chance() * 0.5)
    pen.strokeStyle = faint(hour.near, 0.2 + chance() * 0.3)
    pen.lineWidth = 0.6 + size * 0.05
    pen.beginPath()
    pen.moveTo(x + lean * 0.15, y)
    pen.quadraticCurveTo(x + lean * 0.2, y - height * 0.7, x + lean, y - height)
    pen.stroke()
  }
}

/** Slabs that run towards the far edge; here and there one is darker. */
function pave(pen: Pen, hour: Hour, y: number, chance: () => number): void {
  const level = (row: number) => y + 34 + 7 * row + 2.6 * row * row
  const column = (index: number, at: number) =>
    WIDTH / 2 + index * 60 * (0.42 + ((at - y) / (HEIGHT - y)) * 2.1)
  pen.save()
  for (let row = 0; level(row) < HEIGHT; row++) {
    const top = level(row)
    const bottom = level(row + 1)
    const shift = row % 2 ? 0.5 : 0
    pen.lineWidth = 0.8 + row * 0.07
    for (let index = -15; index < 15; index++) {
      const left = index + shift
      pen.beginPath()
      pen.moveTo(column(left, top), top)
      pen.lineTo(column(left + 1, top), top)
      pen.lineTo(column(left + 1, bottom), bottom)
      pen.lineTo(column(left, bottom), bottom)
      pen.closePath()
      pen.fillStyle = faint(chance() < 0.5 ? hour.near : hour.mist, chance() * 0.1)
      pen.fill()
      pen.strokeStyle = faint(hour.near, Math.min(0.2, 0.03 + row * 0.02))
      pen.stroke()
    }
  }
  pen.restore()
}

/** Still water: long strokes of light that gather below the sun. */
export function water(pen: Pen, hour: Hour, y: number, seed: number): void {
  const chance = random(seed)
  const fill = pen.createLinearGradient(0, y, 0, HEIGHT)
  fill.addColorStop(0, faint(hour.mist, 0))
  fill.addColorStop(0.12, blend(hour.mist, hour.far, 0.32))
  fill.addColorStop(1, blend(hour.sky[2], hour.near, 0.4))
  pen.fillStyle = fill
  pen.fillRect(0, y, WIDTH, HEIGHT - y)
  for (let i = 0; i < 520; i++) {
    const depth = chance()
    const py = y + 24 + depth * depth * (HEIGHT - y)
    const glint = chance() < 0.3
    const x = glint ? hour.disc.x + (chance() + chance() - 1) * (60 + depth * 130) : chance() * WIDTH
    const length = (10 + depth * 110) * (0.3 + chance())
    pen.strokeStyle = glint
      ? faint(blend(hour.disc.colour, hour.mist, 0.4), 0.34)
      : faint(chance() < 0.5 ? hour.near : hour.mist, 0.04 + chance() * 0.14)
    pen.lineWidth = 0.6 + depth * 2
    pen.beginPath()
    pen.moveTo(x - length / 2, py)
    pen.quadraticCurveTo(x, py + 2, x + length / 2, py)
    pen.stroke()
  }
}
