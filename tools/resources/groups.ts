import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Drawing } from './art'
import { type Faults, perhaps } from './faults'
import type { BuiltFile } from './files'
import { sources } from './places'

export interface ResourceGroup {
  name: string
  keys: string[]
}

/**
 * Resources that are loaded together. game/resource/groups.json names each group's members: resource names, with "*"
 * for any text, or "folder/" for everything in a folder of the assets; they load in this order. The pictures of a recipe file are a group by
 * themselves, unless one of that name is described there.
 */
export async function readGroups(
  paths: Map<string, string>,
  drawings: Drawing[],
  faults: Faults,
): Promise<ResourceGroup[]> {
  const described: Record<string, string[]> = JSON.parse(await readFile(join(sources, 'groups.json'), 'utf8'))
  const groups = new Map(
    Object.entries(described).map(([name, members]) => [
      name,
      members.flatMap((member) => {
        const found = membersLike(member, paths)
        if (!found.length)
          faults.add(
            'game/resource/groups.json',
            undefined,
            `${name}: no resource is "${member}"${perhaps(member, paths.keys())}`,
          )
        return found
      }),
    ]),
  )
  const files = new Set(drawings.map(({ file }) => file))
  for (const { feature, file } of drawings) {
    if (described[feature]?.length || !/\.(png|jpg)$/.test(file) || /_tex\.png$/.test(file)) continue
    // A font that outlived its picture would show nothing: they come and go together.
    const font = file.replace(/png$/, 'fnt')
    const member = files.has(font) ? font : file
    groups.set(feature, [...(groups.get(feature) ?? []), member.replace(/\.(\w+)$/, '_$1')])
  }
  return [...groups].map(([name, keys]) => ({ name, keys: [...new Set(keys)] }))
}

function membersLike(member: string, paths: Map<string, string>): string[] {
  if (member.endsWith('/'))
    return [...paths].filter(([, path]) => path.startsWith(`assets/${member}`)).map(([name]) => name)
  const like = patternOf([member])
  return [...paths.keys()].filter((name) => like.test(name))
}

/** As players come upon them: in the order of the groups, then what is in none. */
export function inOrder(files: BuiltFile[], groups: ResourceGroup[]): BuiltFile[] {
  const places = new Map<string, number>()
  for (const name of groups.flatMap(({ keys }) => keys)) if (!places.has(name)) places.set(name, places.size)
  const placeOf = ({ path, names = [] }: BuiltFile) =>
    path.startsWith('locate/')
      ? places.size
      : Math.min(places.size, ...names.map((name) => places.get(name) ?? places.size))
  const placed = files.map((file) => ({ file, place: placeOf(file) }))
  return placed.sort((a, b) => a.place - b.place).map(({ file }) => file)
}

/** What is like one of these names, where "*" stands for any text. */
export const patternOf = (names: string[]) => new RegExp(`^(?:${names.join('|').replaceAll('*', '.*')})$`)
