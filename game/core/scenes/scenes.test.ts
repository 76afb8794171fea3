/*
 * Checks scene keys, scene names and the boss services against a handful of config rows. The
 * tables are filled once while the file loads and shared by the tests, whereas the cache, the
 * clock and the list of opened bosses start afresh before each one. Players enter through playAs,
 * and dialogs and ports are replaced by functions that write down what they were asked.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getLocale } from '../../../framework/data/locale'
import { activityPorts } from '../activity/activityPorts'
import { type Answer, screens } from '../session/screens'
import { playAs, setTable, testClock, useTexts } from '../testing'
import { isGuildBossFightTime, openDailyBossChecked, reviveBossesAtLevel } from './bosses'
import { getSceneConfig, isFightSceneKey, mapIdToNpcScene, npcSceneToMapId } from './sceneKeys'
import {
  getDailyBossSceneName,
  getMissionSceneName,
  getTombSceneName,
  getYumenPassSceneName,
} from './sceneNames'

// Empty modules take the place of the socket and HTTP code, so importing the services does not run
// it.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))
/**
 * vi.mock is lifted above the other statements, so the list that its factory uses has to be lifted
 * with it.
 */
const opened = vi.hoisted(() => [] as unknown[])
vi.mock('../openers/openModule', () => ({
  OpenModule: { openDailyBoss: (type: number) => void opened.push(type) },
}))

setTable('mission', { 1001: { id: 1001, name: '松林', bossId: '7,8' } })
// Types 1 and 2 open at different levels: a player of level 30 gets into type 1 through row 2, but
// not into type 2, which needs 90.
setTable('mission_daily', {
  1: { id: 1, bossId: 8, type: 1, lv: 40 },
  2: { id: 2, bossId: 7, type: 1, lv: 30 },
  3: { id: 3, bossId: 9, type: 2, lv: 90 },
})
setTable('yumen_pass_cross', { 5: { id: 5, area: '瓮城' } })
setTable('tomb_forbidden_area', { 5: { id: 5, bossId: 8 } })
setTable('monster', { 7: { id: 7, name: '刀客', lv: 12 }, 8: { id: 8, name: '剑魔', lv: 60 } })
useTexts()

const now = 1_800_000_000

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  opened.length = 0
  cache.reset()
  testClock.set(now)
})

test('a scene’s key leads to its row', () => {
  // Both mission keys lead to row 1001, whatever follows the id. crossTomb_5 is a fight key
  // without a row, because its table is not set here.
  const keys = ['main_1001', 'mission_1001_2', 'yumenPass_5', 'crossTomb_5', 'city']
  expect(keys.map((key) => [isFightSceneKey(key), getSceneConfig(key)?.id])).toEqual([
    [true, 1001],
    [true, 1001],
    [true, 5],
    [true, undefined],
    [false, undefined],
  ])
  // Ids that are already converted, and those outside the shifted range such as 2003, come back
  // unchanged in either direction.
  expect([5, 205, 2003].map(npcSceneToMapId)).toEqual([205, 205, 2003])
  expect([5, 205, 2003].map(mapIdToNpcScene)).toEqual([5, 5, 2003])
})

test('scenes are named after their boss where they have one', () => {
  expect([
    getMissionSceneName(1001),
    getDailyBossSceneName(1),
    getYumenPassSceneName(5),
    getTombSceneName(5),
    getTombSceneName(5, true),
  ]).toEqual(['主线关卡-松林(12级)', '日常历练-剑魔(60级)', '瓮城', '古墓禁地-剑魔(60级)', ''])
})

test('the guild’s bosses fight by day', () => {
  // Moves the end of the day instead of the clock: for 36,000 it lies 50,400 seconds ahead, which
  // makes now 10:00:00.
  const at = (secondsOfDay: number) => {
    playAs({ nextDayTime: now - secondsOfDay + 86_400 })
    return isGuildBossFightTime()
  }
  // Both limits are outside the fight time: 10:00:00 and 22:59:59 are refused, one second further
  // in is accepted.
  expect([36_000, 36_001, 82_798, 82_799].map(at)).toEqual([false, true, true, false])
})

test('bosses of the level just reached tell when they are back', () => {
  const reminded = vi.spyOn(activityPorts, 'remindOfBoss')
  // Level 35 matches no row and reminds of nothing; 30 and 40 bring the bosses of rows 2 and 1.
  for (const lv of [30, 35, 40]) {
    playAs({ lv })
    reviveBossesAtLevel()
  }
  expect(reminded.mock.calls).toEqual([[7], [8]])
})

test('nobody fights without rewards unless they want to', async () => {
  const [tips, questions, bought]: unknown[][] = [[], [], []]
  // Read when a dialog is answered, so assigning it, as the loop below does, decides the next
  // answer.
  let answer: Answer = 'close'
  vi.spyOn(getLocale(), 'init').mockResolvedValue()
  screens.tooltip = (text) => void tips.push(text)
  screens.confirm = async ({ text }) => {
    questions.push(text)
    return answer
  }
  activityPorts.buyBossFights = (type) => void bought.push(type)
  playAs({ lv: 30 })
  await openDailyBossChecked(2)
  expect([tips, opened]).toEqual([['等级达到90开启'], []])
  await openDailyBossChecked(1)
  // Taking the entries out while comparing them leaves the list empty for the checks that follow.
  expect(opened.splice(0)).toEqual([1])
  activityPorts.bossFights = () => ({ freeNum: 3, limitFreeNum: 0, limitPayNum: 1, curBuyCost: 20 })
  for (answer of ['close', 'no'] as const) await openDailyBossChecked(1)
  // Neither answer opens the boss, and just one of the two leads to a purchase.
  expect([questions.length, bought, opened]).toEqual([2, [1], []])
  answer = 'yes'
  await openDailyBossChecked(1)
  await openDailyBossChecked(1, false)
  // The yes adds a third question and opens the boss. Passing false opens it again without asking.
  expect([questions.length, opened]).toEqual([3, [1, 1]])
})
