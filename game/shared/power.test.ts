/*
 * Pins down that percentages compound with a cut after each row: 101 becomes 111, then 122, not
 * 121.
 */
import { expect, test } from 'vitest'
import { applyPerBonus } from './power'

test('each row raises whole points, and what is no attribute stays', () => {
  const gems = { atk: 101, def: 1.5, id: 7.5 }
  const rows = [{ atkPer: 10 }, null, { atkPer: 10, hpPer: 50 }]
  expect(applyPerBonus(gems, rows)).toEqual({ atk: 122, def: 1, id: 7.5 })
  expect(gems.atk).toBe(101)
})
