/*
 * Checks what happens when skins, costumes and tokens enter or leave the player's cached lists.
 * Importing wardrobeNews is enough to set its listeners up; the tests then change the cache and
 * look at newList, the requests sent or the models. The socket is replaced by one that notes each
 * route, and time moves only through pass.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { getGameSetValue } from '../../core/player/gameSet'
import { changePlayer, setTable, testClock } from '../../core/testing'
import { ArmSkinModel } from '../arm/armSkinModel'
import { playTypical, useGrowthTables } from '../testing'
import { TokenItemModel } from '../token/tokenItemModel'
import { FashionModel } from './fashionModel'
import './wardrobeNews'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

useGrowthTables()
setTable('token', { 81001: { id: 81001 } })

const sent: string[] = []
let answer = () => {}

beforeEach(() => {
  vi.useFakeTimers()
  testClock.ms = 0
  testClock.set(1000)
  playTypical(30)
  sent.length = 0
  answer = () => {}
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
    // The answer runs before the request resolves, so its cache update is already in place when
    // the sender looks again.
    sent.push((call as { route: string }).route)
    answer()
    return {}
  })
})
afterEach(() => {
  changePlayer()
  vi.useRealTimers()
})

async function pass(seconds: number): Promise<void> {
  // Game clock and fake timers advance together, 100 ms at a time, because alarms and timeouts
  // must agree on the time. Nine seconds make 90 steps.
  for (let i = 0; i < seconds * 10; i++) {
    testClock.ms += 100
    await vi.advanceTimersByTimeAsync(100)
  }
}

test('skins are news once, also when a lost connection brings them again', () => {
  const change = (l: object) => cache.update({ 'ArmSkin.getList': { l } })
  cache.set('ArmSkin.getList', { l: [{ id: 80111, du: 5 }] })
  // Taken away and given back in one update, the skin is in the list both before and after, so it
  // is no addition.
  change({ '@d_id_@80111': 1, '@a': [{ id: 80111, du: 4 }] })
  expect(ArmSkinModel.newList).toEqual([])
  change({ '@a': [{ id: 80114, du: 4 }] })
  change({ '@d_id_@80114': 1 })
  expect(ArmSkinModel.newList).toEqual([80114])
})

test('lent costumes go at their end, and are asked about once more when the server is late', async () => {
  const costume = (cId: number, expire?: number) => ({ cId, durability: 9, ...(expire && { expire }) })
  cache.set('Fashion.getList', { l: [costume(210001), costume(210002, 1010), costume(210003, 1010)] })
  await pass(9)
  expect(sent).toEqual([])
  await pass(1.5)
  expect(sent).toEqual(['fs.d'])
  // Both costumes end at 1010 and share one request. The first answer changes nothing, so a second
  // follows a second later; this one removes them, and no third is sent.
  answer = () => cache.update({ 'Fashion.getList': { l: { '@d_cId_@210002': 1, '@d_cId_@210003': 1 } } })
  await pass(5)
  expect(sent).toEqual(['fs.d', 'fs.d'])
  put('my_fashion_change', 210001, 3)
  expect(FashionModel.get(210001)?.p?.durability).toBe(3)
})

test('a token that was lost and is won again is new', () => {
  const token = () => TokenItemModel.getById(81001)!
  cache.set('Token.getList', { l: [{ cId: 81001, du: 5, use: 0 }] })
  token().setIsNew(false)
  expect(getGameSetValue('TokenVis')).toBe(2)
  cache.update({ 'Token.getList': { l: { '@d_cId_@81001': 1 } } })
  runFrame(false)
  expect(token().isNew()).toBe(true)
})
