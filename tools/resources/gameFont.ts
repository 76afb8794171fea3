import { readFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { FONT_FILES } from '../art/canvas'
import type { FontRecipe } from '../art/index'
import { TRADITIONAL_FILES } from '../art/traditional'
import type { Drawing } from './art'
import { codeHash, hashOf } from './codeHash'
import { allFiles } from './files'
import { artCache, artFolder, root } from './places'
import { converter, type Language, type Texts } from './texts'

const latin = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('')
const punctuation = '·—…‘’“”、。《》「」『』【】！％（），．：；？～×＋－／'

/**
 * The game's own font, cut to the signs that can appear: those of all texts and tables, and what code and server say by
 * themselves. What only the traditional script has lies in a file of its own, for those who read it, and so do the other
 * usual signs, which players type. What is rarer shows in the device's fonts.
 */
export async function gameFonts(texts: Texts): Promise<Drawing[]> {
  const convert = converter({})
  const simplified = new Set(latin + punctuation + texts.signs + (await codeSigns()))
  // Some signs take another form only inside certain words.
  const words = convert('', texts.short(Number.POSITIVE_INFINITY))
  const traditional = convert('', [...simplified].join('')) + words
  const without = (known: Set<string>, signs: Iterable<string>) =>
    new Set([...signs].filter((sign) => !known.has(sign)))
  return [
    cutFont('SIMKAI', FONT_FILES.Body, simplified),
    cutFont('SIMKAI_hant', FONT_FILES.Body, without(simplified, traditional)),
    cutFont('SIMKAI_usual', FONT_FILES.Body, without(simplified, usualSigns())),
  ]
}

/** The 3,755 that every Chinese font begins with, in the order of their standard. */
function usualSigns(): string {
  const first = 0xb0a1
  const [row, cells] = [0x100, 94]
  const codes = Array.from({ length: 3755 }, (_, i) => first + Math.floor(i / cells) * row + (i % cells))
  return new TextDecoder('gbk').decode(Uint8Array.from(codes.flatMap((code) => [code >> 8, code & 0xff])))
}

function cutFont(family: string, source: string, signs: Set<string>, language?: Language): Drawing {
  const file = `${family}.ttf`
  const recipe = { file: source, text: [...signs].sort().join('') }
  const key = hashOf(codeHash(join(artFolder, 'fonts.ts')), file, basename(source), recipe.text)
  const task = { kind: 'signs', name: file, recipe, folder: join(artCache, key) } as const
  return { feature: 'font', file, key, task, ...(language && { language }) }
}

/** The files of the families that the game itself draws lettering with, cut to the signs of all fonts that are of them. */
export function letteringFonts(drawings: Drawing[], language?: Language): Drawing[] {
  const files = language ? TRADITIONAL_FILES : FONT_FILES
  const families = new Map<FontRecipe['family'], string>()
  for (const { signs } of drawings)
    if (signs) families.set(signs.family, (families.get(signs.family) ?? '') + signs.text)
  return [...families].map(([family, text]) => cutFont(family, files[family], new Set(text), language))
}

async function codeSigns(): Promise<string> {
  const folders = ['framework', 'game', 'server'].map((folder) => join(root, folder))
  const files = await Promise.all(
    folders.map(async (folder) => (await allFiles(folder, '.ts')).map((file) => join(folder, file))),
  )
  const sources = await Promise.all(files.flat().map((file) => readFile(file, 'utf8')))
  return [...new Set(sources.join('').match(/\p{Script=Han}/gu))].join('')
}
