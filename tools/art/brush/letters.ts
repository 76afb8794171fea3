import { type FontName, type Pen, useFonts } from '../canvas'
import { COLOURS } from '../palette'
import { worn } from './edges'
import { ramp } from './ink'

export interface Lettering {
  font?: FontName
  align?: 'left' | 'center' | 'right'
  outline?: string
  outlineWidth?: number
  spacing?: number
  /** Light around the signs. */
  glow?: string
}

/** `y` is the signs' middle; several colours run from their tops to their feet. */
export function write(
  pen: Pen,
  words: string,
  x: number,
  y: number,
  size: number,
  colour: string | string[],
  lettering: Lettering = {},
): void {
  useFonts()
  pen.save()
  // The brush and title fonts hold no traditional signs; the text font does.
  pen.font = `${size}px ${lettering.font ?? 'Body'}, Body`
  pen.textAlign = lettering.align ?? 'center'
  pen.textBaseline = 'middle'
  if (lettering.spacing) pen.letterSpacing = `${lettering.spacing}px`
  pen.lineJoin = 'round'
  if (lettering.glow) {
    pen.shadowColor = lettering.glow
    pen.shadowBlur = size * 0.3
  }
  if (lettering.outline) {
    pen.lineWidth = lettering.outlineWidth ?? Math.max(3, size * 0.16)
    pen.strokeStyle = lettering.outline
    pen.strokeText(words, x, y)
  }
  pen.shadowColor = 'transparent'
  pen.fillStyle =
    typeof colour === 'string' ? colour : ramp(pen, 0, y - size * 0.5, 0, y + size * 0.45, ...colour)
  pen.fillText(words, x, y)
  if (lettering.font === 'Title' && size < 36) {
    // The title font's hairlines vanish when it is small.
    pen.lineWidth = size * 0.028
    pen.strokeStyle = pen.fillStyle
    pen.strokeText(words, x, y)
  }
  pen.restore()
}

/** A name seal, its signs one under the other. */
export function seal(
  pen: Pen,
  x: number,
  y: number,
  size: number,
  words: string,
  colour: string = COLOURS.seal,
): void {
  const signs = [...words]
  const height = size * (0.16 + signs.length * 0.86)
  worn(pen, x, y, size, height, 17, 1.3)
  pen.fillStyle = colour
  pen.fill()
  pen.strokeStyle = '#f3dfc0'
  pen.lineWidth = Math.max(1, size / 28)
  const inset = size * 0.09
  pen.strokeRect(x + inset, y + inset, size - inset * 2, height - inset * 2)
  signs.forEach((sign, i) => {
    write(pen, sign, x + size / 2, y + size * (0.52 + i * 0.86), size * 0.72, '#f7e6c8', { font: 'Brush' })
  })
}
