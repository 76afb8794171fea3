import { readFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import type { Faults } from './faults'
import { allFiles, type BuiltFile } from './files'
import { jsonFile } from './lists'
import { root } from './places'

interface RouteRow {
  /** The server module that answers, and the member there. */
  c: string
  m: string
  name?: string
  /** Kinds of the parameters that it reads. */
  params?: Record<string, string>
}

/** What each request to the game server is and takes, for operators and their tools; the client itself never reads it. */
export async function routeTable(faults: Faults): Promise<BuiltFile> {
  const folder = join(root, 'server/routes')
  const rows: Record<string, RouteRow> = {}
  for (const file of await allFiles(folder, '.ts'))
    if (!file.includes('.test.')) {
      const own = readRoutes(basename(file, '.ts'), await readFile(join(folder, file), 'utf8'))
      for (const route in own)
        if (rows[route])
          faults.add(
            `server/routes/${file}`,
            undefined,
            `"${route}" is answered by ${rows[route].c}.ts as well`,
          )
      Object.assign(rows, own)
    }
  const table = jsonFile('route.json', rows)
  return { ...table, path: `route.${table.key.slice(0, 8)}.json` }
}

const member = /^ {2}(?:\/\*\* (.+) \*\/\n {2})?'(\w+\.\w+)': /gm

export function readRoutes(module: string, source: string): Record<string, RouteRow> {
  const found = [...source.matchAll(member)]
  return Object.fromEntries(
    found.map((match, i) => {
      const [, name, route = ''] = match
      const body = source.slice(match.index, found[i + 1]?.index)
      const params = [...body.matchAll(/params\.(\w+)\('(\w+)'/g)].map(([, kind, field]) => [field, kind])
      const row = {
        c: module,
        m: route,
        ...(name && { name }),
        ...(params.length && { params: Object.fromEntries(params) }),
      }
      return [route, row]
    }),
  )
}
