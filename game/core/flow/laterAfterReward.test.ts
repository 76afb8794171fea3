/*
 * Checks the order in which rewards, level-up boxes, fights and guides let waiting steps run. The
 * level-up port is replaced so that each box hands over its closing function, which a test calls
 * when the player would close it. Steps write their names into one shared list, and a test
 * compares that list after closing boxes, putting events and running frames. The listeners are
 * installed once for all tests, so every test begins by ending the session before it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UserInfoService } from '../player/userInfoService'
import { resetSessionValues, setSessionValue } from '../session/sessionValues'
import { playAs, testClock } from '../testing'
import { installGameInited, runAfterGameInited } from './afterGameInited'
import { installLaterAfterReward, laterAfterReward } from './laterAfterReward'
import { levelUpPort, showLevelUp } from './levelUps'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

installLaterAfterReward()
installGameInited()

const steps: string[] = []
const step = (name: string) => () => steps.push(name)
let closeBox: (() => void)[] = []

/**
 * The queue looks again through callLaterTwice after the last awaited event, so one frame would be
 * too few.
 */
function twoFrames(): void {
  runFrame(false)
  runFrame(false)
}

/**
 * The box has to be shown before the event is put: without a box, user_lv_change counts the level
 * as known and nothing would wait for it.
 */
function riseTo(level: number): void {
  const { i } = cache.get('User.getInfo')
  const before = i.lv
  i.lv = level
  showLevelUp(before, level, step(`told of ${level}`))
  put('user_lv_change')
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Has to come before playAs: while a box still counts as shown, the new player's level would not
  // be taken as known.
  put('dispose_game')
  resetSessionValues()
  testClock.set(1)
  levelUpPort.open = (_before, _after, closed) => closeBox.push(closed)
  closeBox = []
  steps.length = 0
  playAs({ uId: 1, lv: 10 })
})

test('without anything in the way it runs at once', () => {
  expect([laterAfterReward('quest', step('quest')), steps]).toEqual([true, ['quest']])
})

test('follow-ups wait for every reward, also for those that come while they wait', () => {
  setSessionValue('RewardShow', true)
  riseTo(11)
  expect(laterAfterReward('quest', step('old quest'))).toBe(false)
  laterAfterReward('guide', step('guide'))
  laterAfterReward('quest', step('quest'))
  closeBox[0]()
  twoFrames()
  expect(steps.splice(0)).toEqual(['told of 11'])
  put('common_reward_closed')
  // The next reward is on the screen already.
  twoFrames()
  expect(steps).toEqual([])
  setSessionValue('RewardShow', false)
  put('common_reward_closed')
  twoFrames()
  // The quest comes first although its callback was replaced last, because a Map keeps the place
  // of a key that is set again.
  expect(steps).toEqual(['quest', 'guide'])
})

test('levels are told one after the other, and nothing begins before the last', () => {
  riseTo(11)
  riseTo(12)
  laterAfterReward('guide', step('guide'))
  expect(closeBox.length).toBe(1)
  closeBox[0]()
  // The first closing ends the wait, but with the second box up level 12 is not yet acknowledged,
  // so the new look waits again.
  twoFrames()
  expect([steps.splice(0), closeBox.length]).toEqual([['told of 11'], 2])
  closeBox[1]()
  twoFrames()
  expect(steps).toEqual(['told of 12', 'guide'])
})

test('a level gained under a guide has no box to wait for', () => {
  const player = singleton(UserInfoService)
  player.lockChange(true)
  cache.get('User.getInfo').i.lv = 11
  laterAfterReward('guide', step('guide'))
  player.lockChange(false)
  put('user_lv_change')
  twoFrames()
  expect(steps).toEqual(['guide'])
})

test.each([
  ['a boss fight', 19, false],
  ['life in the city', 8, true],
])('%s', (_name, type, runs) => {
  setSessionValue('in_fight', { fightType: () => type })
  expect(laterAfterReward('quest', step('quest'))).toBe(runs)
})

test('the next player has nothing to wait for', () => {
  riseTo(11)
  laterAfterReward('guide', step('guide'))
  put('dispose_game')
  // The old session's box no longer matches the one shown, so closing it tells nothing.
  closeBox[0]()
  playAs({ uId: 2, lv: 40 })
  twoFrames()
  // Both mentions of steps are the same array, so both show what the call between them added.
  expect([steps, laterAfterReward('quest', step('quest')), steps]).toEqual([['quest'], true, ['quest']])
})

test('calls wait for the first game only', () => {
  const seen: unknown[] = []
  const note = (...args: unknown[]) => seen.push(...args)
  runAfterGameInited(note, null, [1, 2])
  runAfterGameInited(() => note(3))
  expect(seen).toEqual([])
  put('game_inited')
  runAfterGameInited(note, null, [4])
  // The listener went with the first event, so the second one repeats nothing.
  put('game_inited')
  expect(seen).toEqual([1, 2, 3, 4])
})
