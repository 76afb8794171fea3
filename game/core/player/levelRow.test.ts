/*
 * Checks which row `getLevelRow` falls back to when the table has gaps or the level is no usable
 * number.
 */
import { expect, test } from 'vitest'
import { setTable } from '../testing'
import { getLevelRow } from './levelRow'

test('every level has a row, also one that the table does not know', () => {
  setTable('level', { 1: { id: 1 }, 2: { id: 2 }, 9: { id: 9 } })
  // 5 falls back to 2 and 10 to 9; 0 and NaN are read as 1, and -1 finds nothing below it and
  // takes the first row.
  const ids = [2, 5, 10, 0, -1, Number.NaN, undefined as never].map((lv) => getLevelRow('level_json', lv).id)
  expect(ids).toEqual([2, 2, 9, 1, 1, 1, 1])
})
