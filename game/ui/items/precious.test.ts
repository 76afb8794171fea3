/*
 * Checks which items gleam by themselves, over pairs that lie on both sides of a limit, such as
 * equipment of quality 5 and 6 or a treasure of quality 3 and 4.
 */
import { beforeAll, expect, test } from 'vitest'
import { useTexts } from '../../core/testing'
import { playTypical, useGrowthTables } from '../../models/testing'
import { ItemType } from '../../shared/itemKinds'
import { isPrecious } from './precious'
import { PropItemSource } from './propItemData'

beforeAll(() => {
  useTexts()
  useGrowthTables()
  playTypical(10)
})

const { consumables, equip, armSkin } = ItemType
const { FIRST_RECHARGE_PANEL } = PropItemSource

// Chips stay plain even at quality 10, because the answer for treasures comes before the general
// rule for orange.
test.each([
  ['a common item', false, 101, 100, 2],
  ['an orange one', true, 505, consumables, 8],
  ['one that was made finer', true, 101, 100, 9],
  ['golden equipment', true, 20134, equip, 6],
  ['purple equipment', false, 20134, equip, 5],
  ['a skin of the weapon', true, 80112, armSkin, 1],
  ['a costume', true, 230002, consumables, 2],
  ['a purple treasure', true, 140601, 64, 4],
  ['a plain treasure', false, 140601, 64, 3],
  ['its chips, however fine', false, 141601, 64, 10],
  ['the one that always is', true, 975, 0, 0],
])('%s gleams: %s', (_name, gleams, id, type, quality) => {
  expect(isPrecious({}, id, type, quality)).toBe(gleams)
})

// This source swaps the lists: 975 gleams elsewhere but not here.
test('among the first rewards only the best gleam by themselves', () => {
  const source = FIRST_RECHARGE_PANEL
  expect([975, 120024].map((id) => isPrecious({ source }, id, 0, 0))).toEqual([false, true])
})
