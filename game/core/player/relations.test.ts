/*
 * Runs the blacklist and the enemy list against a faked socket, with the cache, events and timers
 * between them. Each test puts replies by route into `answers`, lets a first reading start the
 * request, and looks at the lists again after cache updates, failures or the end of the session.
 * Clock and timers are faked, so a refresh that is due in seconds can be brought about at once.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { on, put } from '../../../framework/runtime/events'
import { askCachedAgain } from '../net/requests'
import { changePlayer, testClock } from '../testing'
import { getEnemyIds, isBlacklisted, prepareChat } from './relations'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

let answers: Record<string, object>
const ask = vi.spyOn(getSocket(), 'request')
vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
vi.spyOn(console, 'log').mockImplementation(() => {})

beforeEach(() => {
  changePlayer()
  cache.reset()
  ask.mockReset()
  // A route without an entry in `answers` rejects, which is how a test plays a failed request.
  ask.mockImplementation(async (call) => {
    const answer = answers[(call as { route: string }).route]
    if (!answer) throw new Error('no answer')
    return answer as any
  })
  vi.useFakeTimers()
  testClock.set(1000)
})

test('nobody is blocked until the list has come, and everybody on it from then on', async () => {
  answers = { 'f.c': { s: 0, l: [{ uId: 7 }] } }
  const told = vi.fn()
  on('on_update_blacklist', told)
  // The first call starts the request and stores an empty id list, so the second finds ids and
  // asks nothing. `told` is event listener and callback at once, hence two calls for one rebuild.
  expect([isBlacklisted(7, told), isBlacklisted(7)]).toEqual([false, false])
  await prepareChat()
  expect([isBlacklisted(7), isBlacklisted(8), ask.mock.calls.length, told.mock.calls.length]).toEqual([
    true,
    false,
    1,
    2,
  ])
  cache.update({ 'Friend.getBlackList': { l: { '@a': [{ uId: 8 }] } } })
  expect([isBlacklisted(7), isBlacklisted(8)]).toEqual([true, true])
  // As a list of blocked players stores the answer that it has asked for itself.
  cache.set('Friend.getBlackList', { s: 0, l: [{ uId: 8 }] })
  expect([isBlacklisted(7), isBlacklisted(8)]).toEqual([false, true])
})

test('a list without entries blocks nobody', async () => {
  answers = { 'f.c': { s: 0, l: null } }
  await prepareChat()
  expect(isBlacklisted(7)).toBe(false)
  // An empty id array is still truthy, so a list known to be empty is not loaded again.
  cache.update({ 'Friend.getBlackList': { '@s.l': null } })
  expect([isBlacklisted(7), ask.mock.calls.length]).toEqual([false, 1])
})

test('a list that did not come is asked for again', async () => {
  answers = {}
  isBlacklisted(7)
  await prepareChat()
  answers = { 'f.c': { s: 0, l: [{ uId: 7 }] } }
  // The failed load took its empty placeholder out of the cache. Had it stayed, this call would
  // resolve without a request.
  await prepareChat()
  expect(isBlacklisted(7)).toBe(true)
})

test('whoever is blocked on a server that has begun anew is blocked at once', async () => {
  answers = { 'f.c': { s: 0, l: [{ uId: 7 }] }, 'uem.c': { s: 0, l: [] } }
  await prepareChat()
  getEnemyIds()
  await vi.advanceTimersByTimeAsync(0)
  ask.mockClear()
  answers['f.c'] = { s: 0, l: [{ uId: 7 }, { uId: 8 }] }
  askCachedAgain()
  await vi.advanceTimersByTimeAsync(0)
  // Whatever was not asked for again, the server tells no changes of.
  expect(ask.mock.calls.map(([call]) => (call as { route: string }).route)).toEqual(['f.c', 'uem.c'])
  expect(isBlacklisted(8)).toBe(true)
})

test('enemies are asked for anew when one of them changes, and end with the session', async () => {
  answers = {
    'uem.c': {
      l: [
        { uId: 5, tl: 1010 },
        { uId: 6, tl: 900 },
      ],
    },
  }
  const ids = getEnemyIds()
  expect(ids).toEqual([])
  await vi.advanceTimersByTimeAsync(0)
  expect([ids, getEnemyIds() === ids]).toEqual([[5, 6], true])
  answers = { 'uem.c': { l: [{ uId: 6, tl: 900 }] } }
  // Entry 5 changes at 1010 and the clock stands at 1000: (1010 - 1000 + 1) * 1000 = 11,000 ms.
  // Entry 6 is past and sets no timer.
  await vi.advanceTimersByTimeAsync(11_000)
  expect(ids).toEqual([6])
  cache.set('Enemy.getList', { l: [{ uId: 6, tl: 2000 }] })
  put('dispose_game')
  await vi.advanceTimersByTimeAsync(2_000_000)
  // The count is read first, because `getEnemyIds` begins a new list here and a request with it.
  expect([ask.mock.calls.length, getEnemyIds()]).toEqual([2, []])
})
