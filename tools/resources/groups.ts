import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Drawing } from './art'
import { type Faults, perhaps } from './faults'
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
  return [...paths.keys()].filter((name) => isLike(name, member))
}

/** "*" stands for any text. */
export function isLike(name: string, pattern: string): boolean {
  return new RegExp(`^${pattern.replaceAll('*', '.*')}$`).test(name)
}
