/*
 * Checks the arithmetic of the list: its range, where a throw stops, and how large items are
 * drawn.
 */
import { expect, test } from 'vitest'
import { extentOf, positionOf, scaleOf, stopOf } from './scrolling'

/**
 * Just room for three items: 3 * 400 - 2 * 50 = 1100, so the margin is 0.
 */
const height = 1100
const extent = extentOf(height, 12)
const at = (index: number) => positionOf(index, extent)
/**
 * The last of the twelve is locked and can't be a stop.
 */
const isOpen = Array.from({ length: 12 }, (_, index) => index < 11)

test('three items fill the window, and fewer stand in its middle', () => {
  expect([extentOf(height, 3).most, extentOf(height, 1).most, extentOf(1300, 3)]).toEqual([
    0,
    0,
    { height: 1300, margin: 100, most: 0 },
  ])
})

test.each([
  ['settles on the next one down the list', at(4) - 30, at(4) - 90, at(4)],
  ['stays when it is let go on one', at(5), at(5), at(5)],
  ['stops above its target on the way up, not at the top', at(3) + 40, at(9), at(3)],
  ['never stops at what is locked', at(10) + 20, at(9), at(10) + 20],
])('a throw %s', (_how, target, from, stop) => {
  expect(stopOf(target, from, isOpen, extent)).toBe(stop)
})

test('the item in the middle has its full size, those around it less', () => {
  const scales = [4, 5, 6].map((index) => scaleOf(index, at(5), height))
  // With item 5 in the middle, its neighbours stand 350 away, right on the bounds where shrinking
  // reaches its least size.
  expect(scales).toEqual([0.75, 1, 0.85])
})
