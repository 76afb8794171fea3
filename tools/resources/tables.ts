import { readFile, stat } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { encodeTable, type Table } from '../../framework/data/tableCodec'
import { codeHash, hashOf } from './codeHash'
import type { Faults } from './faults'
import { allFiles, type BuiltFile } from './files'
import { root, sources } from './places'
import { pictures, references, textModules } from './tableRules'
import type { Texts } from './texts'

const chinese = /\p{Script=Han}/u

/** Hands on what stands in `game/shared`: each of its exports is a table. */
const SHARED = 'shared'

/** Large tables of single features: `checkRes` loads them when somebody opens the feature, all others come with the game. */
const LATER = 'later/'

export interface Tables {
  tables: Map<string, Table>
  /** Names of those that are loaded when they are asked for. */
  later: Set<string>
}

/** The config tables: JSON as it stands, or a module whose default export makes the rows. */
export async function readTables(faults: Faults): Promise<Tables> {
  const tables = new Map<string, Table>()
  const later = new Set<string>()
  const folder = join(sources, 'config')
  for (const file of await allFiles(folder)) {
    const path = join(folder, file)
    const name = basename(file).replace(/\.(json|ts)$/, '')
    if (file.startsWith(LATER)) later.add(name)
    try {
      if (file.endsWith('.json')) tables.set(name, JSON.parse(await readFile(path, 'utf8')))
      else if (file.endsWith('.ts')) {
        const { mtimeMs } = await stat(path)
        const module = await import(`${pathToFileURL(path)}?${mtimeMs}`)
        if (name === SHARED) for (const table in module) tables.set(table, module[table])
        else tables.set(name, module.default)
      }
    } catch (error) {
      faults.add(`game/resource/config/${file}`, undefined, (error as Error).message)
    }
  }
  checkReferences(tables, faults)
  return { tables, later }
}

/** Ids that point into other tables must find a row there. */
export function checkReferences(
  tables: Map<string, Table>,
  faults: Faults,
  rules: Record<string, Record<string, string>> = references,
): void {
  for (const [table, fields] of Object.entries(rules)) {
    for (const [path, target] of Object.entries(fields)) {
      const rows = tables.get(target)
      if (!rows || !tables.has(table)) continue
      for (const [id, row] of Object.entries(tables.get(table)!))
        for (const value of valuesAt(row, path.split('.')))
          if (!(String(value) in rows))
            faults.add(
              `game/resource/config/${table}`,
              undefined,
              `row ${id}: ${path} is ${value}, but ${target} has no such row`,
            )
    }
  }
}

/** What has no picture would be shown by that of something unknown. */
export function checkPictures(
  tables: Map<string, Table>,
  resources: Set<string>,
  faults: Faults,
  rules: Record<string, Record<string, string[]>> = pictures,
): void {
  for (const [table, fields] of Object.entries(rules))
    for (const [field, forms] of Object.entries(fields))
      for (const [id, row] of Object.entries(tables.get(table) ?? {})) {
        const [value] = valuesAt(row, [field])
        const names = forms.map((form) => form.replace('*', String(value)))
        if (value === undefined || names.some((name) => resources.has(name))) continue
        faults.add(
          `game/resource/config/${table}`,
          undefined,
          `row ${id}: no picture "${names[0]}"; its recipe belongs into game/resource/art/`,
        )
      }
}

/** Every value at a path; lists are gone through, and a text of ids with commas counts as a list, and what stands behind a bar is their argument. */
function valuesAt(value: any, path: string[]): (string | number)[] {
  if (value === undefined || value === null || value === '') return []
  if (Array.isArray(value)) return value.flatMap((each) => valuesAt(each, path))
  const [field, ...rest] = path
  if (field !== undefined) return valuesAt(value[field], rest)
  if (typeof value !== 'string') return value === 0 ? [] : [value]
  return value
    .split(',')
    .map((id) => id.split('|')[0]!)
    .filter(Boolean)
}

/** Files as the client reads them: short field names, locale keys for texts, enciphered. */
export function tableFiles({ tables, later }: Tables, texts: Texts): BuiltFile[] {
  const codec = codeHash(join(root, 'framework/data/tableCodec.ts'))
  return [...tables].map(([name, table]) => {
    const module = textModules[name] ?? textModules.default!
    const keyed = withKeys(table, (text) => texts.keyFor(module, text))
    const key = hashOf(codec, name, JSON.stringify(keyed))
    return {
      path: `assets/${later.has(name) ? 'later' : 'config'}/${name}.json`,
      key,
      make: () => encodeTable(keyed, hashOf(name).slice(0, 8)),
    }
  })
}

function withKeys(value: any, keyFor: (text: string) => string): any {
  if (typeof value === 'string') return chinese.test(value) && !value.includes('@') ? keyFor(value) : value
  if (Array.isArray(value)) return value.map((each) => withKeys(each, keyFor))
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(Object.entries(value).map(([field, each]) => [field, withKeys(each, keyFor)]))
}
