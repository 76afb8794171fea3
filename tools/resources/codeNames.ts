import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { type Faults, perhaps } from './faults'
import { allFiles } from './files'
import { root, sources } from './places'
import type { SkinParts } from './skinParts'
import type { Texts } from './texts'

const endings = '(?:png|jpg|mp3|ske_json|fnt|ttf)'
const named = new RegExp(`(['"\`])([\\w$]*(?:\\$\\{[^}\`]*\\}[\\w]*)*_${endings})\\1`, 'g')
const skinName = /\bskinName\s*[=:]\s*'(\w+)'/g
const textKey = /(['"`])(\w+)@([\w-]+)\1/g

export interface KnownNames {
  resources: Set<string>
  skins: Set<string>
  texts: Texts
  /** Of features still to be built; see `readAwaited`. */
  awaited: Set<string>
}

/**
 * Code may name pictures of features that are not built yet, such as those to free when one is left. They are listed
 * by feature in game/resource/awaited.json, "*" for what is put in at run time, and go from there when they are made. So are
 * those of fonts that are drawn late, and have no picture.
 */
export async function readAwaited(resources: Set<string>, faults: Faults): Promise<Set<string>> {
  const features: Record<string, string[]> = JSON.parse(await readFile(join(sources, 'awaited.json'), 'utf8'))
  const names = Object.values(features).flat()
  for (const name of names)
    if (exists(name, resources))
      faults.add('game/resource/awaited.json', undefined, `"${name}" is there by now; take it off`)
  return new Set(names)
}

/** Pictures, movies, sounds, texts, skins and their parts that code names must exist. */
export async function checkCodeNames(known: KnownNames, parts: SkinParts, faults: Faults): Promise<void> {
  for (const folder of ['framework', 'game'])
    for (const file of await allFiles(join(root, folder), '.ts')) {
      if (/\.test\.ts$|^resource\//.test(file)) continue
      const source = await readFile(join(root, folder, file), 'utf8')
      checkNames(`${folder}/${file}`, source, known, faults)
      if (folder === 'game') parts.read(`game/${file}`, source)
    }
  parts.check(faults)
}

export function checkNames(
  place: string,
  source: string,
  { resources, skins, texts, awaited }: KnownNames,
  faults: Faults,
): void {
  source.split('\n').forEach((line, i) => {
    if (/^\s*(\*|\/\/|\/\*)/.test(line)) return
    const complain = (what: string) => faults.add(place, i + 1, what)
    for (const [, , name = ''] of line.matchAll(named))
      if (!exists(anyForm(name), resources) && !awaited.has(anyForm(name)))
        complain(
          `no resource "${name}"${perhaps(name, resources)}; its recipe belongs into game/resource/art/`,
        )
    // The framework has defaults that the game replaces.
    for (const [, name = ''] of line.matchAll(skinName))
      if (place.startsWith('game/') && !skins.has(name))
        complain(`no skin "${name}"${perhaps(name, skins)}; it belongs beside its view`)
    for (const [, , module = '', key = ''] of line.matchAll(textKey)) {
      const known = texts.modules.get(module)
      if (known && !known.has(key))
        complain(
          `no text "${module}@${key}"${perhaps(key, known.keys())}; it belongs into game/resource/locate/zh_cn/${module}.json`,
        )
    }
  })
}

/** "box_${icon}_png" as "box_*_png". */
const anyForm = (name: string) => name.replace(/\$\{[^}]*\}/g, '*')

/** "*" stands for any text; a bare ending ("_png") is put to a name elsewhere. */
function exists(name: string, resources: Set<string>): boolean {
  if (resources.has(name) || name.startsWith('_')) return true
  const pattern = new RegExp(`^${name.replaceAll('*', '.+')}$`)
  return name.includes('*') && [...resources].some((each) => pattern.test(each))
}
