import { resources } from '../../engine/resource/resourceManager'
import { objects } from '../runtime/objects'
import { getLocale } from './locale'
import { expandTable, isTableFile, type Row, type TableFile } from './tableCodec'

/** Row types by the names of their tables. Each joins where it is written. */
// biome-ignore lint/suspicious/noEmptyInterface: the game's tables fill it.
export interface ConfigTables {}

const tables = new Map<string, any>()

/** Files as they came, for builds that change the language while they run; empty otherwise. */
export const decodeMap = new Map<string, TableFile>()

function expand(file: unknown): any {
  return isTableFile(file) ? expandTable(file, getLocale().forTables) : file
}

/**
 * A config table by resource name ("item_json"), or the row or field at a path in it. The file must be in memory; the
 * first call turns it into plain rows in the current language and lets the file go. A file given directly is expanded
 * on the spot.
 */
export function getConfig<N extends keyof ConfigTables & string>(
  source: `${N}_json`,
  id: number,
): ConfigTables[N] | null
export function getConfig<N extends keyof ConfigTables & string>(
  source: `${N}_json`,
): Record<string, ConfigTables[N]> | null
export function getConfig<T = any>(
  source: string | TableFile | Row,
  path?: string | number | null,
  def?: T,
): T
export function getConfig<T = any>(
  source: string | TableFile | Row,
  path?: string | number | null,
  def?: T,
): T {
  const table = typeof source === 'string' ? openTable(source) : expand(source)
  const value = path == null || path === '' ? table : objects.getValue(table, path)
  return value ?? def ?? null
}

/** It has been read, and needs its file no more. */
export const isTableOpen = (name: string): boolean => tables.has(name)

function openTable(name: string): any {
  const known = tables.get(name)
  if (known) return known
  const file = resources.get(name)
  if (!file) return null
  const table = expand(file)
  tables.set(name, table)
  resources.destroy(name)
  return table
}

/** Expands the tables anew whose files were kept, in the language that now is current. */
export function resetLocaleConfig(): void {
  for (const name of tables.keys()) if (decodeMap.has(name)) tables.set(name, expand(decodeMap.get(name)))
}
