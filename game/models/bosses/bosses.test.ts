/*
 * Drives the daily, guild, practice and pass bosses through their public calls, with socketRequest
 * replaced by a mock that takes its replies from answers. Replies land in the cache, and the
 * models work out state, health and scene keys from there and from testClock, so a test changes a
 * reply or the clock and reads the same model again. The tests share cache, clock and mock:
 * beforeEach sets them up afresh, and a test that moves testClock.ms puts it back to 0 itself.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { on, pull } from '../../../framework/runtime/events'
import { ActivityManager } from '../../core/activity/activityManager'
import { activityPorts } from '../../core/activity/activityPorts'
import { openerPorts } from '../../core/openers/openerPorts'
import { screens } from '../../core/session/screens'
import { changePlayer, playAs, setTable, testClock, useTexts } from '../../core/testing'
import { dailyTimes, dailyTrials, guildTrials, passTrials, practiceTrials } from '../../shared/trials'
import { monsters } from '../../shared/world/monsters'
import '../fillPorts'
import { DailyBossList } from './dailyBossList'
import { GuildBossList, getGuildBossTitle } from './guildBossList'
import { PracticeBossList } from './practiceBossList'
import { TrialState } from './trialBoss'
import { YumenPassManager } from './yumenPassManager'

const request = vi.hoisted(() => vi.fn())
vi.mock('../../core/net/requests', async (original) => ({
  ...(await original<object>()),
  socketRequest: request,
}))

useTexts()
setTable('monster', monsters)
setTable('mission_daily', dailyTrials)
setTable('mission_daily_times', dailyTimes)
setTable('faction_daily', guildTrials)
setTable('cross_experience', practiceTrials)
setTable('cross_experience_buy', {})
setTable('yumen_pass_cross', passTrials)

const NOW = 1_800_000_000
/** What the server answers, by route; nothing is a refusal. */
let answers: Record<string, (p: any) => object | undefined>
const asked = () => request.mock.calls.map(([route, p]) => `${route} ${JSON.stringify(p)}`)

beforeEach(() => {
  changePlayer()
  cache.reset()
  playAs({ uId: 7, sId: 3, lv: 75, mlv: 75 })
  screens.tooltip = vi.fn()
  answers = {}
  request.mockReset()
  // mockReset has dropped the implementation, so it is set again. The route is looked up at the
  // time of the call, which lets a test swap a reply between two requests.
  request.mockImplementation(async (route: string, p: object) => answers[route]?.(p) ?? false)
  testClock.set(NOW)
})

const fallen = (cId: number, seconds: number, more = {}) => ({
  ms: [{ cId, hp: 0, maxHp: 500, nextTime: NOW + seconds }],
  cd: 0,
  kill: '燕',
  onNum: 2,
  ...more,
})
const daily = (id: number) => DailyBossList.i.getModel(id)!

test('a boss of whom nothing is known stands there unhurt; a fallen one is back a second early, and whole', async () => {
  const boss = daily(61103)
  expect([boss.state, boss.hpPercent, boss.kill, boss.onNum]).toEqual([TrialState.alive, 1, '', 0])
  answers['md.a'] = () => ({ l: { 61103: fallen(61103, 31), 61102: fallen(61102, 99) }, info: {} })
  await DailyBossList.i.req()
  expect([boss.state, boss.hpPercent, boss.kill, boss.onNum]).toEqual([TrialState.dead, 0, '燕', 2])
  // Others stay as they were told before.
  answers['md.a'] = () => ({ l: { 61103: fallen(61103, 31, { onNum: 5 }) } })
  // The reply names 61103 alone; req spreads it over the cached records, so 61102 keeps its own.
  await DailyBossList.i.req([61103])
  expect([boss.onNum, daily(61102).state]).toEqual([5, TrialState.dead])
  // The return is due at NOW + 31, less the early second: at NOW + 30 he is back. The record still
  // says hp 0, which hpPercent then reads as whole.
  testClock.ms = 30_000
  expect([boss.state, boss.hpPercent, boss.isAlive()]).toEqual([TrialState.alive, 1, true])
  // Level 130 is past the row's lvLimit, so isAlive turns false although the state stays alive.
  playAs({ lv: 130 })
  expect(boss.isAlive()).toBe(false)
  testClock.ms = 0
})

test('who is awaited is asked once, and nobody waits any more for a boss that he has outgrown', async () => {
  answers['u.gns'] = () => ({ l: ['61101', '61102'] })
  answers['u.sns'] = () => ({})
  const changes = vi.fn()
  const listener = on('boss_revive_select_change', changes)
  await Promise.all([DailyBossList.i.getRevive(), GuildBossList.i.getRevive()])
  await DailyBossList.i.getRevive()
  // 61101 was in the reply, but level 75 has outgrown him. stopReminding clears isSign before it
  // sends u.sns, so the sign is gone without waiting for that answer.
  expect([61101, 61102, 61103].map((id) => daily(id).isSign)).toEqual([false, true, false])
  expect(asked()).toEqual([
    'u.gns {"type":"dailyFb"}',
    'u.gns {"type":"guildFb"}',
    'u.sns {"type":"dailyFb","bId":61101,"isCheck":0}',
  ])
  expect(changes.mock.calls.map(([type]) => type)).toContain('dailyFb')
  listener.dispose()
  // The end of a session makes the list forget its models; those built next carry no sign.
  changePlayer()
  expect(daily(61102).isSign).toBe(false)
})

test('fights that are left, and the price of the next; before the first list nobody knows', async () => {
  expect(activityPorts.bossFights(1)).toBeUndefined()
  answers['md.a'] = () => ({ l: {}, info: { 1: { num: -1, ad: 0, pay: 0 }, 2: { num: 1, ad: 0, pay: 1 } } })
  await openerPorts.refreshBosses('daily')
  const fights = (type: number) => {
    const { limitFreeNum, limitPayNum, curBuyCost } = activityPorts.bossFights(type)!
    return [limitFreeNum, limitPayNum, curBuyCost]
  }
  // Type 1: -1 fights left is raised to 0, and with nothing bought the first price, 50, applies.
  // Type 2: its one purchase is used up, so no price is left and the cost is 0. Type 3 is absent
  // from info and counts as used up.
  expect([1, 2, 3].map(fights)).toEqual([
    [0, 1, 50],
    [1, 0, 0],
    [0, 0, 0],
  ])
})

test('whoever waits for a list hears that it was refused', async () => {
  await expect(openerPorts.refreshBosses('guild')).rejects.toEqual({ err: 400 })
  // The title comes from the tables alone, so it needs no answer from the server.
  expect(getGuildBossTitle(61501)).toBe('聚义大会-聚义堂主(45级)')
})

test('the practice grounds show the map of their round, and the gifts can be asked for before they were open', async () => {
  const names = () => PracticeBossList.i.getList().map(({ name }) => name)
  // With no round running, the list falls back to its first map and the player's own server, 3.
  expect([names()[0], PracticeBossList.i.serverList(), PracticeBossList.i.isFightNotBegin()]).toEqual([
    '盲棋先生',
    [3],
    true,
  ])
  const times = { start: NOW - 5, end: NOW + 50, awardEnd: NOW + 90 }
  const round = { id: 'practice', idx: 1, cId: 1, ...times, mapType: 175, servers: [1, 2, 3] }
  const activity = vi.spyOn(ActivityManager, 'getActivity')
  activity.mockReturnValue(round)
  // Map 175 differs from the one last shown, so getList drops its models and builds those of the
  // new map.
  expect([names()[0], PracticeBossList.i.serverList(), PracticeBossList.i.isFightOver()]).toEqual([
    '铁鬃头陀',
    [1, 2, 3],
    false,
  ])
  // Here l is an array, which recordsOf turns into records by id. With kill undefined, the guild's
  // name takes its place.
  answers['cr.a'] = () => ({
    l: [{ id: 61302, ...fallen(61302, 9), kill: undefined, guild: '听雨楼', gId: 1 }],
  })
  await PracticeBossList.i.req([61302])
  const boss = PracticeBossList.i.getModel(61302)!
  expect([boss.kill, boss.sceneId]).toEqual(['听雨楼', 'practice_61302_1'])
  answers['ac.xb'] = () => ({ gifts: { 5: 1 } })
  await pull('on_reset_practice')
  expect(cache.get('Practice.getInfo')).toEqual({ gifts: { 5: 1 } })
  activity.mockRestore()
})

test('bosses of the pass tell when something changed, and lie where the latest record says', async () => {
  const pass = YumenPassManager.Instance
  let record = { id: 61601, ...fallen(61601, 10), guild: '', gId: 1, h: 'a', p: 'b' }
  answers['cr.a'] = () => ({ l: [record], p: 1, t: 'key' })
  const changes = [await pass.getBossList(), await pass.getBossList()]
  record = { ...record, onNum: 3 }
  changes.push(await pass.getBossList([61601]))
  record = { ...record, p: 'c', gId: 7 }
  changes.push(await pass.getBossList())
  // True for the first list and for onNum going from 2 to 3; false for the same record again and
  // for new p and gId alone, though these are still stored, as the lines below show.
  expect(changes).toEqual([true, false, true, false])
  const boss = pass.getBossModel(61601)
  expect(cache.get('CrossToken.getList', 'l.61601.data.p')).toBe('c')
  expect([boss.sceneId, boss.isDie, boss.nextTime]).toEqual(['yumenPass_61601_7', true, NOW + 9])
  testClock.ms = 10_000
  // Once back, a pass boss with hp 0 of 500 shows 1 / 500, not the full bar of a daily boss.
  expect([boss.isDie, boss.hpPercent]).toEqual([false, 1 / 500])
  testClock.ms = 0
})
