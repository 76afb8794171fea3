/*
 * Checks which stage currentStage picks from the activity table as more thresholds are taken, and
 * that an empty table gives none.
 */
import { expect, test } from 'vitest'
import { activity } from '../../../shared/offers/rows/activity'
import { currentStage } from './stages'

test('a stage stays until all of it is taken, the last one for good', () => {
  const rows = activity.rechargeMonth.list[0]!.detail
  const shown = (...taken: number[]) => {
    const stage = currentStage(rows, taken)!
    return [stage.rows.map(({ value1 }) => value1), stage.prize.value1, stage.taken]
  }
  expect(shown()).toEqual([[6, 30, 68], 98, 0])
  expect(shown(6, 30)).toEqual([[6, 30, 68], 98, 2])
  expect(shown(6, 30, 68)).toEqual([[6, 30, 68], 98, 3])
  // The prize and the first row are taken, but 30 is open. The stage stays, and the count stops at
  // that gap with 1.
  expect(shown(98, 6)).toEqual([[6, 30, 68], 98, 1])
  expect(shown(6, 30, 68, 98)).toEqual([[198, 328], 648, 0])
  expect(shown(6, 30, 68, 98, 198, 328, 648)).toEqual([[198, 328], 648, 2])
  expect(currentStage([], [])).toBeUndefined()
})
