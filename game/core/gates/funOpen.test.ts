/*
 * Checks which functions, entrances and offers are open as player data, activity lists, tables and
 * the clock change. Most tests set the player with playAs or the activities with list, then
 * compare the names that open lets through. Time runs on two tracks, the server clock of testClock
 * and the fake timers, and a test has to move both where a window is to close. Endings are
 * gathered in one list from the event Activity_Over. Each test starts from an ended session, an
 * empty cache and a player of level 10.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { on, put } from '../../../framework/runtime/events'
import { setOption } from '../../../framework/runtime/options'
import type { ModuleSwitch } from '../../shared/moduleSwitches'
import { setGameSetValue } from '../player/gameSet'
import { setOpsType } from '../session/accountFlags'
import { playAs, setTable, testClock, useTexts } from '../testing'
import { isEntranceOpen } from './entrances'
import { funOpen, installFunOpen } from './funOpen'
import { getRefuseEnd, isModuleOff } from './moduleSwitches'
import { firstRechargePorts } from './switchTable'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

/**
 * In seconds, as the server gives times; testClock.ms and the timers count milliseconds.
 */
const now = 1_800_000_000
const over: unknown[] = []

installFunOpen()
on('Activity_Over', (key) => over.push(key))
// The default player of level 10 reaches the first row but not the second.
setTable('open_entrance', { recharge: { lv: 3 }, rush: { lv: 20 } })
setTable('activity_rank', { rush: { list: [{ round: 2 }] } })

/** A module text in which exactly these switches are off. */
const off = (...places: number[]) =>
  Array.from({ length: 60 }, (_, i) => (places.includes(59 - i) ? '1' : '0')).join('')

const list = (...l: object[]) => cache.set('Activity.getList', { l })
const open = (...names: string[]) => names.filter((name) => funOpen.isOpen(name))
const listed = (id: string, more: object = {}) => ({
  id,
  cId: 1,
  start: now - 100,
  end: now + 100,
  awardEnd: now + 200,
  ...more,
})

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  put('dispose_game')
  cache.reset()
  setOpsType(0)
  useTexts()
  over.length = 0
  testClock.ms = 0
  testClock.set(now)
  playAs({ uId: 1, lv: 10, mlv: 10, nextDayTime: now + 1000, moduleOff: '' })
})

test('the server switches modules off by their place from the right', () => {
  // Places count from 0 at the right end, so this text has its 1 at place 1. The last two names
  // are no switches, and toString must not be found as an inherited property either.
  playAs({ lv: 10, moduleOff: '10' })
  const names = ['juqing', 'guide', 'nonsense', 'toString'] as ModuleSwitch[]
  expect(names.map(isModuleOff)).toEqual([true, false, false, false])
  // One place can close several functions: place 15 takes four of these five with it.
  playAs({ lv: 10, moduleOff: off(15) })
  expect(open('rechargeOnoff', 'privilegeCard', 'levelFund', 'normalShop', 'yuanbaopu')).toEqual([
    'normalShop',
  ])
  playAs({ lv: 2, moduleOff: '', certification: 2, account: 1 })
  expect(open('yuanbaopu', 'levelGift', 'verify', 'bindAccount', 'question', 'rename')).toEqual([
    'bindAccount',
    'question',
  ])
  cache.set('Common.getSurveyList', { l: [{ state: 2 }, { state: 2 }] })
  expect(open('question')).toEqual([])
})

test('an operations account sees all but what nobody sees', () => {
  playAs({ lv: 1, moduleOff: off(8, 15, 48), certification: 2 })
  setOpsType(1)
  expect(open('chat', 'yuanbaopu', 'verify', 'levelGift')).toEqual(['chat', 'yuanbaopu', 'verify'])
  // The row asks for level 20 and the player has 1, but an operations account passes before the
  // row is read.
  expect(isEntranceOpen('rush')).toBe(true)
})

test('a player is barred until the end that the server gave', () => {
  // Bars the player by the bits of refuse, with the same end for bits 10 and 6. Without an end the
  // record is empty.
  const bar = (refuse: number, end?: number) => {
    playAs({ refuse, refuseEnd: end === undefined ? {} : { 10: end, 6: end } })
    return open('bag1', 'arena', 'wldh')
  }
  // Bit 10 belongs to bag1. It stays barred when no end is known, when the end is -1 and when it
  // lies one second ahead; an end of exactly now lifts the bar.
  expect([bar(0), bar(1 << 10), bar(1 << 10, -1), bar(1 << 10, now + 1), bar(1 << 10, now)]).toEqual([
    ['bag1', 'arena', 'wldh'],
    ...Array(3).fill(['arena', 'wldh']),
    ['bag1', 'arena', 'wldh'],
  ])
  // Higher bits than those of an integer must not disturb.
  expect([bar(2 ** 40 + (1 << 6), now), getRefuseEnd('arena')]).toEqual([['bag1', 'wldh'], now])
})

test('a window closes with its activity, tells so, and leaves the rewards open', () => {
  list(listed('practice'), listed('sign'))
  playAs({ lv: 10, moduleOff: off(19) })
  expect(open('practice', 'practiceAwd', 'tomb')).toEqual(['practice', 'practiceAwd'])
  expect([funOpen.isOpen('sign'), funOpen.isOpen1('sign'), funOpen.isOpen1('practice')]).toEqual([
    true,
    false,
    true,
  ])
  // The end is 100 seconds away and its timer adds 100 ms, hence 100,100. The awards run for
  // another 100 seconds, so practiceAwd stays open and is not told of yet.
  testClock.ms = 100_100
  vi.advanceTimersByTime(100_100)
  expect([over.splice(0), open('practice', 'practiceAwd')]).toEqual([['practice', 'sign'], ['practiceAwd']])
  // The device slept, and its timers with it.
  testClock.set(now + 5000)
  // The new server time sets the timer again. The end at 200 seconds lies far behind 5000, so the
  // delay is negative and the timer is due without any time passing.
  vi.advanceTimersByTime(0)
  expect(over.splice(0)).toEqual(['practiceAwd'])
  list(listed('tomb', { end: now + 6000 }))
  expect(open('tomb')).toEqual(['tomb'])
  // Asking for tomb has set a timer for its end, which has to go with the session.
  put('dispose_game')
  vi.advanceTimersByTime(1e6)
  expect(over).toEqual([])
})

test('offers follow one another', () => {
  const rewards = (received: number) =>
    listed('dailyWelfare', { state: { awardNum: Array(received).fill(1) } })
  list(rewards(0))
  // Sets how many awards were received and when the first recharge was done, in seconds, and asks
  // again.
  const later = (received: number, firstDone: number) => {
    list(rewards(received))
    setGameSetValue('firstRecharge_done_time', firstDone)
    return funOpen.isOpen('dailyWelfare')
  }
  // The offer has to wait after the first recharge: at once is too early, while 90,000 seconds, a
  // little over a day, is enough. Three received awards end it, and a time of 0 doesn't open it by
  // itself.
  expect([later(0, now), later(0, now - 90_000), later(3, now - 90_000), later(0, 0)]).toEqual([
    false,
    true,
    false,
    false,
  ])
  firstRechargePorts.isFirstDayReceived = () => true
  // With the first day's reward received, the time of 0 is no longer in the way.
  expect(later(0, 0)).toBe(true)

  // The activity is over by its end, yet it stays open while one of its purchases has a status
  // other than 2.
  const purchases = (status: number) => listed('freeBuy', { end: now, l: [{ status: 2 }, { status }] })
  const openWith = (name: string, ...records: object[]) => {
    list(...records)
    return funOpen.isOpen(name)
  }
  expect([1, 2].map((status) => openWith('freeBuy', purchases(status)))).toEqual([true, false])

  const pages = ['firstRecharge', 'secondRecharge', 'thirdRecharge', 'fourthRecharge']
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {})
  firstRechargePorts.getDefaultPage = () => ({ pageType: 1 })
  const some = (count: number) => pages.slice(0, count).map((id) => listed(id))
  // The offer needs the records of all four pages. Two of them are not enough, and the three cases
  // together log a single complaint.
  expect([0, 2, 4].map((count) => openWith('firstRecharge', ...some(count)))).toEqual([false, false, true])
  expect(complaint).toHaveBeenCalledOnce()
  setOption('hiddenPlatform', 'true')
  expect(open('firstRecharge')).toEqual([])
  // Options outlive the reset before each test, so this one is taken back here.
  setOption('hiddenPlatform')
})

test('views hear of what may change their answer', () => {
  const heard: boolean[] = []
  const player = funOpen.watch('chat', (isOpen) => heard.push(isOpen))
  cache.update({ 'User.getInfo': { i: { sc: 5 } } })
  cache.update({ 'User.getInfo': { i: { '@s.moduleOff': off(8) } } })
  // What is no text switches nothing off.
  cache.update({ 'User.getInfo': { i: { '@s.moduleOff': 3 } } })
  player.dispose()
  cache.update({ 'User.getInfo': { i: { '@s.moduleOff': '' } } })
  // The first answer comes on watching. The change of sc adds nothing as the answer stays the
  // same, and nothing is heard after the disposal.
  expect(heard.splice(0)).toEqual([true, false, true])

  // A view part can be watched in place of a callback; the answer then sets both of its flags.
  const part = { visible: true, includeInLayout: true } as any
  const activities = funOpen.watch('tomb', part)
  expect([part.visible, part.includeInLayout]).toEqual([false, false])
  list(listed('tomb'))
  expect(part.visible).toBe(false)
  // A changed activity list reaches the part with the next frame, not at once.
  runFrame(false)
  expect([part.visible, part.includeInLayout]).toEqual([true, true])
  list()
  // Disposed before the frame, the watcher drops the pending change, so the part stays visible
  // although the list is empty.
  activities.dispose()
  runFrame(false)
  expect(part.visible).toBe(true)
})

test('competitions join with the round that the tables know', () => {
  funOpen.registerFun('rush', 'activity')
  funOpen.registerFun('ranks', 'activitys', ['rush'], 'rush')
  list(listed('rush', { cId: 2 }))
  // The round is known, but level 10 is below the 20 that the entrance row asks for, and ranks
  // depends on rush.
  expect(open('rush', 'ranks')).toEqual([])
  playAs({ lv: 20, mlv: 20 })
  expect([open('rush', 'ranks'), funOpen.isInAct('ranks' as string), funOpen.isInAct('sign')]).toEqual([
    ['rush', 'ranks'],
    true,
    false,
  ])
  // The table lists only round 2 for rush, so round 3 stays closed even though the level is
  // reached.
  list(listed('rush', { cId: 3 }))
  expect(open('rush')).toEqual([])
})
