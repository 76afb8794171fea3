/*
 * Checks offers, timed events and regenerating amounts against a world rebuilt before each test: a
 * player, a few tables and a fixed time. Two clocks are moved by hand and apart from each other:
 * `testClock` is the time that the models read, while the fake timers only make timeouts fire. A
 * test that needs both has to move both.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { on } from '../../../framework/runtime/events'
import { ActivityManager } from '../../core/activity/activityManager'
import { changePlayer, playAs, setTable, testClock } from '../../core/testing'
import { RegenTicker } from '../regenTicker'
import { RewardState as State } from '../rewardState'
import { TimedEventDelegate } from '../timedEvents'
import { FirstRechargeHelper as offers, FirstRechargeType as Page } from './firstRecharge'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

const day = 86_400
/** Ten in the morning, on this device too. */
const now = new Date(2027, 0, 10, 10).getTime() / 1000
/**
 * The record's own fields win over the default times. The cache has to be set before `initActMap`,
 * and both are needed: the offers read states through `ActivityManager`, but choose pages from the
 * cached list.
 */
const run = (...records: object[]) => {
  const times = { idx: 1, cId: 1, start: now - 100, end: now + 5 * day, awardEnd: now + 9 * day }
  cache.set('Activity.getList', { l: records.map((record) => ({ ...times, ...record })), v: 1 })
  ActivityManager.initActMap()
}

beforeEach(() => {
  // Only timeouts are faked; `Date` stays real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  changePlayer()
  const point = () => ({ point: 5, nextTime: now + 60, cd: 60 })
  const phyInfo = { phy: 98, nextTime: now - 1000, phyCd: 300, payPhy: 0 }
  playAs({ uId: 7, lv: 1, mlv: 1, pos: 0, phyInfo, tourPoint: point(), invitePoint: point() })
  testClock.set(now)
  setTable(
    'first_recharge',
    Object.fromEntries(['first', 'second', 'third', 'fourth'].map((n) => [`${n}Recharge`, { vipExp: 60 }])),
  )
  setTable('kill_title', { 1: { id: 1, killValue1: 0, killValue2: 9 } })
  setTable('level', { 1: { power: 100 } })
  setTable('group_position', { 1: { travelMax: 5 } })
  setTable('param', {
    pvpFreeNum: { value: '5' },
    pvpFreeTime: { value: '60' },
    randomPartnerTimes: { value: '5' },
  })
})
afterEach(() => {
  changePlayer()
  vi.useRealTimers()
})

test('a first recharge pays on its day and the two after it', () => {
  const zone = new Date().getTimezoneOffset()
  const paid = { id: 'firstRecharge', vipExp: 60, days: [1], ts: now }
  run(paid, { id: 'secondRecharge', vipExp: 0, days: [], ts: 0 })
  // Day 4 is no reward day, so it gives DEFAULT even though the offer is paid.
  const states = () => [1, 2, 3, 4].map((each) => offers.getRechargeStates(Page.FIRST, each))
  expect([zone, states()]).toEqual([zone, [State.RECEIVED, State.LOCK, State.LOCK, State.DEFAULT]])
  // Day 1 is taken, so day 2 is next. It is still locked, but only DEFAULT and EXPIRE make the
  // choice pass over a page.
  expect(offers.getDefaultRechargeType()).toEqual({ pageType: Page.FIRST, dayType: 2 })
  expect(offers.getNextRechargeType()).toBe(Page.SECOND)
  // The server's clock may be a little ahead of the device's.
  run({ ...paid, days: [], ts: now + 1 })
  expect(states().slice(0, 3)).toEqual([State.UNCLAIMED, State.LOCK, State.LOCK])
  run(paid, { id: 'secondRecharge', vipExp: 0, days: [], ts: 0 })
  testClock.set(now + 2 * day)
  expect(states().slice(0, 3)).toEqual([State.RECEIVED, State.UNCLAIMED, State.UNCLAIMED])
  // With its three days taken the first page offers no day, and the second, with 0 of 60 paid,
  // opens on day 1.
  run({ ...paid, days: [1, 2, 3] }, { id: 'secondRecharge', vipExp: 0, days: [], ts: 0 })
  expect(offers.getDefaultRechargeType()).toEqual({ pageType: Page.SECOND, dayType: 1 })
  // The very second of `awardEnd` already counts as over, and that is looked at before the days
  // taken: day 1 was received, yet reads EXPIRE.
  testClock.set(now + 9 * day)
  expect(offers.getRechargeStates(Page.FIRST, 1)).toBe(State.EXPIRE)
})

test('an event tells when it opens and when it is over, once', () => {
  const heard: string[] = []
  const handles = (['event_open_change', 'Activity_Over'] as const).map((name) =>
    on(name, () => void heard.push(name)),
  )
  const tomb = TimedEventDelegate.getDelegate('crossTomb')!
  expect([TimedEventDelegate.getDelegate('groupWar'), tomb.isOpen()]).toEqual([undefined, false])
  run({ id: 'crossTomb', start: now + 50, end: now + 60, awardEnd: now + 70 })
  // Open already, though `start` is 50 seconds away. Asking twice must not make the events below
  // come twice.
  expect([tomb.isOpen(), tomb.isOpen(), tomb.activityInfo?.id]).toEqual([true, true, 'crossTomb'])
  vi.advanceTimersByTime(70_999)
  expect(heard).toEqual([])
  // The timeout is due at 71 seconds, one after `awardEnd`. The clock has to be past the end
  // before the last millisecond fires it.
  testClock.set(now + 71)
  vi.advanceTimersByTime(1)
  expect([heard, tomb.isOpen()]).toEqual([['event_open_change', 'Activity_Over'], false])
  // Hours run on past a day, and fractions of a second are dropped.
  expect([tomb.getleftTime(90_000), tomb.getleftTime(9.7)]).toEqual(['25:00:00', '00:00:09'])
  for (const handle of handles) handle.dispose()
})

test('amounts grow between two answers, for as long as they are not full', () => {
  // Three minutes late at a minute each, but one point fills it to 5, so `nextTime` moves by a
  // single step.
  cache.set('NewArena.getInfo', { num: 4, nextTime: now - 180 })
  const { phyInfo } = cache.get('User.getInfo', 'i')
  const ticker = RegenTicker.i
  ticker.onTick()
  // Whoever was away gets all that was due.
  expect(phyInfo).toMatchObject({ phy: 102, nextTime: now + 200 })
  expect(cache.get('NewArena.getInfo')).toEqual({ num: 5, nextTime: now - 120 })
  // 102 is above the 100 of the level table, so more time adds nothing.
  testClock.set(now + 5000)
  ticker.onTick()
  expect(phyInfo.phy).toBe(102)
  // An interval of 0 must give no growth.
  Object.assign(phyInfo, { phy: 1, phyCd: 0 })
  ticker.onTick()
  expect(phyInfo.phy).toBe(1)
  RegenTicker.dispose()
})
