import { readFile } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { hashOf } from './codeHash'
import { type Faults, perhaps } from './faults'
import { allFiles, type BuiltFile } from './files'
import { game, sources } from './places'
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
const bootTheme = 'default.thm'
/** The skins of all features that are opened without a theme of their own. */
const mainTheme = 'theme'

/** All skins of the game, compiled, with what they name elsewhere. */
export class Skins {
  private readonly skins = new Map<string, Skin>()
  private readonly references: PlacedReference[] = []

  private constructor(
    /** By folder; the closest one counts, and the main theme has the skins of all others. */
    private readonly themes: Record<string, string>,
    private readonly faults: Faults,
  ) {}

  static async read(faults: Faults): Promise<Skins> {
    const skins = new Skins(JSON.parse(await readFile(join(sources, 'themes.json'), 'utf8')), faults)
    const files = new Map<string, string>()
    for (const file of await allFiles(game, '.exml'))
      for (const [name, source] of members(file, await readFile(join(game, file), 'utf8')))
        files.set(name, source)
    const named = new Map([...files].map(([file, source]) => [basename(file, '.exml'), source]))
    const heirs: [file: string, source: string, bases: string[]][] = []
    for (const [file, source] of files) {
      const bases: string[] = []
      for (let base = baseOf(source); base; base = baseOf(bases.at(-1)!)) {
        const found = named.get(base)
        if (!found) faults.add(`game/${file}`, 2, `no skin ${base} to extend`)
        if (!found || bases.includes(found)) break
        bases.push(found)
      }
      if (bases.length) heirs.push([file, source, bases])
      else skins.add(file, source)
    }
    heirs.sort((a, b) => a[2].length - b[2].length)
    for (const [file, source, bases] of heirs) skins.add(file, source, bases)
    return skins
  }

  get names(): Set<string> {
    return new Set(this.skins.keys())
  }

  /** The ids of each. */
  get parts(): Map<string, string[]> {
    return new Map(
      [...this.skins].map(([name, { description }]) => [name, (description.$sP ?? []) as string[]]),
    )
  }

  private add(file: string, source: string, bases: string[] = []): void {
    const theme = this.themeOf(dirname(file))
    const place = `game/${file}`
    const complain = (line: number | undefined, what: string) => this.faults.add(place, line, what)
    const compiled = compileSkin(source, basename(file, '.exml'), complain, ...bases)
    for (const [name, description] of Object.entries(compiled.skins)) {
      // Skins that stand inside the extended one are there already.
      if (bases.length && name !== basename(file, '.exml') && this.skins.has(name)) continue
      if (this.skins.has(name)) complain(undefined, `there is another skin named ${name}`)
      if (file.startsWith('resource/skins/stock/')) description.$path = file
      this.skins.set(name, { name, theme, description })
    }
    this.references.push(...compiled.references.map((each) => ({ ...each, file: place, theme })))
  }

  private themeOf(folder: string): string {
    if (folder === '.') return mainTheme
    return this.themes[folder] ?? this.themeOf(dirname(folder))
  }

  /** What drawn fonts must hold: the words that skins write in them, and where code chooses the words, all short texts. */
  signsByFont(texts: Texts): Map<string, string> {
    const signs = new Map<string, string>()
    for (const { description } of this.skins.values()) {
      for (const element of Object.values(description) as { font?: string; text?: string }[]) {
        if (!element?.font) continue
        const words = element.text ? texts.get(element.text) : texts.short(4)
        signs.set(element.font, (signs.get(element.font) ?? '') + words)
      }
    }
    return signs
  }

  /** Everything that skins name must exist. */
  check(texts: Texts, pictures: Set<string>): void {
    for (const reference of this.references)
      checkReference(reference, this.skins, texts, pictures, this.faults)
  }

  /** One layout file for each theme. */
  files(texts: Texts): BuiltFile[] {
    const themes = new Map<string, Record<string, unknown>>()
    for (const name of [bootTheme, mainTheme, ...Object.values(this.themes)]) themes.set(name, {})
    for (const { name, theme, description } of this.skins.values())
      themes.get(theme)![name] = theme === bootTheme ? withBootTexts(description, texts) : description
    return [...themes].map(([name, skins]) => themeFile(name, skins))
  }
}

/**
 * A file with "{}" in its name is many skins. `each` on its outermost element lists what takes the place of "{}", also
 * inside: "2-5 9" are five; "7=5" is the seventh with what the fifth holds. Words stand for themselves.
 */
function members(file: string, source: string): [file: string, source: string][] {
  const list = / each="([^"]*)"/.exec(source)
  if (!list) return [[file, source]]
  return list[1]!.split(' ').flatMap((part) => {
    const [names = '', inside] = part.split('=')
    return named(names).map((name): [string, string] => {
      const own = source.replace(list[0], '').replace('{}', name)
      return [file.replace('{}', name), own.replaceAll('{}', inside ?? name)]
    })
  })
}

function named(names: string): string[] {
  if (!/^\d/.test(names)) return [names]
  const [first = 0, last = first] = names.split('-').map(Number)
  return Array.from({ length: last - first + 1 }, (_, i) => String(first + i))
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

const baseOf = (source: string): string | undefined => / extends="(\w+)"/.exec(source)?.[1]
