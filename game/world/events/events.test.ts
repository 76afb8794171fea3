/*
 * Drives the schedule of the sect war on fake timers with a socket that answers from `answer`, and
 * notes what comes of it. `begin` sets the server clock to a second counted from the war's start
 * `S`. Requests then land in `fetched`, war events in `heard` and opened pages in `opened`, and
 * the tests compare those lists. The schedule is module state, so `afterEach` has to end the
 * session before the next test starts. The last test checks the text for server lists and needs
 * none of this.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setClock } from '../../../engine/time/clock'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { on, put } from '../../../framework/runtime/events'
import { installLaterAfterReward } from '../../core/flow/laterAfterReward'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { screens } from '../../core/session/screens'
import { setSessionValue } from '../../core/session/sessionValues'
import { playAs, useTexts } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { FightType } from '../../shared/fight'
import {
  getEventInfo,
  getGroupWarChallengeTime,
  getGroupWarMissionStatus,
  isGroupWarNotice,
  setGroupEventRemind,
} from './eventSchedule'
import { getServerListText } from './serverListText'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))
// Vitest lifts this above the imports, which works because `opened` is read only when a page is
// opened, not when the mock is made.
vi.mock('../../core/openers/openModule', () => ({
  OpenModule: { openGroupWar: (...args: unknown[]) => void opened.push(args) },
}))

/** The war begins here and lasts an hour. */
const S = 1_800_000_000
const war = { st: S, et: S + 3600, msInfo: { 3: { status: 1 } } }
let answer: unknown
const opened: unknown[][] = []
const fetched: number[] = []
const heard: string[] = []
for (const event of ['group_war_start', 'group_war_close']) on(event, () => heard.push(event))

/**
 * Counted from the war's start: 321 s after `begin(-2000)` gives 321 - 2000 = -1679. `started` and
 * `begun` are declared further down, which is fine as this first runs when a request comes in.
 */
const atSecond = () => Math.round((Date.now() - started) / 1000) + begun - S
installLaterAfterReward()
let started = 0
let begun = 0

function begin(seconds: number): void {
  started = Date.now()
  begun = S + seconds
  setServerTime(begun)
}

beforeEach(() => {
  vi.useFakeTimers()
  setClock(() => Date.now())
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async () => {
    // Noted before the answer is chosen, so requests that fail are counted too.
    fetched.push(atSecond())
    if (answer instanceof Error) throw answer
    return { i: answer } as any
  })
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(true)
  screens.isOpen = () => false
  // A copy, because following the war writes `ext` onto the object it was given.
  answer = { groupWar: { ...war } }
  playAs({ uId: 5, group: 3 })
})

afterEach(() => {
  put('dispose_game')
  cache.reset()
  fetched.length = heard.length = opened.length = 0
})

test('the war is followed from edge to edge, and its beginning opens the detail', async () => {
  begin(-2000)
  await getEventInfo()
  await getEventInfo()
  await vi.advanceTimersByTimeAsync(6_000_000)
  // The second call is answered from the kept schedule. Each later request comes one second after
  // an edge: the detail at -1680, the start at 0, the end at 3600. After that the next time lies
  // in the past, so no timer is set.
  expect(fetched).toEqual([-2000, -1679, 1, 3601])
  expect(heard).toEqual(['group_war_start', 'group_war_close'])
  expect(opened).toEqual([['detail']])
})

test('who comes in the middle of a war is not told of its beginning', async () => {
  begin(60)
  await getEventInfo()
  expect(heard).toEqual([])
})

// Each row fails one condition of `wantsDetail`, while the event itself is still put.
test.each([
  ['has switched reminders off', () => setGroupEventRemind(false)],
  [
    'stands before the own sect',
    () => setSessionValue('in_fight', { fightType: () => FightType.group, groupId: 3, isOut: () => true }),
  ],
  ['has no sect', () => playAs({ uId: 5, group: 0 })],
  ['is being guided', () => (screens.isOpen = (name) => name === 'GuideClickView')],
])('a player who %s hears of the war, but keeps the screen', async (_who, prepare) => {
  begin(-10)
  prepare()
  await getEventInfo()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(heard).toEqual(['group_war_start'])
  expect(opened).toEqual([])
  // `beforeEach` resets neither the scene nor the reminder setting, so both are put back here for
  // the tests that follow.
  setSessionValue('in_fight', null)
  setGroupEventRemind(true)
})

test('a lost answer does not end the chain', async () => {
  begin(-10)
  await getEventInfo()
  answer = new Error('torn')
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await vi.advanceTimersByTimeAsync(12_000)
  answer = { groupWar: war }
  await vi.advanceTimersByTimeAsync(60_000)
  // The request at second 1 fails and is repeated 60 s later. The failure left the war noted as
  // not begun, so the late answer still counts as its beginning.
  expect(fetched).toEqual([-10, 1, 61])
  expect(heard).toEqual(['group_war_start'])
})

test('times and places of the war are answered, and nothing before the schedule is there', async () => {
  // One second before the notice begins, which is 17,880 s ahead of the war. Both ends of the
  // notice belong to it: `S` still counts, `S + 1` no longer does.
  begin(-18_000 + 119)
  expect([getGroupWarChallengeTime(), getGroupWarMissionStatus(3), isGroupWarNotice()]).toEqual([0, 0, false])
  await getEventInfo()
  expect([getGroupWarChallengeTime(), getGroupWarMissionStatus(3)]).toEqual([S + 120, 1])
  expect(isGroupWarNotice()).toBe(false)
  vi.advanceTimersByTime(1000)
  expect(isGroupWarNotice()).toBe(true)
  setServerTime(S)
  expect(isGroupWarNotice()).toBe(true)
  setServerTime(S + 1)
  expect(isGroupWarNotice()).toBe(false)
})

test('up to seven servers are named, more are counted', () => {
  useTexts()
  const ids = [1, 2, 3, 4, 5, 6, 7, 8]
  expect(getServerListText(ids.slice(0, 2))).toEqual({ str: '区服:1区、2区', isAll: true })
  expect(getServerListText(ids)).toEqual({ str: '参与区服数量:8', isAll: false })
  expect(getServerListText(ids, 2).isAll).toBe(true)
})
