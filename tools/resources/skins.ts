import { readFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { hashOf } from './codeHash'
import { type Faults, perhaps } from './faults'
import { allFiles, type BuiltFile } from './files'
import { sources } from './places'
import { compileSkin, type Reference } from './skinCompiler'
import type { Texts } from './texts'

interface Skin {
  name: string
  theme: string
  description: Record<string, unknown>
}

interface PlacedReference extends Reference {
  file: string
  theme: string
}

/** Skins that must stand before the game's own theme is loaded, in the file that the page takes in first. */
export const bootTheme = 'default.thm'
/** The skins of all features that are opened without a theme of their own. */
const mainTheme = 'theme'

/** Compiles every skin into the layout file of its theme. */
export async function buildSkins(texts: Texts, pictures: Set<string>, faults: Faults): Promise<BuiltFile[]> {
  const folder = join(sources, 'skins')
  const own: string[] = JSON.parse(await readFile(join(sources, 'themes.json'), 'utf8'))
  const skins = new Map<string, Skin>()
  const references: PlacedReference[] = []
  for (const file of await allFiles(folder, '.exml')) {
    const [feature = ''] = file.split('/')
    const theme = ['boot', 'kit', 'stock'].includes(feature)
      ? bootTheme
      : own.includes(feature)
        ? `theme_${feature}`
        : mainTheme
    const place = `game/resource/skins/${file}`
    const compiled = compileSkin(
      await readFile(join(folder, file), 'utf8'),
      basename(file, '.exml'),
      (line, what) => faults.add(place, line, what),
    )
    for (const [name, description] of Object.entries(compiled.skins)) {
      if (skins.has(name)) faults.add(place, undefined, `there is another skin named ${name}`)
      if (feature === 'stock') description.$path = `resource/skins/${file}`
      skins.set(name, { name, theme, description })
    }
    references.push(...compiled.references.map((each) => ({ ...each, file: place, theme })))
  }
  for (const reference of references) checkReference(reference, skins, texts, pictures, faults)

  const themes = new Map<string, Record<string, unknown>>()
  for (const name of [bootTheme, mainTheme, ...own.map((each) => `theme_${each}`)]) themes.set(name, {})
  for (const { name, theme, description } of skins.values())
    themes.get(theme)![name] = theme === bootTheme ? withBootTexts(description, texts) : description
  return [...themes].map(([name, skins]) => themeFile(name, skins))
}

function checkReference(
  { kind, name, line, file, theme }: PlacedReference,
  skins: Map<string, Skin>,
  texts: Texts,
  pictures: Set<string>,
  faults: Faults,
): void {
  if (kind === 'text' && !texts.has(name)) {
    const [module = ''] = name.split('@')
    const known = [...(texts.modules.get(module)?.keys() ?? [])].map((key) => `${module}@${key}`)
    faults.add(
      file,
      line,
      `no text "${name}"${perhaps(name, known)}; texts are in game/resource/locate/zh_cn/${module}.json`,
    )
  }
  if ((kind === 'picture' || kind === 'font') && !pictures.has(name))
    faults.add(
      file,
      line,
      `no ${kind} "${name}"${perhaps(name, pictures)}; its recipe belongs into game/resource/art/`,
    )
  if (kind !== 'skin') return
  const skin = skins.get(name)
  if (!skin) faults.add(file, line, `no skin "${name}"${perhaps(name, skins.keys())}`)
  else if (
    skin.theme !== theme &&
    skin.theme !== bootTheme &&
    (theme === bootTheme || skin.theme !== mainTheme)
  )
    faults.add(file, line, `the skin "${name}" comes with ${skin.theme}, which may not be loaded yet here`)
}

function withBootTexts(value: any, texts: Texts): any {
  if (typeof value === 'string') return value.startsWith('ui@') ? texts.moveForBoot(value) : value
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map((each) => withBootTexts(each, texts))
  return Object.fromEntries(Object.entries(value).map(([key, each]) => [key, withBootTexts(each, texts)]))
}

function themeFile(name: string, skins: Record<string, unknown>): BuiltFile {
  const content = JSON.stringify(skins)
  const path = name === bootTheme ? `${name}.json` : `assets/theme/${name}.json`
  return { path, key: hashOf(content), make: () => content }
}
