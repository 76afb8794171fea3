import { write } from '../brush/letters'
import type { Pen } from '../canvas'
import { COLOURS } from '../palette'

/** How far a column stands from the next, and a sign from the one below, in signs. */
const COLUMN = 1.45
const SIGN = 1.08

/**
 * Lines from top to bottom, the first at the right, as books have them: as large as there is room, in its middle. Returns the
 * foot of the last one and the signs' size.
 */
export function columns(
  pen: Pen,
  words: string,
  x: number,
  y: number,
  width: number,
  height: number,
): [x: number, y: number, size: number] {
  const lines = words.split('|').map((line) => [...line])
  const longest = Math.max(...lines.map((line) => line.length))
  const wide = (lines.length - 1) * COLUMN + 1
  const size = Math.min(height / (longest * SIGN), width / wide)
  const right = x + (width + size * (wide - 1)) / 2
  lines.forEach((line, at) => {
    line.forEach((sign, i) => {
      const middle = y + size * (0.5 + i * SIGN)
      write(pen, sign, right - at * size * COLUMN, middle, size, COLOURS.ink, { font: 'Brush' })
    })
  })
  return [right - (lines.length - 1) * size * COLUMN, y + size * SIGN * lines.at(-1)!.length, size]
}
