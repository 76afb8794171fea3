/*
 * Drives the one `UserInfoService` through cache updates and checks which events, boxes and
 * requests come out, and in what order. Event names, tooltip texts and notices share the array
 * `events`, so their order among each other shows. `boxes` keeps the level-up boxes with the
 * callbacks that close them, and `ask` takes the socket's requests. Since the service outlives a
 * test, the setup ends the previous session, empties the cache and enters a new player.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { errorHandler } from '../../../framework/net/errorHandler'
import { NetError } from '../../../framework/net/netError'
import { getSocket } from '../../../framework/net/socket'
import { bus, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UserInfoEvents } from '../const/events'
import { levelUpPort } from '../flow/levelUps'
import { rankOpeners } from '../openers/catalogue'
import { setOpsType } from '../session/accountFlags'
import { ActListVersion } from '../session/actListVersion'
import { screens } from '../session/screens'
import { playAs, setTable, testClock, useTexts } from '../testing'
import { serverNow } from '../time/serverClock'
import { checkDayChange } from './dayChange'
import { isGameSetDirty, setGameSetValue } from './gameSet'
import { playerPorts } from './playerPorts'
import { UserInfoService } from './userInfoService'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

const user = singleton(UserInfoService)
const events: string[] = []
const boxes: { levels: [number, number]; close?: () => void }[] = []
const ask = vi.spyOn(getSocket(), 'request')
let connected = true

bus.on('*', (event: string) => events.push(event))

const change = (fields: object) => cache.update({ 'User.getInfo': { i: fields } })
const heard = (name: string) => events.filter((event) => event === name).length

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockImplementation(() => connected)
  errorHandler(() => false)
  useTexts()
  setTable('kill_title', {
    1: { id: 1, killValue1: 0, killValue2: 99 },
    2: { id: 2, killValue1: 100, killValue2: 499 },
    5: { id: 5, killValue1: 500, killValue2: 999 },
  })
  // Comes before `ask` is reset, so that settings which the ending session still sends are not
  // counted in the next test.
  put('dispose_game')
  cache.reset()
  ask.mockReset()
  ask.mockResolvedValue({ s: 0 })
  connected = true
  boxes.length = 0
  testClock.set(1000)
  levelUpPort.open = (before, after, close) => void boxes.push({ levels: [before, after], close })
  screens.isOpen = () => false
  screens.tooltip = (text) => events.push(text)
  playAs({ uId: 7, lv: 10, sc: 5, kill: 0, mainTask: { id: 1, do: 0 }, cards: {}, bossBuff: { end: 0 } })
  // The first reading attaches the listeners to the record; without it no change below would be
  // told. What entering the game has told is then thrown away.
  user.info
  events.length = 0
})

test('each change is told in its order, once it is whole', () => {
  // Reads another field during the first event: 11 shows that `lv` was already stored when the
  // news of `sc` went out.
  const level: number[] = []
  const listener = bus.on('user_sc_change', () => level.push(user.info!.lv))
  change({ sc: 10, lv: 1 })
  listener.dispose()
  expect(level).toEqual([11])
  expect(events).toEqual([
    'user_sc_change',
    'user_sc_add',
    'user_lv_change',
    'client_task_change',
    'fight_myinfo_change',
    'group_task_change',
  ])
  events.length = 0
  // A loss is a change but no gain, so `user_sc_add` is missing below.
  change({ sc: -3, '@s.cards': { 2: { num: 1, lv: 1 } }, mainTask: { id: 1 } })
  expect(events).toEqual([
    'user_sc_change',
    ...Array(6).fill('card_num_change'),
    'main_task_change',
    'main_task_id_change',
    'main_task_progress',
  ])
})

test('what a fight brought waits for its result to go', () => {
  const done = vi.fn()
  user.lockChange(true)
  change({ lv: 2 })
  change({ lv: 1, fp: 100, mainTask: { id: 1 } })
  expect([boxes.length, heard('user_lv_change'), heard('main_task_progress')]).toEqual([0, 0, 0])
  user.lockChange(false, done)
  // The gains of 2 and 1 give one box from 10 to 13, while `user_lv_change` is still told for each
  // of them.
  expect(boxes.map(({ levels }) => levels)).toEqual([[10, 13]])
  expect([heard('user_lv_change'), heard('user_fp_change'), heard('main_task_progress')]).toEqual([2, 1, 1])
  // The effect that opened the box has taken the callback over, so `lockChange` does not call it
  // itself.
  expect(done).not.toHaveBeenCalled()
  boxes[0].close!()
  expect(done).toHaveBeenCalledTimes(1)

  // With `isOpen` answering true no box appears, whether the level rises, falls or stays, and the
  // callback comes at once: 1 + 3 = 4 calls.
  screens.isOpen = () => true
  for (const lv of [1, -1, 0]) {
    user.lockChange(true)
    change({ lv })
    user.lockChange(false, done)
  }
  expect([boxes.length, done.mock.calls.length]).toEqual([1, 4])
})

test('a wear does not free what the result of a boss holds back', () => {
  const worn = vi.fn()
  user.lockChange(true)
  change({ lv: 1 })
  user.lockChange(true)
  // The count goes from 2 to 1, so the held level gain stays where it is; the callback of this
  // release does not wait for it.
  user.lockChange(false, worn)
  expect([boxes.length, user.isLockChange, worn.mock.calls.length]).toEqual([0, true, 1])
  user.lockChange(false)
  expect([boxes.length, user.isLockChange]).toEqual([1, false])
  // One release too many, of whatever has ended meanwhile, holds for nobody else.
  user.lockChange(false)
  // The count stops at 0. If it had gone to -1, this lock would only bring it back to 0 and hold
  // nothing.
  user.lockChange(true)
  expect(user.isLockChange).toBe(true)
})

test('a broken view costs nobody the news that came with its own, nor what a fight brought', () => {
  vi.spyOn(console, 'error').mockReturnValue(undefined)
  const listeners = ['user_sc_change', 'user_lv_change'].map((event) =>
    bus.on(event, () => {
      throw new Error('broken view')
    }),
  )
  // The error still reaches whoever made the change, but the events after it and the box have come
  // by then.
  expect(() => change({ sc: 10, lv: 1 })).toThrow('broken view')
  expect([boxes.length, heard('user_sc_add'), heard('fight_myinfo_change')]).toEqual([1, 1, 1])
  boxes[0].close!()
  const done = vi.fn()
  user.lockChange(true)
  change({ lv: 1, fp: 100 })
  user.lockChange(false, done)
  for (const listener of listeners) listener.dispose()
  // The level listener throws among the held effects, yet the box, `fp` and `lock_change` follow.
  // The two of the last are the lock and its release.
  expect([boxes.length, heard('user_fp_change'), heard('lock_change')]).toEqual([2, 1, 2])
  expect(done).not.toHaveBeenCalled()
})

test('the next player inherits neither record nor lock nor what it held', () => {
  user.lockChange(true)
  change({ lv: 1 })
  put('dispose_game')
  // A view that closes now still reads its player.
  expect(user.name).toBe('')
  // The cache still holds the record, so it is handed out; being the former one, it gets no
  // listeners again.
  expect(user.info!.lv).toBe(11)
  change({ sc: 1 })
  cache.reset()
  expect(user.info).toBe(null)
  events.length = 0
  playAs({ uId: 8, lv: 3, kill: 0 })
  expect([user.info!.lv, user.isLockChange]).toEqual([3, false])
  // Nobody holds anything now, so the count stays at 0. The level gain held for the former player
  // was dropped with the session and must not come out here.
  user.lockChange(false)
  change({ lv: 1 })
  expect(boxes.map(({ levels }) => levels)).toEqual([[3, 4]])
  expect(heard('user_lv_change')).toBe(1)
})

test('a name turns red once with a message, and each worse title is noticed', () => {
  playerPorts.showRedName = () => events.push('notice')
  // The kill value runs 100, 50, 110, 510. It passes the limit of 99 twice and reaches row 5 at
  // 500: three notices, but the message only once.
  for (const kill of [100, -50, 60, 400]) change({ kill })
  expect(events.filter((event) => event !== UserInfoEvents.user_kill_change)).toEqual([
    '红名',
    'notice',
    'notice',
    'notice',
  ])
  expect(user.redKill).toBe(99)
})

test('the end of a boss buff is told when it comes', () => {
  change({ bossBuff: { '@s.end': 1500 } })
  change({ bossBuff: { '@s.end': 1600 } })
  expect(heard('boss_buff_change')).toBe(2)
  // The end moved from 1500 to 1600, so from 1000 on the news is due after 600 s. Silence until
  // 599 s also shows that the timer for 1500 is gone.
  vi.advanceTimersByTime(599_000)
  expect(heard('boss_buff_change')).toBe(2)
  vi.advanceTimersByTime(1000)
  expect(heard('boss_buff_change')).toBe(3)

  change({ bossBuff: { '@s.end': 2000 } })
  change({ '@s.bossBuff': null })
  // The two changes make 3 + 2 = 5. A timer left over for 2000 would fire within this time and
  // make it 6.
  vi.advanceTimersByTime(1_000_000)
  expect(heard('boss_buff_change')).toBe(5)
})

test('a double reward that runs out leads to where it is sold', async () => {
  const opened = vi.spyOn(rankOpeners, 'openRankActivity').mockResolvedValue()
  const seller = (id: string, isActOver: boolean) => ({ id, isActOver })
  playerPorts.sellersOfDouble = (key) =>
    ({ exp: [seller('old', true), seller('expRank', false)], bc: [seller('old', true)] })[key]
  screens.confirm = async () => 'yes'
  cache.set('AwardBuff.getInfo', { i: { other: 1, bc: 1, exp: 1 } })
  // `other` has no seller, `bc` only one that is over, and `exp` has an open one beside the old,
  // so only `exp` opens anything.
  for (const key of ['other', 'bc', 'exp']) {
    cache.update({ 'AwardBuff.getInfo': { i: { [key]: -1 } } })
    await vi.advanceTimersByTimeAsync(0)
  }
  expect(opened.mock.calls).toEqual([['info', 'expRank', true]])
})

test('client and server stay in step', async () => {
  const routes = () => ask.mock.calls.map(([call]) => (call as { route: string }).route)
  ActListVersion.acv = 4
  put('dispose_game')
  cache.reset()
  // There is no record yet, so `tick` just looks again every second and sends nothing.
  user.tick()
  await vi.advanceTimersByTimeAsync(3000)
  expect(routes()).toEqual([])
  playAs({ uId: 17, lv: 1, kill: 0, syncSec: 5, nextDayTime: 1000 })
  setGameSetValue('a', 1)
  // One past `nextDayTime`, which makes the sync tell `game_data_change`.
  testClock.set(1001)
  // The settings go out before the sync, so this rejection hits `g.info` and marks them as unsent
  // again, while `u.c` gets the answer below.
  ask.mockRejectedValueOnce(new NetError(30))
  ask.mockResolvedValue({ s: 0, __sc__: 5000 })
  // One second until the record is found, then ten counts, as a `syncSec` of 5 is below the
  // minimum of 10 and is not taken: exactly one sync.
  await vi.advanceTimersByTimeAsync(11_000)
  expect(ask.mock.calls.map(([call]) => call)).toEqual([
    { route: 'g.info', p: { gameData: { a: 1 } } },
    { route: 'u.c', p: { settle: 1, v: 4 } },
  ])
  expect(isGameSetDirty()).toBe(true)
  expect([serverNow(), heard('game_data_change'), heard('on_sync')]).toEqual([5000, 1, 1])

  setOpsType(1)
  // With the flag set above, this server time is not taken over, and `serverNow` stays at 5000.
  ask.mockResolvedValue({ s: 0, __sc__: 6000 })
  connected = false
  await vi.advanceTimersByTimeAsync(10_000)
  expect(routes()).toHaveLength(2)
  connected = true
  await vi.advanceTimersByTimeAsync(10_000)
  expect(routes().slice(2)).toEqual(['g.info', 'u.c'])
  expect([serverNow(), isGameSetDirty()]).toEqual([5000, false])
  setOpsType(0)
  // The last choice before the player leaves counts as well.
  setGameSetValue('b', 2)
  put('dispose_game')
  // All settings are sent, `a` included, and not just the latest choice.
  expect(ask.mock.lastCall![0]).toEqual({ route: 'g.info', p: { gameData: { a: 1, b: 2 } } })
})

test('a new game day comes before whatever the player wanted', async () => {
  const told: string[] = []
  // `push` returns the new length, which is at least 1, so the answer is 'yes' and the text is
  // kept on the way.
  screens.confirm = async ({ text }) => (told.push(text) ? 'yes' : 'no')
  playAs({ nextDayTime: 1000 })
  // At exactly `nextDayTime` the old day still counts; one second later it is over.
  expect(checkDayChange()).toBe(false)
  testClock.set(1001)
  const synced = vi.fn()
  expect(checkDayChange(synced)).toBe(true)
  await vi.advanceTimersByTimeAsync(0)
  expect([told, synced.mock.calls.length]).toEqual([['main@dataChange'], 1])
  expect(ask).toHaveBeenCalledWith(expect.objectContaining({ route: 'u.c' }), expect.anything())
})
