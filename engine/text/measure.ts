import { cssFont, fontVersion } from './fonts'
import type { TextStyle } from './textElement'

/** Replaceable: the width of a text in a font, as the page's canvas tells it. */
export const textMeasurer = { width: canvasWidth }

const remembered = 4000
const widths = new Map<string, Map<string, number>>()
let knownFonts = 0

export function measureText(text: string, style: TextStyle, letterSpacing = 0): number {
  if (!text) return 0
  const font = cssFont(style)
  if (!letterSpacing) return widthIn(font, text)
  let width = 0
  // Spaced letters are set one by one, without kerning.
  for (const char of text) width += widthIn(font, char) + letterSpacing
  return width
}

function widthIn(font: string, text: string): number {
  if (knownFonts !== fontVersion()) {
    knownFonts = fontVersion()
    widths.clear()
  }
  let known = widths.get(font)
  if (!known) widths.set(font, (known = new Map()))
  let width = known.get(text)
  if (width === undefined) {
    if (known.size >= remembered) known.clear()
    known.set(text, (width = textMeasurer.width(text, font)))
  }
  return width
}

let context: CanvasRenderingContext2D | null = null
let currentFont = ''

function canvasWidth(text: string, font: string): number {
  if (!context) {
    context = document.createElement('canvas').getContext('2d')!
    // Widths grow evenly with the size, so that what is drawn larger for a sharp screen keeps its proportions.
    context.textRendering = 'geometricPrecision'
  }
  if (font !== currentFont) context.font = currentFont = font
  return context.measureText(text).width
}
