import { isWhole, mayBreak } from './lineBreaks'
import { measureText } from './measure'
import type { TextElement, TextLine, TextStyle } from './textElement'

export interface LayoutOptions {
  /** Widest line; Infinity for lines that end only where the text says so. */
  width: number
  lineSpacing: number
  letterSpacing: number
}

export interface TextLayout {
  lines: TextLine[]
  width: number
  height: number
}

/** What no rounding of widths may turn into a break. */
const tolerance = 0.5

/** Runs to lines. Every line is as high as its largest letters, every run has a full style. */
export function layoutText(
  elements: readonly TextElement[],
  base: TextStyle,
  options: LayoutOptions,
): TextLayout {
  const runs = elements.map(({ text, style }) => ({ text, style: style ? { ...base, ...style } : base }))
  const text = runs.length === 1 ? runs[0].text : runs.map((run) => run.text).join('')
  const lines: TextLine[] = []
  let start = 0
  while (true) {
    const newline = text.indexOf('\n', start)
    const end = newline < 0 ? text.length : newline
    breakParagraph(new Runs(runs, options.letterSpacing), text, start, end, options.width, lines)
    if (newline < 0) break
    start = newline + 1
  }
  let width = 0
  let height = (lines.length - 1) * options.lineSpacing
  for (const line of lines) {
    width = Math.max(width, line.width)
    height += line.height
  }
  return { lines, width: Math.ceil(width), height: text ? height : 0 }
}

function breakParagraph(
  runs: Runs,
  text: string,
  start: number,
  end: number,
  limit: number,
  lines: TextLine[],
): void {
  const whole = runs.line(start, end)
  if (whole.width <= limit + tolerance) {
    lines.push(whole)
    return
  }
  let lineStart = start
  let lineWidth = 0
  let pieceStart = start
  for (let i = start + 1; i <= end; i++) {
    if (i < end && !mayBreak(text, i)) continue
    const pieceWidth = runs.width(pieceStart, i)
    // One blank at the end of a line needs no room; several are a place kept free for a picture.
    const blank = text[i - 1] === ' ' && text[i - 2] !== ' ' ? runs.width(i - 1, i) : 0
    if (lineWidth + pieceWidth - blank > limit + tolerance && pieceStart > lineStart) {
      lines.push(runs.line(lineStart, pieceStart))
      lineStart = pieceStart
      lineWidth = 0
    }
    lineWidth += pieceWidth
    if (lineWidth - blank > limit + tolerance) {
      // A word longer than a line is cut wherever the line is full.
      while (lineStart < i && runs.width(lineStart, i) - blank > limit + tolerance) {
        const cut = fitting(runs, text, lineStart, i, limit)
        lines.push(runs.line(lineStart, cut))
        lineStart = cut
      }
      lineWidth = runs.width(lineStart, i)
    }
    pieceStart = i
  }
  if (lineStart < end) lines.push(runs.line(lineStart, end))
}

/** The furthest end with which the text still fits; at least one character. */
function fitting(runs: Runs, text: string, start: number, end: number, limit: number): number {
  let fits = 0
  let width = 0
  for (let i = start + 1, from = start; i <= end; i++) {
    if (i < end && !isWhole(text, i)) continue
    width += runs.width(from, i)
    if (fits && width > limit + tolerance) break
    fits = i
    from = i
  }
  return fits
}

/** The runs of a text, addressed by places in the joined text. */
class Runs {
  constructor(
    private readonly runs: { text: string; style: TextStyle }[],
    private readonly letterSpacing: number,
  ) {}

  width(start: number, end: number): number {
    let width = 0
    this.each(start, end, (text, style) => {
      width += measureText(text, style, this.letterSpacing)
    })
    return width
  }

  line(start: number, end: number): TextLine {
    const line: TextLine = { width: 0, height: 0, elements: [] }
    this.each(start, end, (text, style) => {
      const width = measureText(text, style, this.letterSpacing)
      line.width += width
      line.height = Math.max(line.height, style.size!)
      line.elements.push({ text, width, style })
    })
    if (!line.height) line.height = this.styleAt(start).size!
    return line
  }

  private each(start: number, end: number, visit: (text: string, style: TextStyle) => void): void {
    let at = 0
    for (const { text, style } of this.runs) {
      if (at >= end) return
      const from = Math.max(start - at, 0)
      const to = Math.min(end - at, text.length)
      if (from < to) visit(from === 0 && to === text.length ? text : text.slice(from, to), style)
      at += text.length
    }
  }

  /** An empty line is as high as the text around it. */
  private styleAt(index: number): TextStyle {
    let at = 0
    for (const { text, style } of this.runs) {
      at += text.length
      if (index < at) return style
    }
    return this.runs.at(-1)!.style
  }
}
