/*
 * Checks how long FoodService and the food helpers rely on what they know before asking again. The
 * mocked socket counts routes in `told`, answers hall requests with `tables`, and refuses
 * everything while `isLost` is set. The clock is set by hand, so reuse times can be crossed
 * without waiting.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../framework/data/cache'
import { getSocket } from '../../framework/net/socket'
import { on } from '../../framework/runtime/events'
import { playAs } from '../core/testing'
import { setServerTime } from '../core/time/serverClock'
import { getEatenList, getSeenCooking, isCookSlotOpen, noteSeenCooking } from './food'
import { FoodService } from './foodService'

let tables: object[]
let told: string[]
/** The server is gone. */
let isLost: boolean

beforeEach(() => {
  playAs({ uId: 1, cookNum: 2 })
  setServerTime(1_800_000_000)
  tables = [{ id: 1 }]
  told = []
  isLost = false
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async ({ route, p }: any) => {
    told.push(route)
    if (isLost) throw { status: 400 }
    return { l: p.type === 2 ? [...tables] : [] } as any
  })
})

test('tables of the hall are fetched again after a while, or when they must be fresh; only other ones are told', async () => {
  const heard: unknown[] = []
  const owner = on('banquet_list_change', (list) => heard.push(list))
  // The first call knows nothing and asks. The second finds a list but no running reuse time, so
  // it starts 180 seconds and asks again; the third is served from the cache. That makes two
  // requests, and one event because the tables were equal.
  await FoodService.reqGlobalBanquetList()
  await FoodService.reqGlobalBanquetList()
  await FoodService.reqGlobalBanquetList()
  expect([told.length, heard.length]).toEqual([2, 1])
  // One second past the reuse time, so the next call asks.
  setServerTime(1_800_000_181)
  await FoodService.reqGlobalBanquetList()
  tables = []
  expect(await FoodService.reqGlobalBanquetList(false)).toEqual([])
  expect([told.length, heard]).toEqual([4, [[{ id: 1 }], []]])
  // A refused request falls back on the last known list, which is empty by now.
  isLost = true
  expect(await FoodService.reqGlobalBanquetList(false)).toEqual([])
  owner.dispose()
})

test('what the player has eaten is asked for once, even if that is nothing', async () => {
  isLost = true
  expect(await getEatenList()).toEqual([])
  isLost = false
  // The refusal left nothing in the cache, so the first of these asks again and the second does
  // not: two requests in all.
  expect([await getEatenList(), await getEatenList()]).toEqual([[], []])
  expect(told).toHaveLength(2)
  expect([2, 3].map(isCookSlotOpen)).toEqual([true, false])
})

test('only dishes that still cook are remembered as seen', () => {
  const cook = (...ids: number[]) => cache.set('Food.getList', { l: ids.map((id) => ({ id })) })
  cook(1, 2)
  noteSeenCooking()
  // Dish 3 is new, so the stored list is replaced by 2 and 3, and dish 1 drops out.
  cook(2, 3)
  noteSeenCooking()
  expect(getSeenCooking()).toEqual([2, 3])
})
