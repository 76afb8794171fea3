/*
 * Tests the shop service, its goods and the rules for prices and level bands against a mocked
 * socket. Each request notes its route in `asked` and takes the next function from `answers`, so a
 * test queues its answers in the order of the requests. Blocks made by `block` run out at 2000,
 * while the clock starts at 1000 before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { getUserField } from '../../core/player/userField'
import { changePlayer, setTable, testClock } from '../../core/testing'
import { playTypical, useGrowthTables } from '../../models/testing'
import { vip } from '../../shared/growth/rows/vip'
import { contracts, type ShopRow } from '../../shared/shops'
import { ShopItem } from './shopItem'
import { levelBands, restockPrice } from './shopRules'
import { ShopService } from './shopService'

// Vitest lifts these calls above the imports, so the engine's network modules are already empty
// when the code under test loads them.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

const asked: string[] = []
let answers: (() => object)[] = []
const block = (l: Partial<ShopRow>[], more = {}) => ({ i: { ext: 2000, ref: 0, refYb: 0, ...more }, l })

useGrowthTables()
setTable('brother_contract_store', contracts)
setTable('vip', vip)
setTable('count', { 112: [{ cost: 20 }, { cost: 40 }] })

beforeEach(() => {
  changePlayer()
  playTypical(10, { vip: 0, gc: 250, bc: 250, hc: 0, guildContri: 500 })
  testClock.set(1000)
  asked.length = 0
  answers = []
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async ({ route }: any) => {
    asked.push(route)
    // With nothing queued, `shift()` gives undefined and calling it throws, so a request too many
    // is rejected.
    return answers.shift()!() as any
  })
})

test('goods stay the same until the shop has others', async () => {
  const shop = ShopService.i
  answers = [
    () => block([{ id: 1, itemId: 175, cost: 20, dl: 5 }]),
    () => block([{ id: 1, itemId: 172, cost: 9 }]),
  ]
  // Both calls start before an answer is there. If each sent its own request, the second would use
  // up the answer with item 172.
  const [first, second] = await Promise.all([shop.getShopData('normal'), shop.getShopData('normal')])
  expect(second).toBe(first)
  cache.update({ 'normalShop.getList': { l: { '@f_id_@1': { '@s.dl': 2 } } } } as any)
  expect([await shop.getShopData('normal'), first[0].canBuyNum(), asked]).toEqual([first, 2, ['shop.md']])

  testClock.set(2000)
  const [next] = await shop.getShopData('normal')
  expect([next.itemId, asked.length]).toEqual([172, 2])

  // Told anew after a lost connection, the goods in an open dialog go on to say how many are left.
  cache.update({ 'normalShop.getList': { '@s.l': [{ id: 1, itemId: 172, cost: 9, dl: 1 }] } } as any)
  // The getter behind `next` looks for id 1 in the cached block, so it finds the new row although
  // the whole list was replaced.
  expect(next.canBuyNum()).toBe(1)
})

test('a refused request leaves the goods as they are, and none to the next player', async () => {
  const shop = ShopService.i
  answers = [
    () =>
      block([
        { id: 1, itemId: 175, cost: 20 },
        { id: 2, itemId: 5, cost: 1 },
      ]),
  ]
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const goods = await shop.getShopData('normal')
  expect(goods).toHaveLength(1)
  // The refusal comes before `refreshData` reaches `cache.set`, so the old block stays. The second
  // answer has no `l`, which the service does not accept as a shop.
  answers = [() => Promise.reject({ s: 1 }), () => ({ i: {} })]
  await expect(shop.refreshData('normal')).rejects.toBeTruthy()
  expect(await shop.getShopData('normal')).toBe(goods)
  await expect(shop.getShopData('normal', true)).rejects.toBeTruthy()
  changePlayer()
  cache.reset()
  expect(shop.getCacheData('normal')).toBeUndefined()
})

// With 250 to spend at 100 apiece, `count` is 2 although 9999 may be bought. Of the limits 3 and 1
// the smaller one holds.
test.each<[string, Partial<ShopRow>, string, [canBuy: number, count: number, price: number]]>([
  ['without limits', { itemId: 175, cost: 100, dl: -1 }, 'normal', [9999, 2, 300]],
  ['with two limits', { itemId: 175, cost: 10, dl: 3, tl: 1 }, 'normal', [1, 1, 30]],
  ['for another currency', { itemId: 175, cost: 50, costPropId: 109, dl: 9 }, 'normal', [9, 5, 150]],
  ['for nothing', { itemId: 175, cost: 0, dl: 4 }, 'normal', [4, 4, 0]],
  ['that are gifts', { itemId: 507, cost: 1, dl: 5 }, 'npc', [0, 0, 3]],
  ['of sworn brothers', { itemId: 175, cost: 20, dl: 7, dayBuyNum: 3 }, 'brotherContract', [7, 7, 120]],
])('goods %s', (_name, row, type, expected) => {
  const item = new ShopItem(type, () => ({ id: 1, ...row }) as ShopRow)
  expect([item.canBuyNum(), item.count, item.priceOf(3)]).toEqual(expected)
})

test('only the card that a martial art needs next is sold', () => {
  const cardOf = (itemId: number) =>
    new ShopItem('boss', () => ({ id: 1, itemId, cost: 4, dl: 60 })).canBuyNum()
  getUserField().cards[1] = { pos: 1, group: 0, num: 0, lv: 1 }
  expect(cardOf(69101)).toBeGreaterThan(0)
  expect(cardOf(2102)).toBe(0)
})

test('restocking costs nothing at first, then ever more', () => {
  const price = (ref: number, refYb: number) => restockPrice(block([], { ref, refYb }) as any)
  // One restock is free at vip 0. After that `refYb` picks the step: 0 gives 20, 1 gives 40, and
  // 9, past the last row, stays at 40. Without a block the price is 100.
  expect([price(0, 0), price(1, 0), price(1, 1), price(1, 9), restockPrice(undefined)]).toEqual([
    0, 20, 40, 40, 100,
  ])
})

test.each([
  [5, [10], 0],
  [20, [10, 20, 30], 20],
  [99, [10, 20, 30], 30],
])('at level %i the smelter offers the bands up to the next one', (lv, bands, current) => {
  // The levels come unsorted and with 10 twice. At 20 the next band is 30, and a band reached
  // exactly is already the current one; below the lowest band the current one is 0.
  expect(levelBands([30, 10, 10, 20], lv)).toEqual({ bands, current })
})
