/*
 * Checks which lines of a suit are coloured as reached, using bare members that have nothing but a
 * level and a highest level.
 */
import { beforeAll, expect, test } from 'vitest'
import type { ArmBookModel } from '../../../models/arm/armBookModel'
import { playTypical, useGrowthTables } from '../../../models/testing'
import { colours, suitLines } from './texts'

beforeAll(() => {
  useGrowthTables()
  playTypical(1)
})

const friends = 2
const member = (lv: number, maxLv = 5) => ({ lv, maxLv }) as ArmBookModel

// Levels 5, 3 and 4 reach star 3, so the line for 5 stays grey. A member that ends at 4 turns the
// last line into star 4.
test.each([
  ['that its weakest member has reached', [5, 3, 4].map((lv) => member(lv)), [true, true, false]],
  ['up to the last star that all can reach', [member(4, 4), member(5), member(5)], [true, true, true]],
  ['and nothing while one is missing', [member(0), member(5), member(5)], [false, false, false]],
])('a suit gives what belongs to the star %s', (_, members, reached) => {
  const lines = suitLines(friends, members, 0)
  expect(lines.map(({ color }) => color === colours.reached)).toEqual(reached)
})
