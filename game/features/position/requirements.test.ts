/*
 * Checks the listed needs and the count of met ones against real position rows.
 */
import { expect, test } from 'vitest'
import { setTable, useTexts } from '../../core/testing'
import { groupPosition } from '../../shared/growth/rows/groupPosition'
import type { UserRecord } from '../../shared/userRecord'
import { countMet, requirementsOf } from './requirements'

test('what a position does not ask for is met, and the weapon counts by its masteries', () => {
  useTexts()
  // Grades 6, 12 and 18 begin tiers 1, 2 and 3; anything lower is tier 0.
  setTable('shenbing_master', { 6: {}, 12: {}, 18: {} })
  const reached = { lv: 20, cardAc: 1, arm: 5, equipMaster: 1 } as UserRecord
  const shown = (pos: number) => {
    const list = requirementsOf(groupPosition[pos]!, reached)
    return [list.map(({ key, up, value }) => `${key} ${up}/${value}`), countMet(list)]
  }
  // One of the three needs is short, and 4 - 1 leaves 3 met.
  expect(shown(1)).toEqual([['lv 20/20', 'skill 1/1', 'equip 1/2'], 3])
  expect(shown(3)).toEqual([['lv 20/46', 'skill 1/3', 'shenbinglv 0/2', 'equip 1/5'], 0])
})
