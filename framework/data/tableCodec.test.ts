import { expect, it } from 'vitest'
import { encipherText } from './cipher'
import { decodeTable, encodeTable, expandTable } from './tableCodec'

const rows = {
  1: { id: 1, name: 'item@sword', list: [1, 2], texts: ['item@a', 'plain'], more: { id: 5, on: true } },
  2: [{ id: 2 }, { id: 3, name: '剑' }],
}

it.each([undefined, '1a2b3c4d'])('a table comes back from its file, key %s', (key) => {
  const text = encodeTable(rows, key)
  expect(text.includes('name')).toBe(!key)
  expect(decodeTable(text)).toEqual(rows)
  expect(decodeTable(encodeTable([{ id: 1 }], key))).toEqual([{ id: 1 }])
})

it('translates texts at every depth, takes null for an empty record and keeps fields without a name', () => {
  const file = { m: { a: 'id' }, d: { 1: { a: ['x', { a: 'y' }], b: null } } }
  expect(expandTable(file as any, (text) => text.toUpperCase())).toEqual({
    1: { id: ['X', { id: 'Y' }], b: {} },
  })
})

it('a large table is read in pieces, and whole where its lines end within rows', () => {
  const key = '1a2b3c4d'
  const text = '第,\n回}'.repeat(99)
  const list = Array.from({ length: 300 }, (_, id) => ({ id, text, more: [{ id: 1 }, { id: 2 }] }))
  const table = Object.fromEntries(list.map((row) => [row.id, row]))
  for (const rows of [list, table]) {
    expect(decodeTable(encodeTable(rows, key))).toEqual(rows)
    const foreign = {
      m: encipherText('{"id":"id","text":"text","more":"more"}', key),
      d: encipherText(JSON.stringify(rows, null, 1), key),
      decode: key,
    }
    expect(decodeTable(JSON.stringify(foreign))).toEqual(rows)
  }
})
