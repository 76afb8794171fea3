/*
 * Sends tables through encodeTable and back, plain and enciphered, and feeds the reader broken
 * files; rows under ids are parsed only when touched, so the comparisons and JSON.stringify
 * trigger that reading.
 */
import fc from 'fast-check'
import { expect, it } from 'vitest'
import { decipherText, encipherText } from './cipher'
import { decodeTable, encodeTable, expandTable } from './tableCodec'

const asWritten = { translate: (text: string) => text }
const rows = {
  1: { id: 1, name: 'item@sword', list: [1, 2], texts: ['item@a', 'plain'], more: { id: 5, on: true } },
  2: [{ id: 2 }, { id: 3, name: '剑' }],
}

it.each([undefined, '1a2b3c4d'])('a table comes back from its file, key %s', (key) => {
  const text = encodeTable(rows, key)
  // Without a key the field names stand readable in m; with one, m and d are both enciphered.
  expect(text.includes('name')).toBe(!key)
  expect(decodeTable(text)).toEqual(rows)
  expect(decodeTable(encodeTable([{ id: 1 }], key))).toEqual([{ id: 1 }])
})

it('translates texts at every depth, takes null for an empty record and keeps fields without a name', () => {
  // b is missing from m, so it stays b.
  const file = { m: { a: 'id' }, d: { 1: { a: ['x', { a: 'y' }], b: null } } }
  expect(expandTable(file as any, { translate: (text) => text.toUpperCase() })).toEqual({
    1: { id: ['X', { id: 'Y' }], b: {} },
  })
})

it('any row comes back as it was, however its file is written', () => {
  const key = '1a2b3c4d'
  // An empty record is what tables have in the place of null.
  const expected = (value: unknown) => JSON.parse(JSON.stringify(value), (_, each) => each ?? {})
  const row = fc.dictionary(fc.string(), fc.jsonValue(), { noNullPrototype: true })
  fc.assert(
    fc.property(fc.dictionary(fc.string(), row, { noNullPrototype: true }), fc.nat(2), (table, indent) => {
      // The reader assigns fields plainly, and assigning __proto__ would set the prototype instead
      // of adding a field.
      fc.pre(!JSON.stringify(table).includes('__proto__'))
      const file = JSON.parse(encodeTable(table, key))
      // An indent of 1 or 2 puts spaces and line breaks between the tokens, which encodeTable
      // never writes.
      const text = JSON.stringify(JSON.parse(decipherText(file.d, key)), null, indent)
      expect(expandTable({ ...file, d: encipherText(text, key) }, asWritten)).toEqual(expected(table))
    }),
    { numRuns: 500 },
  )
})

it.each(['{"1":{"a":1}', '{"1":{"a":"x}}', '{"1":{"a" 1}}', '[1 2]', '{"1":-}', '[1]x', ''])(
  'a table that breaks off or holds rubbish is no table: %s',
  (text) => {
    const file = { m: encipherText('{"a":"id"}', '1a2b3c4d'), d: encipherText(text, '1a2b3c4d') }
    // {"1":{"a" 1}} has balanced brackets, so it is skipped without complaint until JSON.stringify
    // asks for row 1.
    expect(() => JSON.stringify(expandTable({ ...file, decode: '1a2b3c4d' }, asWritten))).toThrow()
  },
)
