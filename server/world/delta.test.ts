import fc from 'fast-check'
import { expect, test } from 'vitest'
import { difference } from './delta'

type Fields = Record<string, any>

/** The client's merge rules, written down apart from everything that makes deltas. */
function merge(target: any, delta: any): void {
  if (!target || !String(JSON.stringify(delta)).includes('{')) return
  for (const [key, value] of Object.entries<any>(delta)) {
    const [form, field, ...rest] = key.split('_')
    if (!key.startsWith('@')) {
      if (String(JSON.stringify(value)).includes('{')) {
        if (Object.hasOwn(target, key)) merge(target[key], value)
      } else target[key] = typeof value === 'number' ? target[key] + value : value
    } else if (key === '@a') target.push(...value)
    else if (key.startsWith('@s.')) target[key.slice(3)] = value
    else if (key.startsWith('@d.')) delete target[key.slice(3)]
    else if (rest.length === 1 && Array.isArray(target)) {
      const at = target.findIndex((item: Fields) => String(item[field!]) === rest[0]!.slice(1))
      if (at >= 0 && form === '@d') target.splice(at, 1)
      else if (at >= 0) merge(target[at], value)
    }
  }
}

/** Where "@a" puts records is the client's choice, so lists of records are compared without order. */
function unordered(value: any): any {
  if (Array.isArray(value)) {
    const items = value.map(unordered)
    return items.every((item) => typeof item === 'object')
      ? items.sort((a, b) => (JSON.stringify(a) < JSON.stringify(b) ? -1 : 1))
      : items
  }
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(
    Object.keys(value)
      .sort()
      .map((key) => [key, unordered(value[key])]),
  )
}

const name = fc.constantFrom('sc', 'lv', 'num', 'cId', 'id', 'info', 'l', 'a.b', '@x', 'a_b')
const scalar = fc.oneof(
  fc.integer({ min: -99, max: 99 }),
  fc.constantFrom('', '5', 'a_b', 'object', '@a'),
  fc.boolean(),
  fc.constant(null),
)
const item = fc.record(
  { cId: fc.integer({ min: 1, max: 6 }), num: fc.integer({ min: 0, max: 3 }) },
  { requiredKeys: ['cId'] },
)
const value = fc.letrec((tie) => ({
  any: fc.oneof(
    { maxDepth: 3 },
    scalar,
    fc.array(scalar, { maxLength: 3 }),
    fc.uniqueArray(item, { selector: (i) => i.cId, maxLength: 5 }),
    fc.array(tie('record'), { maxLength: 3 }),
    tie('record'),
  ),
  record: fc.dictionary(name, tie('any'), { maxKeys: 5 }),
}))
const state = fc.dictionary(fc.constantFrom('sc', 'lv', 'info', 'l', 'bag'), value.any, { maxKeys: 5 })

test('a delta turns the old state into the new one', () => {
  fc.assert(
    fc.property(state, state, (before, after) => {
      const target = structuredClone(before) as Fields
      merge(target, JSON.parse(JSON.stringify(difference(before, after) ?? {})))
      expect(unordered(target)).toEqual(unordered(after))
    }),
    { numRuns: 2000 },
  )
})

test('a repeatable delta leads there as well when some of it had arrived before', () => {
  fc.assert(
    fc.property(state, state, (before, after) => {
      const target = structuredClone(before) as Fields
      merge(target, JSON.parse(JSON.stringify(difference(before, after, true) ?? {})))
      merge(target, JSON.parse(JSON.stringify(difference(before, after, true) ?? {})))
      expect(unordered(target)).toEqual(unordered(after))
    }),
    { numRuns: 2000 },
  )
})

test('what the game changes most is said as its clients expect it', () => {
  const before = {
    i: { sc: 100, lv: 30 },
    l: [
      { cId: 172, num: 3 },
      { cId: 9, num: 1 },
    ],
  }
  const after = {
    i: { sc: 150, lv: 31 },
    l: [
      { cId: 172, num: 9 },
      { cId: 5, num: 1 },
    ],
  }
  expect(difference(before, after)).toEqual({
    i: { sc: 50, '@s.lv': 31 },
    l: { '@d_cId_@9': 1, '@f_cId_@172': { '@s.num': 9 }, '@a': [{ cId: 5, num: 1 }] },
  })
})
