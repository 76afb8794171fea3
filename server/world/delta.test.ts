/*
 * Checks deltas by applying them: random states are compared, the result is merged into a copy of
 * the old state, and that must give the new one. `difference` starts from one known state,
 * `settling` from several possible ones. A last example pins the exact keys.
 */
import fc from 'fast-check'
import { expect, test } from 'vitest'
import { merge, unordered } from '../testing/merge'
import { difference, settling } from './delta'

type Fields = Record<string, any>

/**
 * The mix reaches each way of telling a change: `sc` travels as an amount, ids index lists, and a
 * dot or leading "@" forces the whole record to be set.
 */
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
      // Through JSON, as data travels; no difference at all merges as an empty delta.
      merge(target, JSON.parse(JSON.stringify(difference(before, after) ?? {})))
      // Order is left out because list deltas remove by id and append at the end.
      expect(unordered(target)).toEqual(unordered(after))
    }),
    { numRuns: 2000 },
  )
})

test('from whichever of several states, the client is led to the new one', () => {
  fc.assert(
    fc.property(fc.array(state, { minLength: 1, maxLength: 3 }), state, (states, after) => {
      const delta = JSON.parse(JSON.stringify(settling(states, after) ?? {}))
      for (const target of structuredClone(states) as Fields[]) {
        merge(target, delta)
        expect(target).toEqual(after)
      }
      // With no state to compare, every field has to be set.
      expect(Object.keys(settling([], after) ?? {})).toHaveLength(Object.keys(after).length)
    }),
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
