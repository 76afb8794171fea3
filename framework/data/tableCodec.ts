import { decipherBase64, decipherText, encipherText } from './cipher'
import { type TableLanguage, TableReader } from './tableReader'

export type Row = Record<string, any>

/** By row id, one row or several; or a plain list of rows. */
export type Table = Record<string, Row | Row[]> | Row[]

/**
 * A config table as it is shipped: rows under short keys, the map from short key to field name, and in an enciphered
 * file both as texts beside their key.
 */
export interface TableFile {
  m: Record<string, string> | string
  d: Table | string
  decode?: string
}

export function isTableFile(value: unknown): value is TableFile {
  return typeof value === 'object' && value !== null && 'm' in value && 'd' in value
}

/** Rows with their real field names, in the given language. */
export function expandTable({ m, d, decode }: TableFile, language: TableLanguage): Table {
  const names = decode ? JSON.parse(decipherText(m as string, decode)) : m
  // Rows are read from these bytes for as long as some are left.
  const bytes = decode
    ? decipherBase64(d as string, decode).slice()
    : new TextEncoder().encode(JSON.stringify(d))
  return new TableReader(bytes, names, language).read()
}

/** The file of a table; with a key (eight characters) an enciphered one. */
export function encodeTable(rows: Table, key?: string): string {
  const shortKeys = new Map<string, string>()

  function shorten(value: any): any {
    if (Array.isArray(value)) return value.map(shorten)
    if (typeof value !== 'object' || value === null) return value
    return Object.fromEntries(Object.entries(value).map(([name, field]) => [shortKey(name), shorten(field)]))
  }
  function shortKey(name: string): string {
    let short = shortKeys.get(name)
    if (!short) shortKeys.set(name, (short = letters(shortKeys.size)))
    return short
  }

  const data = Array.isArray(rows)
    ? rows.map(shorten)
    : Object.fromEntries(Object.entries(rows).map(([id, row]) => [id, shorten(row)]))
  const names = Object.fromEntries([...shortKeys].map(([name, short]) => [short, name]))
  if (!key) return JSON.stringify({ m: names, d: data })
  return JSON.stringify({
    m: encipherText(JSON.stringify(names), key),
    d: encipherText(JSON.stringify(data), key),
    decode: key,
  })
}

/** The rows of a table file, its locale keys as they stand. */
export function decodeTable(text: string): Table {
  const file = JSON.parse(text)
  return isTableFile(file) ? expandTable(file, { translate: (text) => text }) : (file as Table)
}

/** a … z, aa, ab, … */
function letters(index: number): string {
  const rest = Math.floor(index / 26)
  return (rest ? letters(rest - 1) : '') + String.fromCharCode(97 + (index % 26))
}
