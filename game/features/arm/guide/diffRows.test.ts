/*
 * Checks diffRows on a list with added, removed, kept and moved rows, and on an unchanged one.
 */
import { expect, test } from 'vitest'
import { diffRows } from './diffRows'

test('rows are told apart by what stands in them', () => {
  expect(diffRows([1, 2, 3, 4], [1, 4, 5, 2])).toEqual({
    added: [2],
    removed: [2],
    kept: [0],
    moved: [
      [3, 1],
      [1, 3],
    ],
  })
  expect(diffRows([7], [7])).toEqual({ added: [], removed: [], moved: [], kept: [0] })
})
