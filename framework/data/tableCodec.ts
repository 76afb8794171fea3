import { decipherText, encipherText } from './cipher'
import { readRows, writeRows } from './tableText'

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

/** Rows with their real field names; every text goes through `translate` once. */
export function expandTable(file: TableFile, translate: (text: string) => string): Table {
  const { m, d, decode } = file
  const names = new Map<string, string>(
    Object.entries(decode ? JSON.parse(decipherText(m as string, decode)) : m),
  )
  const unknown = new Set<string>()

  function expand(value: any): any {
    if (typeof value === 'string') return translate(value)
    if (typeof value !== 'object') return value
    if (Array.isArray(value)) return value.map(expand)
    const row: Row = {}
    for (const key in value) {
      const name = names.get(key)
      if (name === undefined) unknown.add(key)
      const field = value[key]
      // Most fields are numbers, which need no call.
      row[name ?? key] = typeof field === 'number' ? field : expand(field)
    }
    return row
  }

  function expandRows(rows: Table): Table {
    if (Array.isArray(rows)) return rows.map(expand)
    const expanded: Record<string, Row> = {}
    for (const id in rows) expanded[id] = expand(rows[id])
    return expanded
  }

  const table = decode ? readRows(d as string, decode, expandRows) : expandRows(d as Table)
  if (unknown.size) console.warn(`Table fields without a name: ${[...unknown].join(', ')}`)
  return table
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
    d: encipherText(writeRows(data), key),
    decode: key,
  })
}

/** The rows of a table file, its locale keys as they stand. */
export function decodeTable(text: string): Table {
  const file = JSON.parse(text)
  return isTableFile(file) ? expandTable(file, (value) => value) : (file as Table)
}

/** a … z, aa, ab, … */
function letters(index: number): string {
  const rest = Math.floor(index / 26)
  return (rest ? letters(rest - 1) : '') + String.fromCharCode(97 + (index % 26))
}
