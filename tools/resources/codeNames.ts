/*
 * Walks the TypeScript of the framework, the game and the server and notes each name in it that
 * nothing answers to. Resources, skins, texts, themes and groups are judged line by line against
 * the sets handed in. Skin parts and blocks are gathered over the whole walk and judged after it,
 * since a file may name what a later one supplies. Faults are collected instead of thrown, so one
 * bad name does not end the walk.
 */
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { BlockNames } from './blockNames'
import { type Faults, perhaps } from './faults'
import { allFiles } from './files'
import { root } from './places'
import type { SkinParts } from './skinParts'
import type { Texts } from './texts'

const endings = '(?:png|jpg|mp3|ske_json|fnt|ttf)'
/**
 * The closing quote must equal the opening one. Outside of "${...}" only word characters and "$"
 * fit, so a literal with a slash or a dot is not taken for a resource name.
 */
const named = new RegExp(`(['"\`])([\\w$]*(?:\\$\\{[^}\`]*\\}[\\w]*)*_${endings})\\1`, 'g')
const skinName = /\bskinName\s*[=:]\s*'(\w+)'/g
/** What openers have loaded with a feature. */
const withFeature = /\b(locale|theme|resGroup): '([\w&]+)'/g
const textKey = /(['"`])(\w+)@([\w-]+)\1/g

export interface KnownNames {
  resources: Set<string>
  skins: Set<string>
  texts: Texts
  themes: Set<string>
  groups: Set<string>
}

/** Who has no voice is silent; a recording needs no change of the code. */
const voices = ['npc_*_mp3', 'begin_story_*_mp3']

/** Pictures, movies, sounds, texts, skins, their parts and the server's data that code names must exist. */
export async function checkCodeNames(known: KnownNames, parts: SkinParts, faults: Faults): Promise<void> {
  const blocks = new BlockNames()
  for (const folder of ['framework', 'game', 'server'])
    for (const file of await allFiles(join(root, folder), '.ts')) {
      if (/\.test\.ts$|^resource\//.test(file)) continue
      const source = await readFile(join(root, folder, file), 'utf8')
      blocks.read(`${folder}/${file}`, source)
      // Server code counts only for the blocks; its strings are not held against the client's
      // names.
      if (folder === 'server') continue
      checkNames(`${folder}/${file}`, source, known, faults)
      if (folder === 'game') parts.read(`game/${file}`, source)
    }
  parts.check(faults)
  blocks.check(faults)
}

export function checkNames(
  place: string,
  source: string,
  { resources, skins, texts, themes, groups }: KnownNames,
  faults: Faults,
): void {
  const loaded = { locale: new Set(texts.modules.keys()), theme: themes, resGroup: groups }
  source.split('\n').forEach((line, i) => {
    // Only a line that begins as a comment is passed over; a comment behind code is still
    // searched.
    if (/^\s*(\*|\/\/|\/\*)/.test(line)) return
    const complain = (what: string) => faults.add(place, i + 1, what)
    for (const [, , name = ''] of line.matchAll(named))
      if (!exists(anyForm(name), resources) && !voices.includes(anyForm(name)))
        complain(
          `no resource "${name}"${perhaps(name, resources)}; its recipe belongs into game/resource/art/`,
        )
    // The framework has defaults that the game replaces.
    for (const [, name = ''] of line.matchAll(skinName))
      if (place.startsWith('game/') && !skins.has(name))
        complain(`no skin "${name}"${perhaps(name, skins)}; it belongs beside its view`)
    if (place.startsWith('game/core/openers/'))
      for (const [, kind = '', names = ''] of line.matchAll(withFeature))
        for (const name of names.split('&')) {
          const known = loaded[kind as keyof typeof loaded]
          if (!known.has(name)) complain(`no ${kind} "${name}"${perhaps(name, known)}`)
        }
    for (const [, , module = '', key = ''] of line.matchAll(textKey)) {
      // An unknown module is no fault, because any string such as 'someone@example' has the same
      // shape as a text key.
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
  // Each "*" needs at least one character: "box_*_png" takes box_1_png, but not box__png.
  const pattern = new RegExp(`^${name.replaceAll('*', '.+')}$`)
  return name.includes('*') && [...resources].some((each) => pattern.test(each))
}
