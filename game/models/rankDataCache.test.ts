/*
 * Checks how long a ranking is kept, under which key, what activities ask the server for, and
 * which row counts as the player's own. Requests go to a mock and time is set by hand. The cache
 * is one object shared by the tests; `changePlayer` ends the session and thereby empties it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { on } from '../../framework/runtime/events'
import { changePlayer, playAs, testClock } from '../core/testing'
import { RankDataCache } from './rankDataCache'

/**
 * Hoisted because `vi.mock` is moved above the imports and its factory needs the function by then.
 */
const request = vi.hoisted(() => vi.fn())
// The rest of the module stays real, so `isReply` judges the mocked answers as usual.
vi.mock('../core/net/requests', async (original) => ({
  ...(await original<object>()),
  socketRequest: request,
}))
vi.mock('../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../engine/net/httpRequest', () => ({}))

beforeEach(() => {
  changePlayer()
  playAs({ uId: 7, guildId: 3, sId: 1 })
  testClock.set(1000)
  // With the clock at 1000 and `ext` at 1060, a list is good for sixty seconds.
  request.mockReset().mockImplementation(async () => ({ l: [], self: { rank: 2 }, ext: 1060 }))
})

test('a ranking is asked for again once it is old, and each number of rows is one of its own', async () => {
  const get = (max: number, force?: boolean) => RankDataCache.getData('svFp', { max }, 'r.a', force)
  const updates = vi.fn()
  const listener = on('bxs_rank_update', updates)
  const first = await get(1)
  // The second call finds `svFp_max_1`; five rows make another key, and `force` passes over what
  // is kept. That makes three requests and three updates.
  expect([await get(1), await get(5), await get(1, true)].map((reply) => reply === first)).toEqual([
    true,
    false,
    false,
  ])
  expect([request.mock.calls.length, updates.mock.calls.length]).toEqual([3, 3])
  expect(request).toHaveBeenCalledWith('r.a', { max: 5, type: 'svFp' })
  testClock.set(1061)
  await get(1)
  // `__max__` is 1 as well, so the list is not marked as old.
  RankDataCache.setDataOver('svFp_max_1', 1)
  expect(request).toHaveBeenCalledTimes(4)
  changePlayer()
  expect(RankDataCache.rankData.size).toBe(0)
  listener.dispose()
})

test('a failed request leaves nothing behind', async () => {
  request.mockResolvedValue(false)
  expect((await RankDataCache.getData('expRank')).l).toEqual([])
  expect(RankDataCache.cacheData('expRank')).toBeUndefined()
})

test.each([
  ['tomb', 'sv', 'ac.k', { max: 4, isPs: 1, isCross: false }],
  ['crossArena', 'personal', 'ac.ck', { max: 4, isSv: 0, isCross: true }],
  ['palace', 'locale', 'ac.k', { max: 4, isCross: false }],
])('activities rank %s by %s', async (type, tab, route, params) => {
  request.mockResolvedValue({ l: [], ext: 1060 })
  const { self } = await RankDataCache.getCommActRank(type, tab, 4)
  // The reply has no `self`, and one is made for it.
  expect(self).toEqual({ isMe: true })
  expect(request).toHaveBeenCalledWith(route, { ...params, type })
})

test("a row is the player's by what holds it", () => {
  const rows = [{ uId: 8, guildId: 3 }, { uId: 7 }, { guildId: 3, sId: 9 }, { sId: 1 }, {}]
  // The first field present decides, in the order player, guild, server: row one is somebody
  // else's despite the matching guild.
  expect(rows.map(RankDataCache.getIsMe)).toEqual([false, true, true, true, false])
})
