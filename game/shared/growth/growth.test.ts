/*
 * Holds growthOf to a curve of power by level over the written rows, then pins the rounding and
 * capping of single formulas with small made-up rows.
 */
import { expect, test } from 'vitest'
import { bookAdd } from './book'
import { pieceValue, strengthValue } from './equipment'
import { growthOf } from './growth'
import type { GrowthRows } from './growthRows'
import type { BookRecord } from './holdings'
import { booty } from './rows/booty'
import { writtenRows } from './rows/tables'
import { typical } from './typical'

test.each([
  [1, 270],
  [10, 2600],
  [20, 5900],
  [30, 11_000],
  [50, 25_000],
  [100, 80_000],
  [200, 177_000],
])('who plays with sense has at level %i a power of about %i', (lv, power) => {
  const { fp, modules } = growthOf(typical(lv), writtenRows)
  // Relative, so level 1 may miss 270 by less than 21.6.
  expect(Math.abs(fp / power - 1)).toBeLessThan(0.08)
  // Panels cut each piece to whole points, so all of them together may show a little less.
  const shown = Object.values(modules).reduce((sum, module) => sum + module.fp, 0)
  expect(fp - shown).toBeGreaterThanOrEqual(0)
  expect(fp - shown).toBeLessThan(150)
})

test('the order of the arithmetic decides about a point', () => {
  const only: GrowthRows = {
    ...writtenRows,
    row: (table) => (table === 'equip' ? { atk: 101 } : undefined) as never,
  }
  const piece = { cId: 1, eId: 1 }
  expect(pieceValue('atk', { ...piece, coe: 150 }, only)).toBe(151)
  // 25.25 is cut to 25 before the mastery's factor; uncut, it would give 29.
  expect(pieceValue('atk', { ...piece, coe: 25 }, only, { masterPer: 16 })).toBe(28)
  // 12.625 is cut to 12, then 13.2 to 13.
  expect(strengthValue(101, 1250, 10)).toBe(13)
})

test('a treasure grows with its counter up to what its stars allow', () => {
  const row = { ...booty[140410]!, skillTypeValue: 3, lv: [{ lv: 1, need: 1, cost: 1, value: '2|10' }] }
  const entry: BookRecord = { id: 1, lv: 1, num: 0, special: 13, skip: 5, todayNum: 0 }
  // Four whole steps of 3 fit into 13, each adding 2.
  expect(bookAdd(entry, row)).toEqual({ add: 8, cost: 13 })
  // 23 − 5 = 18 makes six steps, worth 12, which the cap cuts to 10; cost stays uncut.
  expect(bookAdd(entry, row, 1, 23)).toEqual({ add: 10, cost: 18 })
  // An entry not activated adds nothing, even when a star is passed.
  expect(bookAdd({ ...entry, lv: 0 }, row, 1)).toEqual({ add: 0, cost: 0 })
})
