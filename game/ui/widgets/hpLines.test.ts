/*
 * Checks how the bar catches up with a new value, with figures that follow from a line of 250
 * health over 200 pixels.
 */
import { expect, test } from 'vitest'
import { HpLines } from './hpLines'

/** Four lines of 250 each, 200 pixels wide. */
function lines(...values: number[]): HpLines {
  const bar = new HpLines()
  for (const value of values) bar.set(value, 1000, 4, 200)
  return bar
}

test('a loss within a line shows at once and runs out behind it', () => {
  const bar = lines(1000, 900)
  // The least slow speed counts here: 0.1 * 250 / 200 = 0.125 health a millisecond, so 500 ms take
  // the trail from 1000 to 937.5.
  expect(bar.pass(500)).toBe(false)
  expect([bar.front, bar.trail]).toEqual([900, 937.5])
  expect(bar.shown).toEqual({ whole: 3, part: expect.closeTo(0.6), lost: expect.closeTo(0.75), count: 4 })
  expect(bar.pass(300)).toBe(true)
  expect(bar.shown).toMatchObject({ lost: expect.closeTo(0.6) })
})

test('a greater loss is run through line by line, in about a second', () => {
  const bar = lines(1000, 0)
  // At 1.25 health a millisecond the steps leave 1000, 687.5, 375, 62.5 and 0.
  const counts = [0, 250, 250, 250, 250].map((ms) => {
    bar.pass(ms)
    return bar.shown.count
  })
  expect(counts).toEqual([4, 3, 2, 1, 0])
  expect(bar.shown).toEqual({ whole: 0, part: 0, lost: 0, count: 0 })
})

test('what is seen first moves nowhere, and any health at all is one percent', () => {
  expect(lines(500).pass(0)).toBe(true)
  expect(lines(500).shown).toEqual({ whole: 2, part: 0, lost: 0, count: 2 })
  expect([lines(4), lines(0), lines(999)].map(({ percent }) => percent)).toEqual([1, 0, 99])
  // Negative time counts as none, so the front stays at 600.
  expect(lines(600, 600, 900).pass(-50)).toBe(false)
})
