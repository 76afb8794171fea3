import { readFile } from 'node:fs/promises'
import subset from 'subset-font'
import { drawLetter, letterHeight, letterMargin } from '../../engine/text/lettering'
import { asPng, sheet, useFonts } from './canvas'
import { pack } from './pack'
import type { FontRecipe } from './recipes'

/** What browsers do to a line by themselves. For all others the font would hold signs that nobody ever sees. */
const keepFeatures = ['ccmp', 'locl', 'liga', 'kern', 'mark', 'halt', 'chws']

/**
 * A font file cut to the signs of a text, as WOFF2. Signs the font lacks are left to the device's own fonts. Hints for the
 * coarse screens of old are a third of some fonts' weight.
 */
export async function subsetFont({ file, text }: { file: string; text: string }): Promise<Buffer> {
  return subset(await readFile(file), text, { targetFormat: 'woff2', keepFeatures, noHinting: true })
}

/** The description of a font that is drawn as a picture: where each sign lies and how far it takes the line. */
export interface FontDescription {
  file: string
  size: number
  lineHeight: number
  chars: Record<string, GlyphPlace>
}

interface GlyphPlace {
  x: number
  y: number
  width: number
  height: number
  offX: number
  offY: number
  advance: number
}

/** How large its signs are, and the sheet that they lie on. */
export function layFont(recipe: FontRecipe) {
  useFonts()
  const { size } = recipe
  const family = `${recipe.family}, Body`
  const margin = letterMargin(recipe)
  const lineHeight = letterHeight(recipe)
  const ruler = sheet(1, 1).pen
  ruler.font = `${size}px ${family}`
  const signs = [...new Set(recipe.text)].map((sign) => {
    const advance = ruler.measureText(sign).width
    return { sign, advance, width: Math.ceil(advance) + margin * 2, height: lineHeight }
  })
  const inked = signs.filter(({ sign }) => sign.trim())
  return { family, margin, lineHeight, signs, inked, ...pack(inked, 2048) }
}

/** Lettering that no plain font gives: light falling down its face, an outline, a shadow. */
export async function drawBitmapFont(
  name: string,
  recipe: FontRecipe,
): Promise<{ fnt: FontDescription; png: Buffer }> {
  const { size, spacing = 0 } = recipe
  const { family, margin, lineHeight, signs, inked, width, height, places } = layFont(recipe)
  const { canvas, pen } = sheet(width, height)
  const chars: FontDescription['chars'] = {}
  for (const { sign, advance } of signs)
    chars[sign] = { x: 0, y: 0, width: 0, height: 0, offX: 0, offY: 0, advance: advance + spacing }
  inked.forEach(({ sign, advance, width, height }, i) => {
    const { x, y } = places[i]!
    drawLetter(pen, family, recipe, sign, x + margin, y + height / 2)
    chars[sign] = { x, y, width, height, offX: -margin, offY: 0, advance: advance + spacing }
  })
  const file = name.replace(/\.fnt$/, '.png')
  return { fnt: { file, size, lineHeight, chars }, png: await asPng(canvas) }
}
