import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { listed } from './checkResource'
import { hashOf } from './codeHash'
import type { BuiltFile } from './files'
import type { ResourceGroup } from './groups'
import { root } from './places'
import { languages } from './texts'

/** What the page asks for by its address, not by name. */
export const byAddress = (path: string) => !path.includes('/')

/** The resource lists in the engine's own form: one for everything, one for each language. */
export function plainLists(files: BuiltFile[], groups: ResourceGroup[]): BuiltFile[] {
  const listOf = (folder: string, groups: ResourceGroup[]) => {
    const resources = files
      .filter(
        ({ path }) => !byAddress(path) && (folder ? path.startsWith(folder) : !path.startsWith('locate/')),
      )
      .map(({ path, grid }) => ({
        ...listed(path),
        url: path.slice(folder.length),
        ...(grid && { scale9grid: grid }),
      }))
    return jsonFile(`${folder}default.res.json`, {
      groups: groups.map(({ name, keys }) => ({ name, keys: keys.join() })),
      resources,
    })
  }
  return [listOf('', groups), ...languages.map((language) => listOf(`locate/${language}/`, []))]
}

export function jsonFile(path: string, value: unknown): BuiltFile {
  const content = JSON.stringify(value)
  return { path, key: hashOf(content), make: () => content }
}

/** The lists under their plain names, and under names that never change their content, which the version file tells. */
export function publish(lists: BuiltFile[]): BuiltFile[] {
  const named = lists.map((list) => ({ ...list, path: list.path.replace('res.', `res.${list.key}.`) }))
  return [...lists, ...named, versionFile(lists)]
}

/** What a packed client knows about itself: the versions in its list files' names, and the one it shows. */
function versionFile(lists: BuiltFile[]): BuiltFile {
  const { version } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'))
  const versionOf = (folder: string) => lists.find(({ path }) => path === `${folder}default.res.json`)!.key
  const lines = {
    resVer: versionOf(''),
    ...Object.fromEntries(languages.map((language) => [`${language}Ver`, versionOf(`locate/${language}/`)])),
    version,
    codeVer: version,
  }
  const content = Object.entries(lines)
    .map(([name, value]) => `${name}=${value}\n`)
    .join('')
  return { path: 'gameVersion.txt', key: hashOf(content), make: () => content }
}
