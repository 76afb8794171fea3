/*
 * Checks which recipes the bag offers, in what order, and when materials or tokens suffice. The
 * formula table is extended with two made-up recipes, one hidden and one whose product is no item,
 * and every test fills the cache blocks that the helper reads.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { setTable } from '../../core/testing'
import { gemId } from '../../shared/growth/ids'
import { formula } from '../../shared/growth/rows/formula'
import { token } from '../../shared/growth/rows/token'
import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import { playTypical, useGrowthTables } from '../testing'
import { HechengHelper } from './hechengHelper'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

/**
 * The first two are keys of the made-up recipes; 505 is used below as the material of the hidden
 * one.
 */
const [hidden, stray, material] = [9_000_001, 9_000_002, 504]
useGrowthTables()
setTable('token', token)
setTable('formula', {
  ...formula,
  [hidden]: { id: 1004, isShow: 0, formula: [{ id: 1004, propId: 505, num: 1 }] },
  [stray]: { id: stray, isShow: 1, formula: [{ id: stray, propId: material, num: 1 }] },
})

const bag = (items: Record<number, number>) =>
  cache.set('Bag.getList', { l: Object.entries(items).map(([cId, num]) => ({ cId: Number(cId), num })) })

beforeEach(() => {
  playTypical(60)
  // Gems are refused while their feature is closed, so all gates are opened here and closed again
  // only where that is tested.
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(true)
})

test('a page has six full rows at least, and what can be made now comes first among gems', () => {
  bag({ [gemId('def', 4)]: 3 })
  const gems = HechengHelper.getPropList(ItemEffectType.gem)
  const ids = gems.flat().map((recipe) => recipe?.id)
  // Three gems of level 4 make def 5 ready, which puts it ahead of the lower grades; the rest
  // follow by quality, then id.
  expect([gems.length, ids.slice(0, 3)]).toEqual([15, [gemId('def', 5), gemId('atk', 2), gemId('def', 2)]])
  const others = HechengHelper.getPropList(-1)
  // Empty places fill the page up to 18, which gives six rows of three.
  expect([others.length, others.every(({ length }) => length === 3)]).toEqual([6, true])
  expect(HechengHelper.getPropList(ItemEffectType.tupo).flat().some(Boolean)).toBe(false)
  const tokens = HechengHelper.getPropListByType(ItemType.token).flat()
  expect(tokens.find(Boolean)).toMatchObject({ quality: expect.any(Number) })
})

test('an item tells that something can be made of it, unless the recipe is hidden', () => {
  const complain = vi.spyOn(console, 'error').mockImplementation(() => {})
  bag({ [gemId('atk', 1)]: 2, [gemId('atk', 2)]: 3, 505: 9 })
  // Two gems are too few and three suffice. Nothing listed takes 505, so nine of it do not help,
  // and only this lookup reaches the complaint about the stray recipe.
  const answers = [gemId('atk', 1), gemId('atk', 2), 505].map(HechengHelper.checkCanHecheng)
  expect(answers).toEqual([false, true, false])
  expect(complain.mock.calls).toEqual([[`item_json未找到配置：${stray}`]])
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(false)
  expect(HechengHelper.checkCanHecheng(gemId('atk', 2))).toBe(false)
})

// The durability must exceed the 300 taken: 300 > 300 fails and 301 passes, but only if the next
// token is among those obtained.
test.each([
  [300, [81002], false],
  [301, [81002], true],
  [301, [], false],
])('a token with %i left makes the next one, when %j were obtained: %s', (du, l, isReady) => {
  cache.set('Token.getList', { l: [{ cId: 81001, du, use: 0 }] })
  cache.set('TokenObtained.getList', { l })
  expect(HechengHelper.checkCanUpdate(81002)).toBe(isReady)
})

test('materials stand under several names', () => {
  // A `propId` of 0 sends the main material to `propId0` and `num0`; the second one is read from
  // the fields ending in 1.
  const both = [{ propId: 0, propId0: 5, num0: 2, propId1: 6, num1: 1 }]
  expect(HechengHelper.changeFormula(both)).toEqual([
    { propId: 5, num: 2 },
    { propId: 6, num: 1 },
  ])
})
