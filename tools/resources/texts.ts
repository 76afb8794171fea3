import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { toTraditional } from '../../server/traditional'
import { codeHash, hashOf } from './codeHash'
import type { Faults } from './faults'
import { allFiles, type BuiltFile } from './files'
import { sources } from './places'

export const languages = ['zh_cn', 'zh_hant'] as const
export type Language = (typeof languages)[number]

/** Where the dictionary's choice of a traditional form is not the game's. */
interface Exceptions {
  /** Parts of texts, after conversion. */
  words?: Record<string, string>
  /** Whole texts by key ("common@ok"). */
  texts?: Record<string, string>
}

/** All texts in simplified Chinese, by module and key. */
export class Texts {
  readonly modules = new Map<string, Map<string, string>>()

  static async read(faults: Faults): Promise<Texts> {
    const texts = new Texts()
    for (const file of await allFiles(join(sources, 'locate/zh_cn'), '.json')) {
      const place = `game/resource/locate/zh_cn/${file}`
      // The texts of one module may lie in several files of a folder: main.json, main/chat.json.
      const [module = ''] = file.replace(/\.json$/, '').split('/')
      const content = await readFile(join(sources, 'locate/zh_cn', file), 'utf8')
      // One without texts is there all the same: features ask for theirs before they have any.
      if (!texts.modules.has(module)) texts.modules.set(module, new Map())
      try {
        for (const [key, text] of Object.entries(JSON.parse(content)))
          if (typeof text !== 'string') faults.add(place, undefined, `"${key}" must be a text`)
          else if (texts.has(`${module}@${key}`))
            faults.add(place, undefined, `${module} has another "${key}"`)
          else texts.add(module, key, text)
      } catch (error) {
        faults.add(place, undefined, (error as Error).message)
      }
    }
    return texts
  }

  add(module: string, key: string, text: string): void {
    let texts = this.modules.get(module)
    if (!texts) this.modules.set(module, (texts = new Map()))
    texts.set(key, text)
  }

  has(name: string): boolean {
    const [module = '', key = ''] = name.split('@')
    return Boolean(this.modules.get(module)?.has(key))
  }

  get(name: string): string {
    const [module = '', key = ''] = name.split('@')
    return this.modules.get(module)?.get(key) ?? name
  }

  /** All texts of at most so many signs, one after the other. */
  short(length: number): string {
    const all = [...this.modules.values()].flatMap((texts) => [...texts.values()])
    return all.filter((text) => text.length <= length).join('')
  }

  /** A text of a table gets a key made from the text itself, so that the same words share one. */
  keyFor(module: string, text: string): string {
    const key = generatedKey(text)
    const known = this.modules.get(module)?.get(key)
    if (known !== undefined && known !== text) throw new Error(`"${known}" and "${text}" get the same key`)
    this.add(module, key, text)
    return `${module}@${key}`
  }

  /** The texts that skins of the first screens need, in the module that is loaded before them. */
  moveForBoot(name: string): string {
    const [module = '', key = ''] = name.split('@')
    const text = module === 'ui' && this.modules.get('ui')?.get(key)
    if (!text) return name
    this.add('common', key, text)
    return `common@${key}`
  }

  get signs(): string {
    const all = [...this.modules.values()].flatMap((texts) => [...texts.values()]).join('')
    return [...new Set(all)].sort().join('')
  }
}

/** Signed 32 bits of a hash to base 36, like "-14grw5". */
function generatedKey(text: string): string {
  return (Number.parseInt(hashOf(text).slice(0, 8), 16) | 0).toString(36)
}

/** One file for each module and language. */
export async function localeFiles(texts: Texts): Promise<BuiltFile[]> {
  const place = join(sources, 'locate/exceptions.json')
  const exceptionText = existsSync(place) ? await readFile(place, 'utf8') : '{}'
  const version = hashOf(exceptionText, codeHash(import.meta.filename ?? ''))
  const traditional = converter(JSON.parse(exceptionText))
  return languages.flatMap((language) =>
    [...texts.modules].map(([module, entries]) => ({
      path: `locate/${language}/locale_${module}.json`,
      key: hashOf(version, JSON.stringify([...entries])),
      make: () =>
        JSON.stringify({
          module,
          ...Object.fromEntries(
            language === 'zh_cn'
              ? entries
              : [...entries].map(([key, text]) => [key, traditional(`${module}@${key}`, text)]),
          ),
        }),
    })),
  )
}

export function converter({ words = {}, texts = {} }: Exceptions): (key: string, text: string) => string {
  return (key, text) => {
    if (texts[key] !== undefined) return texts[key]
    return Object.entries(words).reduce(
      (result, [from, to]) => result.replaceAll(from, to),
      toTraditional(text),
    )
  }
}
