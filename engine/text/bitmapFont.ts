import type { Texture } from '../display/texture'

export interface BitmapFontData {
  size: number
  lineHeight: number
  /** By character: place in the picture, offset and advance. */
  chars: Record<string, BitmapGlyph>
}

export interface BitmapGlyph {
  x: number
  y: number
  width: number
  height: number
  offX: number
  offY: number
  advance: number
}

/** A font drawn as a picture. The description is a record, or text in lines of key=value as font tools write it. */
export class BitmapFont {
  readonly data: BitmapFontData
  /** Picture pixels for each of a label's. */
  readonly density: number = 1
  private readonly glyphs = new Map<string, Texture>()

  constructor(
    public texture: Texture,
    description: BitmapFontData | string,
  ) {
    this.data = typeof description === 'string' ? parseDescription(description) : description
  }

  /** How far a character takes the line, and where its picture stands there. */
  place(char: string): BitmapGlyph | undefined {
    return this.data.chars[char]
  }

  /** The glyph's picture; glyphs without one (blanks) and unknown characters have none. */
  glyph(char: string): Texture | null {
    const known = this.glyphs.get(char)
    if (known) return known
    const place = this.data.chars[char]
    if (!place?.width || !place.height) return null
    const texture = this.texture.frame(place.x, place.y, place.width, place.height)
    this.glyphs.set(char, texture)
    return texture
  }
}

/** File name of the font's picture. */
export function fontPage(description: string | { file: string }): string {
  if (typeof description !== 'string') return description.file
  return description.match(/\bfile\s*=\s*"([^"]*)"/)?.[1] ?? ''
}

function parseDescription(text: string): BitmapFontData {
  const data: BitmapFontData = { size: 0, lineHeight: 0, chars: {} }
  for (const line of text.split(/\r?\n/)) {
    const kind = line.trimStart().split(/\s/, 1)[0]
    if (kind !== 'info' && kind !== 'common' && kind !== 'char') continue
    const fields = readFields(line)
    const number = (name: string) => Number(fields.get(name)) || 0
    if (kind === 'info') data.size = Math.abs(number('size'))
    else if (kind === 'common') data.lineHeight = number('lineHeight')
    else
      data.chars[String.fromCodePoint(number('id'))] = {
        x: number('x'),
        y: number('y'),
        width: number('width'),
        height: number('height'),
        offX: number('xoffset'),
        offY: number('yoffset'),
        advance: number('xadvance'),
      }
  }
  return data
}

function readFields(line: string): Map<string, string> {
  const pairs = line.matchAll(/(\w+)\s*=\s*(?:"([^"]*)"|(\S+))/g)
  return new Map(Array.from(pairs, ([, name, quoted, bare]) => [name, quoted ?? bare]))
}
