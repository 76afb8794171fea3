/*
 * Checks the badges of timed events and competitions by writing an event list and server state
 * into the cache, moving a fake clock and reading the badge after each step. Tables and functions
 * are registered once while the module loads, whereas clock, player and socket stubs are set up
 * anew before each test. Requests go to a stub that notes them in `asked`, so a test can also tell
 * when the server was consulted.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { getSocket } from '../../../../framework/net/socket'
import { on, put } from '../../../../framework/runtime/events'
import { ActivityManager } from '../../../core/activity/activityManager'
import { funOpen } from '../../../core/gates/funOpen'
import { setGameSetValue } from '../../../core/player/gameSet'
import { screens } from '../../../core/session/screens'
import { setSessionValue } from '../../../core/session/sessionValues'
import { changePlayer, setTable, testClock } from '../../../core/testing'
import { RankDataCache } from '../../../models/rankDataCache'
import { playTypical, useGrowthTables } from '../../../models/testing'
import { FunKey } from '../../../shared/funKey'
import { activityRank } from '../../../shared/growth/rows/activityRank'
import { param } from '../../../shared/growth/rows/param'
import { followPhases } from '../keepers/rankPhases'
import { haveAllFeatures, showRow } from '../testing'
import { CommActGiftPacksRed, CommActRankRed, CommActTicketRed } from './activities'
import { RankActivityRed } from './ranks'
import { changePart, lit } from './testing'

// Vitest hoists these mocks above the imports, so the engine's network modules are already empty
// when something loads them.
vi.mock('../../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../../engine/net/httpRequest', () => ({}))

const NOW = 1_000_000
useGrowthTables()
haveAllFeatures()
ActivityManager.initialize()
/**
 * The values of a numeric enum also include its names as strings, so these are filtered out before
 * the rest serve as ids.
 */
const keys = Object.values(FunKey).filter((key) => typeof key === 'number')
// The typical player of level 40 passes everything here but tomb, which asks for 99 and so gives
// the locked case of the gift test.
setTable('open_level', Object.fromEntries(keys.map((id) => [id, { id, lv: id === FunKey.tomb ? 99 : 1 }])))
setTable('open_entrance', {})
setTable('param', param)
setTable('activity_rank', { ...activityRank, guildFpRank: { ...activityRank.fpRank, id: 'guildFpRank' } })
setTable('visit_capital_buy', { 1: { cost: 100 }, 2: { cost: 300 } })
for (const id of ['fpRank', 'guildFpRank', 'bcCrossRank']) funOpen.registerFun(id, 'activity')
funOpen.registerFun('rankActivity', 'activitys', ['fpRank', 'guildFpRank'], 'battleRank')
funOpen.registerFun('crossRankActivity', 'activitys', ['bcCrossRank'], 'crossRank')

const asked: string[] = []
let isOnline = true

beforeEach(() => {
  vi.useFakeTimers()
  testClock.ms = 0
  testClock.set(NOW)
  asked.length = 0
  isOnline = true
  play(7)
  // The getter reads isOnline at each call, so a test can drop or restore the connection halfway.
  vi.spyOn(getSocket(), 'connected', 'get').mockImplementation(() => isOnline)
  vi.spyOn(getSocket(), 'request').mockImplementation(async (request) => {
    const { route, p } = request as { route: string; p: { type: string } }
    asked.push(`${route} ${p.type}`)
    return { conf: [] } as never
  })
  screens.isVisible = () => true
})
// Pending timers are run off while they are still fake, so that none is left over for the next
// test.
afterEach(() => {
  changePlayer()
  vi.runOnlyPendingTimers()
  vi.useRealTimers()
})

function play(uId: number): void {
  changePlayer()
  playTypical(40, { uId, guildId: 0, gc: 0, nextDayTime: NOW + 5000, mainTask: { id: 99, do: 0 } })
}
/**
 * Clock and timers move together a second at a time, so a timer that falls due midway sees its own
 * second and not the end of the whole span.
 */
async function pass(seconds: number): Promise<void> {
  for (let second = 0; second < seconds; second++) {
    testClock.ms += 1000
    await vi.advanceTimersByTimeAsync(1000)
  }
}
/**
 * `more` is spread last and wins over the default times: { start: NOW + 5 } moves the start and
 * leaves the end at NOW + 100. The list is replaced whole, and the activity map has to be rebuilt
 * from it afterwards.
 */
function run(id: string, more: object = {}): void {
  const times = { start: NOW - 10, end: NOW + 100, awardStart: NOW + 110, awardEnd: NOW + 200 }
  cache.set('Activity.getList', { v: 1, l: [{ id, idx: 1, cId: 1, num: 10, ...times, ...more }] })
  ActivityManager.initActMap(true)
}

test('free gifts of an event: until its panel has found none, for the player who looked', async () => {
  const badge = showRow(CommActGiftPacksRed('palace'))
  run('palace', { start: NOW + 5 })
  expect(badge.now).toBe(false)
  await pass(7)
  expect(badge.now).toBe(true)
  put('commActGiftPacks_upDate_canGet', 'crossPalace', false)
  expect(badge.now).toBe(true)
  put('commActGiftPacks_upDate_canGet', 'palace', false)
  expect(badge.now).toBe(false)

  play(8)
  badge.init()
  run('palace')
  expect(badge.now).toBe(true)
  // The next day begins at NOW + 5000, so 86,400 seconds earlier is the start of today, the value
  // at which the row stays dark until the day changes.
  setGameSetValue('palace_GiftPacksAwded', NOW + 5000 - 86_400)
  put('next_day_change')
  expect(badge.now).toBe(false)
  setGameSetValue('palace_GiftPacksAwded', 0)
  put('next_day_change')
  expect(badge.now).toBe(true)
  // The clock stood at NOW + 7, so this takes it to NOW + 108, past the end at NOW + 100.
  await pass(101)
  expect(badge.now).toBe(false)

  const locked = showRow(CommActGiftPacksRed('tomb'))
  run('tomb')
  expect(locked.now).toBe(false)
})

test('chests of an event: for stamina spent, each once', () => {
  const badge = showRow(CommActTicketRed('palace'))
  run('palace', { phy: 99, awardNode: [] })
  // The chests cost 100 and 300. Stamina of 99 reaches none, 100 the first, opening position 0
  // puts the badge out, and 300 reaches the second. The changes add up, since they patch the same
  // event.
  const seen = [{}, { '@s.phy': 100 }, { '@s.awardNode': [0] }, { '@s.phy': 300 }].map((fields) => {
    changePart('palace', fields)
    return badge.now
  })
  expect(seen).toEqual([false, true, false, true])
})

test.each(['palace', 'svPalace', 'psPalace'])('a reward under %s waits from the awards on', async (name) => {
  const badge = showRow(CommActRankRed('palace'))
  run('palace')
  cache.set('RedDot.getInfo', { rankActivity: { [name]: 1 } })
  expect(badge.now).toBe(false)
  // Awards start at NOW + 110, so 111 seconds just cross that moment; 90 more lead to NOW + 201,
  // past awardEnd at NOW + 200.
  await pass(111)
  expect([badge.now, asked]).toEqual([true, ['ac.m palace']])
  await pass(90)
  expect(badge.now).toBe(false)
})

test('a guild battle can be decided before its time', async () => {
  const badge = showRow(CommActRankRed('guildBattle'))
  run('guildBattle', { status: 1 })
  cache.set('RedDot.getInfo', { rankActivity: { guildBattle: 1 } })
  isOnline = false
  expect(badge.now).toBe(false)
  // Awards are still 110 seconds away, so the status alone must light the badge.
  changePart('guildBattle', { '@s.status': 2 })
  expect(badge.now).toBe(true)
  asked.length = 0
  isOnline = true
  put('socket_connected')
  expect(asked).toEqual(['ac.m guildBattle'])
})

// Competitions

test('a round of a competition is news once, then the server and its rewards speak', async () => {
  const badge = showRow(RankActivityRed('fpRank'))
  expect(await lit(badge)).toBe(false)
  run('fpRank', { achieveNum: 0, l: [{ id: 1, award: 0 }] })
  expect(await lit(badge)).toBe(true)
  // NOW - 10 is the start that run gives by default; storing it marks this round as read.
  setGameSetValue('fpRank', NOW - 10)
  put('RankActivity_Read')
  expect(await lit(badge)).toBe(false)

  changePart('fpRank', { '@s.achieveNum': 5000 })
  expect(await lit(badge)).toBe(true)
  changePart('fpRank', { '@s.achieveNum': 0 })
  expect(await lit(badge)).toBe(false)

  cache.set('RedDot.getInfo', { rankActivity: { fpRank: 1 } })
  expect(await lit(badge)).toBe(true)
  // While players die and come back it stays as it is.
  setSessionValue('in_fight', { maxRebornTime: () => 3 })
  cache.set('RedDot.getInfo', { rankActivity: {} })
  expect(await lit(badge)).toBe(true)
  setSessionValue('in_fight', null)
  expect(await lit(badge)).toBe(false)
})

test('those of guilds want a vote, those between servers have a switch of their own', async () => {
  const [guild, cross] = [showRow(RankActivityRed('guildFpRank')), showRow(RankActivityRed('bcCrossRank'))]
  // Both rounds are marked as read, so that being new cannot light either badge.
  for (const id of ['guildFpRank', 'bcCrossRank']) setGameSetValue(id, NOW - 10)
  run('guildFpRank')
  expect(await lit(guild)).toBe(false)
  cache.update({ 'User.getInfo': { i: { '@s.guildId': 3 } } })
  put('ON_ENTER_GROUP_CHANNEL')
  expect(await lit(guild)).toBe(true)
  changePart('guildFpRank', { '@s.vote': 2 })
  expect(await lit(guild)).toBe(false)

  run('bcCrossRank')
  // The list now holds bcCrossRank alone, so the reward reported for guildFpRank lights nothing,
  // while the one under the sv name counts for bcCrossRank.
  cache.set('RedDot.getInfo', { rankActivity: { svBcCrossRank: 1, guildFpRank: 1 } })
  expect([await lit(guild), await lit(cross)]).toEqual([false, true])
})

test('the phases of a competition are told, and its winners asked for when it ends', async () => {
  const heard: string[] = []
  const handles = [
    on('Activity_Over', () => void heard.push('over')),
    on('Activity_EndfpRank', () => void heard.push('end')),
  ]
  followPhases('fpRank')
  RankDataCache.rankData.set('battleRank', { l: [], self: {} })
  run('fpRank', { start: NOW + 5, end: NOW + 20, awardStart: NOW + 40, awardEnd: NOW + 60 })
  expect(RankDataCache.rankData.size).toBe(0)
  await pass(10)
  expect([heard, asked]).toEqual([['over'], []])
  // This reaches NOW + 20, the very end of the round. The request is expected only in the seconds
  // after it.
  await pass(10)
  expect(asked).toEqual([])
  await pass(5)
  expect([heard, asked]).toEqual([['over', 'end'], ['ac.m fpRank']])
  // By NOW + 65 the awards have opened and closed, which adds one more 'end' and one more 'over'.
  await pass(40)
  expect(heard).toEqual(['over', 'end', 'end', 'over'])

  run('fpRank', { start: NOW, end: NOW + 70 })
  await pass(5)
  // The player changes just as the round ends at NOW + 70, and what was still due for the former
  // player must not be heard.
  play(8)
  heard.length = 0
  await pass(5)
  expect(heard).toEqual([])
  for (const handle of handles) handle.dispose()
})
