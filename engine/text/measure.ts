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

/** In pieces that come again: digits and Chinese letters stand alone, and only what lies between them is joined. */
function widthIn(font: string, text: string): number {
  if (knownFonts !== fontVersion()) {
    knownFonts = fontVersion()
    widths.clear()
  }
  let known = widths.get(font)
  if (!known) widths.set(font, (known = new Map()))
  let width = 0
  let start = 0
  for (let i = 0; i < text.length; i++) {
    const code = text.charCodeAt(i)
    const alone = (code >= 0x3400 && code <= 0x9fff) || (code >= 0x30 && code <= 0x39)
    if (!alone) continue
    if (start < i) width += remember(known, font, text.slice(start, i))
    width += remember(known, font, text[i])
    start = i + 1
  }
  return start < text.length ? width + remember(known, font, text.slice(start)) : width
}

function remember(known: Map<string, number>, font: string, piece: string): number {
  let width = known.get(piece)
  if (width === undefined) {
    if (known.size >= remembered) known.clear()
    known.set(piece, (width = textMeasurer.width(piece, font)))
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

const rises = new Map<string, number>()
let pageContext: CanvasRenderingContext2D | null = null

/** Where a page sets the letters in a line of that height: the baseline's way from the line's top. */
export function pageBaseline(font: string, lineHeight: number): number {
  const key = `${fontVersion()} ${font}`
  let rise = rises.get(key)
  if (rise === undefined) {
    // A context of its own, since pages round a font's heights, which exact drawing does not.
    pageContext ??= document.createElement('canvas').getContext('2d')!
    pageContext.font = font
    const { fontBoundingBoxAscent: above, fontBoundingBoxDescent: below } = pageContext.measureText('')
    rises.set(key, (rise = (above - below) / 2))
  }
  return lineHeight / 2 + rise
}
