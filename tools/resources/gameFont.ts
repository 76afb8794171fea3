import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { type FontRecipe, subsetFont } from '../art/index'
import type { Drawing } from './art'
import { codeHash, hashOf } from './codeHash'
import { allFiles, type BuiltFile } from './files'
import { artFolder, root } from './places'
import { converter, type Texts } from './texts'

const latin = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('')
const punctuation = '·—…‘’“”、。《》「」『』【】！％（），．：；？～×＋－／'

/**
 * The game's own font, cut to the signs that can appear: those of all texts and tables in both languages, and what
 * code and server say by themselves. What players type beyond that shows in the device's fonts.
 */
export async function gameFont(texts: Texts): Promise<BuiltFile> {
  const traditional = converter({})
  const simplified = texts.signs + (await codeSigns())
  // Some signs take another form only inside certain words.
  const words = traditional('', texts.short(Number.POSITIVE_INFINITY))
  const signs = latin + punctuation + simplified + traditional('', simplified) + words
  const all = [...new Set(signs)].sort().join('')
  return {
    path: 'assets/font/SIMKAI.ttf',
    key: hashOf(codeHash(join(artFolder, 'fonts.ts')), all),
    make: () => subsetFont('Body', all),
  }
}

/** The files of the families that the game itself draws lettering with, cut to the signs of all fonts that are of them. */
export function letteringFonts(drawings: Drawing[]): BuiltFile[] {
  const families = new Map<FontRecipe['family'], string>()
  for (const { signs } of drawings)
    if (signs) families.set(signs.family, (families.get(signs.family) ?? '') + signs.text)
  return [...families].map(([family, text]) => ({
    path: `assets/font/${family}.ttf`,
    key: hashOf(codeHash(join(artFolder, 'fonts.ts')), text),
    make: () => subsetFont(family, text),
  }))
}

async function codeSigns(): Promise<string> {
  const signs = new Set<string>()
  for (const folder of ['framework', 'game', 'server'])
    for (const file of await allFiles(join(root, folder), '.ts'))
      for (const sign of (await readFile(join(root, folder, file), 'utf8')).match(/\p{Script=Han}/gu) ?? [])
        signs.add(sign)
  return [...signs].join('')
}
