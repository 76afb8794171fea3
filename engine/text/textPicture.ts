import { Atlas } from '../display/atlas'
import { type SharedPicture, SharedPictures } from '../display/sharedPictures'
import { Texture } from '../display/texture'
import { cssFont, fontVersion } from './fonts'
import type { TextLayout } from './layout'
import type { TextLine, TextStyle } from './textElement'

export type TextAlign = 'left' | 'center' | 'right'

export interface TextDrawing {
  layout: TextLayout
  align: TextAlign
  lineSpacing: number
  letterSpacing: number
  /** Picture pixels for each of the label's. */
  resolution: number
  /** The label's own area around the text: filled with a colour, or the limit of what shows, or both. */
  area?: { x: number; y: number; width: number; height: number; fill: number | null; clip: boolean }
}

interface TextTile {
  readonly texture: Texture
  free(): void
}

/** A drawn text. A very long one is cut into several textures, since phones limit their height. */
export interface TextPicture extends SharedPicture {
  readonly tiles: readonly TextTile[]
  /** Where the picture begins, in the label's pixels from the text's left top. */
  readonly left: number
  readonly top: number
  readonly resolution: number
}

/** Height of the baseline in the square of a letter: Chinese letters fill the square evenly with it. */
export const baseline = 0.88
const highestTile = 2048
/** Wide and low, as texts are; small enough that one changed number costs little to send again. */
const atlas = new Atlas(1024, 256, 128)
const pictures = new SharedPictures<TextPicture>(2_000_000)

/** The former picture is given back first, so that its memory serves again; it is the result when nothing has changed. */
export function takePicture(drawing: TextDrawing, former: TextPicture | null): TextPicture {
  const key = keyOf(drawing)
  if (former?.key === key) return former
  if (former) releasePicture(former, false)
  return pictures.take(key, () => draw(drawing, key))
}

/** Words that a label replaced rarely come back; those of a screen that was closed do. */
export function releasePicture(picture: TextPicture, mayReturn: boolean): void {
  pictures.release(picture, mayReturn)
}

export function dropIdlePictures(): void {
  pictures.dropIdle()
}

function keyOf({ layout, align, lineSpacing, letterSpacing, resolution, area }: TextDrawing): string {
  let key = `${fontVersion()}|${resolution}|${letterSpacing}`
  if (layout.lines.length > 1) key += `|${align}${lineSpacing}`
  if (area) key += `|${area.x},${area.y},${area.width},${area.height},${area.fill},${area.clip}`
  let last: TextStyle | undefined
  for (const line of layout.lines) {
    key += '\n'
    for (const { text, style } of line.elements) {
      if (style !== last && style) {
        key += `\t${cssFont(style)}|${style.textColor}|${style.stroke}|${style.strokeColor}|${style.underline}\t`
        last = style
      }
      key += text
    }
  }
  return key
}

function draw(drawing: TextDrawing, key: string): TextPicture {
  const { resolution } = drawing
  const { left, top, right, bottom } = region(drawing)
  const width = Math.max(1, Math.ceil((right - left) * resolution))
  const height = Math.max(1, Math.ceil((bottom - top) * resolution))
  const write = (context: CanvasRenderingContext2D, tileTop: number) => {
    context.transform(resolution, 0, 0, resolution, -left * resolution, -top * resolution - tileTop)
    drawArea(context, drawing)
    drawLines(context, drawing)
  }
  const tiles: TextTile[] = []
  const place = atlas.draw(width, height, (context) => write(context, 0))
  if (place) tiles.push({ texture: place.texture, free: () => atlas.release(place) })
  else
    for (let y = 0; y < height; y += highestTile) {
      const canvas = document.createElement('canvas')
      canvas.width = width
      canvas.height = Math.min(highestTile, height - y)
      write(canvas.getContext('2d')!, y)
      const texture = Texture.fromImage(canvas)
      tiles.push({ texture, free: () => texture.dispose() })
    }
  const free = () => {
    for (const tile of tiles) tile.free()
  }
  return { tiles, left, top, resolution, key, pixels: width * height, users: 0, free }
}

/** Letters reach beyond their squares: outlines, slanted ones, tails. */
function region({ layout, area }: TextDrawing): { left: number; top: number; right: number; bottom: number } {
  if (area?.clip)
    return { left: area.x, top: area.y, right: area.x + area.width, bottom: area.y + area.height }
  let [side, above, below] = [0, 0, 0]
  for (const line of layout.lines)
    for (const { style } of line.elements) {
      const { size = 0, stroke = 0, italic } = style!
      side = Math.max(side, stroke + size * (italic ? 0.3 : 0.08))
      above = Math.max(above, stroke + size * 0.12)
      below = Math.max(below, stroke + size * 0.2)
    }
  const box = {
    left: -Math.ceil(side),
    top: -Math.ceil(above),
    right: layout.width + Math.ceil(side),
    bottom: layout.height + Math.ceil(below),
  }
  if (!area) return box
  return {
    left: Math.min(box.left, area.x),
    top: Math.min(box.top, area.y),
    right: Math.max(box.right, area.x + area.width),
    bottom: Math.max(box.bottom, area.y + area.height),
  }
}

function drawArea(context: CanvasRenderingContext2D, { area }: TextDrawing): void {
  if (area?.fill == null) return
  context.fillStyle = cssColour(area.fill)
  context.fillRect(area.x, area.y, area.width, area.height)
}

/** All outlines first, so that none lies over the letter before it. */
function drawLines(context: CanvasRenderingContext2D, drawing: TextDrawing): void {
  // As they were measured.
  context.textRendering = 'geometricPrecision'
  context.lineJoin = 'round'
  eachRun(drawing, (text, style, x, y) => {
    if (!style.stroke) return
    context.font = cssFont(style)
    context.lineWidth = style.stroke * 2
    context.strokeStyle = cssColour(style.strokeColor ?? 0)
    write(context, 'strokeText', text, x, y, drawing.letterSpacing)
  })
  eachRun(drawing, (text, style, x, y, width) => {
    context.font = cssFont(style)
    context.fillStyle = cssColour(style.textColor ?? 0)
    write(context, 'fillText', text, x, y, drawing.letterSpacing)
    if (!style.underline) return
    const thickness = Math.max(1, style.size! / 16)
    context.fillRect(x, y + style.size! * 0.12, width, thickness)
  })
}

function eachRun(
  { layout, align, lineSpacing }: TextDrawing,
  visit: (text: string, style: TextStyle, x: number, baseline: number, width: number) => void,
): void {
  let top = 0
  for (const line of layout.lines) {
    let x = alignOffset(align, layout.width - line.width)
    for (const { text, width, style } of line.elements) {
      visit(text, style!, x, top + line.height * baseline, width)
      x += width
    }
    top += line.height + lineSpacing
  }
}

function write(
  context: CanvasRenderingContext2D,
  method: 'fillText' | 'strokeText',
  text: string,
  x: number,
  y: number,
  letterSpacing: number,
): void {
  if (!letterSpacing) {
    context[method](text, x, y)
    return
  }
  for (const char of text) {
    context[method](char, x, y)
    x += context.measureText(char).width + letterSpacing
  }
}

export function alignOffset(align: TextAlign, room: number): number {
  return align === 'center' ? room / 2 : align === 'right' ? room : 0
}

export function cssColour(colour: number): string {
  return `#${(colour & 0xffffff).toString(16).padStart(6, '0')}`
}

export function findRun(line: TextLine, x: number): TextLine['elements'][number] | undefined {
  let left = 0
  return line.elements.find((element) => x >= left && x < (left += element.width))
}
