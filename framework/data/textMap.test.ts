/*
 * Checks TextMap by itself and through TableReader, which tries the text expected next before it
 * searches by hash.
 */
import { expect, it } from 'vitest'
import { TableReader } from './tableReader'
import { TextMap } from './textMap'

it('finds every text while it grows, and keeps the first of a key', () => {
  const map = new TextMap()
  // The 1024 places double whenever more than half are taken, so 5000 keys make them grow four
  // times.
  const keys = Array.from({ length: 5000 }, (_, i) => `模块@${i}`)
  for (const key of keys) map.add(key, `text of ${key}`)
  for (const key of keys) map.add(key, 'another')
  expect(keys.filter((key) => map.get(key) !== `text of ${key}`)).toEqual([])
  expect([map.get(''), map.get('模块@5000')]).toEqual([undefined, undefined])
})

it('tables get their texts in any order, and no other whose key begins alike', () => {
  const map = new TextMap()
  for (const key of ['m@a', 'm@ab', 'm@b', '模@c', 'm@c', 'm@d', 'm@e']) map.add(key, key.toUpperCase())
  const read = (keys: string[]) =>
    new TableReader(
      new TextEncoder().encode(JSON.stringify(keys)),
      {},
      { texts: map, translate: (key) => map.get(key) ?? key },
    ).read()
  // In the second order m@a is expected first and matches the start of m@ab, but no quote follows,
  // so the hash decides.
  const orders = [
    'm@a m@ab m@b',
    'm@ab m@a m@abc',
    'm@c m@a m@d m@a m@e m@f',
    'm@e m@d m@c m@d m@e',
    'm@ 模@c m@c',
  ]
  for (const keys of orders.map((order) => order.split(' ')))
    expect(read(keys)).toEqual(keys.map((key) => map.get(key) ?? key))
})
