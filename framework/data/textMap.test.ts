import { expect, it } from 'vitest'
import { TextMap } from './textMap'

it('finds every text while it grows, and keeps the first of a key', () => {
  const map = new TextMap()
  const keys = Array.from({ length: 5000 }, (_, i) => `模块@${i}`)
  for (const key of keys) map.add(key, `text of ${key}`)
  for (const key of keys) map.add(key, 'another')
  expect(keys.filter((key) => map.get(key) !== `text of ${key}`)).toEqual([])
  expect([map.get(''), map.get('模块@5000')]).toEqual([undefined, undefined])
})
