import { decipherBase64 } from './cipher'
import type { Table } from './tableCodec'

/** Texts up to this size are quick to make; a table's megabyte in one piece takes longer than reading its rows. */
const pieceSize = 60000
const [comma, newline] = [44, 10]

/** JSON with every row on a line of its own, which is where a large table can be cut. */
export function writeRows(table: Table): string {
  if (Array.isArray(table)) return `[${table.map((row) => JSON.stringify(row)).join(',\n')}]`
  const rows = Object.entries(table).map(([id, row]) => `${JSON.stringify(id)}:${JSON.stringify(row)}`)
  return `{${rows.join(',\n')}}`
}

/** `convert` gets the rows a piece at a time, so that what it drops is gone before it costs memory. */
export function readRows(text: string, key: string, convert: (rows: Table) => Table): Table {
  const bytes = decipherBase64(text, key)
  const decoder = new TextDecoder('utf-8', { fatal: true })
  const read = (from: number, to: number) => decoder.decode(bytes.subarray(from, to))
  try {
    const [open, close] = [read(0, 1), read(bytes.length - 1, bytes.length)]
    const pieces: Table[] = []
    for (let from = 1; from < bytes.length; ) {
      const to = endOfRow(bytes, from + pieceSize)
      pieces.push(convert(JSON.parse(open + read(from, to) + close)))
      from = to + 1
    }
    return open === '[' ? pieces.flat() : Object.assign({}, ...pieces)
  } catch {
    // Written by another hand, lines may end within a row, which no piece survives.
    return convert(JSON.parse(read(0, bytes.length)))
  }
}

function endOfRow(bytes: Uint8Array, at: number): number {
  for (let end = bytes.indexOf(newline, at); end > 0; end = bytes.indexOf(newline, end + 1))
    if (bytes[end - 1] === comma) return end - 1
  return bytes.length - 1
}
