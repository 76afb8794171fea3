/*
 * Checks which costumes costumesOf offers, which one defaultCostume falls back to and when a
 * costume asks to be seen. playTypical sets up the player, own puts the owned costumes into the
 * cache, and the lists are then read anew from both. The order matters, since an expectation sees
 * the cache as the last set left it.
 */
import { expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { FashionModel } from '../../../models/role/fashionModel'
import { playTypical, useGrowthTables } from '../../../models/testing'
import { FashionType } from '../../../shared/growth/kinds'
import { asksToBeSeen, costumesOf, defaultCostume } from './fashionLists'

vi.mock('../../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../../engine/net/httpRequest', () => ({}))
useGrowthTables()

/**
 * Each call replaces the whole cached list, so own() with no ids leaves the player without
 * costumes.
 */
const own = (...ids: number[]) =>
  cache.set('Fashion.getList', { l: ids.map((cId) => ({ cId, durability: 50, new: 0 })) })
const ids = (kind: number, own?: boolean) => costumesOf(kind, 0, own).map(({ id }) => id)

test('players see what was made for them, and of the rest only what they own', () => {
  playTypical(20, { fashion: [0, 0, 0] })
  own()
  expect(ids(FashionType.CLOTHES)).toEqual([210001, 210002, 210003, 210004])
  // Costumes for events are shown to their owners only.
  expect(ids(FashionType.FACE)).toEqual([230001])
  own(210011, 230002)
  expect(ids(FashionType.CLOTHES)).toContain(210011)
  // With `own` false the owned costumes are not added, and 210011 reaches the list by that way
  // alone.
  expect(ids(FashionType.CLOTHES, false)).not.toContain(210011)
  expect(ids(FashionType.FACE)).toContain(230002)
})

test('what is worn is shown first, else the best there is', () => {
  playTypical(20, { fashion: [0, 0, 210001] })
  own(210001)
  expect([defaultCostume(FashionType.CLOTHES), defaultCostume(FashionType.HAIR)]).toEqual([210001, 250002])
  // Hair is the first slot and clothes the last: trying on 250001 leaves the worn 210001 in place.
  expect(FashionModel.wornWith(250001, FashionType.HAIR)).toEqual([250001, 0, 210001])
  cache.set('Bag.getList', { l: [{ cId: 250001, num: 1 }] })
  expect(
    costumesOf(FashionType.HAIR)
      .filter(asksToBeSeen)
      .map(({ id }) => id),
  ).toEqual([250001])
})
