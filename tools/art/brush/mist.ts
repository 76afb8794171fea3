import { type Pen, sheet } from '../canvas'
import { layered, noise } from '../random'
import { ramp } from './ink'

interface Blotches {
  opacity: number
  seed: number
  /** How far each one is drawn out. */
  wide?: number
  high?: number
  /** How much of the area they cover: -0.5 hardly anything, 0.5 almost all. */
  cover?: number
  /** How far below their upper edge they are whole; without it that edge shows as a line. */
  rise?: number
}

/** Soft blotches of one colour, painted small and spread out. */
export function blotches(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  colour: string,
  { opacity, seed, wide = 1, high = 1, cover = 0.25, rise = 0 }: Blotches,
): void {
  const step = 10
  const columns = Math.ceil(width / step) + 1
  const rows = Math.ceil(height / step) + 1
  const small = sheet(columns, rows)
  const image = small.pen.createImageData(columns, rows)
  const field = noise(seed)
  const value = Number.parseInt(colour.slice(1), 16)
  for (let row = 0; row < rows; row++) {
    const whole = rise ? Math.min(1, (row * step) / rise) : 1
    for (let column = 0; column < columns; column++) {
      const density = layered(field, (column * step) / 150 / wide, (row * step) / 110 / high) + cover
      const at = (row * columns + column) * 4
      image.data[at] = value >> 16
      image.data[at + 1] = (value >> 8) & 255
      image.data[at + 2] = value & 255
      image.data[at + 3] = Math.max(0, Math.min(255, density * opacity * whole * 255))
    }
  }
  small.pen.putImageData(image, 0, 0)
  pen.imageSmoothingEnabled = true
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(small.canvas, x, y, columns * step, rows * step)
}

/** What a veil leaves of a picture. */
export const NONE = 'rgba(0,0,0,0)'
export const ALL = '#000000'

/** A bank of mist: torn above and below, open at its ends. */
export function mist(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  strength: number,
  seed: number,
  colour = '#f3ead2',
  /** How much of its width it needs to end at either side. */
  ends = 0.12,
): void {
  const bank = sheet(width, height)
  blotches(bank.pen, 0, 0, width, height, colour, {
    opacity: strength * 1.5,
    seed,
    wide: 2.6,
    high: 0.6,
    cover: 0.3,
  })
  bank.pen.globalCompositeOperation = 'destination-in'
  bank.pen.fillStyle = ramp(bank.pen, 0, 0, 0, height, NONE, ALL, ALL, NONE)
  bank.pen.fillRect(0, 0, width, height)
  bank.pen.fillStyle = ramp(bank.pen, 0, 0, width, 0, NONE, [ends, ALL], [1 - ends, ALL], [1, NONE])
  bank.pen.fillRect(0, 0, width, height)
  pen.drawImage(bank.canvas, x, y)
}
