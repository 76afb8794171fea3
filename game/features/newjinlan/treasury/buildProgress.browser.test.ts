/*
 * Checks the bar's uneven scale. With a maximum of 80 each quarter is worth 20, so 300, halfway
 * from 200 to 400, gives 50.
 */
import { expect, test } from 'vitest'
import { JinLanBuildProgress } from './buildProgress'

test('each quarter of the bar stands for more than the one before', () => {
  const bar = Object.assign(new JinLanBuildProgress(), { maximum: 80 })
  const at = (amount: number) => {
    bar.setRealValue(amount)
    return bar.value
  }
  expect([0, 50, 100, 300, 600, 800, 1000].map(at)).toEqual([0, 10, 20, 50, 70, 80, 80])
})
