/*
 * Feeds badge rows made-up server answers, player fields and a fake clock, and checks when each
 * badge lights and goes dark. A test shows its rows first, then changes the cache, settings or
 * time and reads `now`, which reflects the state after a frame. The tables below and the typical
 * player of level 40 are shared by the tests, so their numbers decide many expectations. The
 * helpers `become`, `pass` and `run` change the player, the time and the running activity.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { getSocket } from '../../../../framework/net/socket'
import { put } from '../../../../framework/runtime/events'
import { ActivityManager } from '../../../core/activity/activityManager'
import { setGameSetValue } from '../../../core/player/gameSet'
import { screens } from '../../../core/session/screens'
import { changePlayer, setTable, testClock } from '../../../core/testing'
import { DailyBossList } from '../../../models/bosses/dailyBossList'
import { setFoodBagRed } from '../../../models/food'
import { playTypical, useGrowthTables } from '../../../models/testing'
import { BanquetInviteState } from '../../../shared/food'
import { FunKey } from '../../../shared/funKey'
import { checkAchievement } from '../../../shared/growth/rows/checkAchievement'
import { PropId } from '../../../shared/propIds'
import type { UserRecord } from '../../../shared/userRecord'
import { MissionBossList } from '../../../world/bosses/missionBossList'
import { worldPorts } from '../../../world/worldPorts'
import type { RedRow } from '../redRow'
import { haveAllFeatures, showRow } from '../testing'
import * as arena from './arena'
import * as home from './homeLife'
import * as world from './world'
import '../keepers/escortNews'
import '../keepers/guildPrefix'

vi.mock('../../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../../engine/net/httpRequest', () => ({}))

const NOW = 1_000_000
useGrowthTables()
haveAllFeatures()
/**
 * The values of a numeric enum include its names as strings; the filter keeps the numbers, which
 * serve as ids.
 */
const keys = Object.values(FunKey).filter((key) => typeof key === 'number')
// Level 99 keeps `chouka2` closed for a player of level 40, while the other features open at 1.
// The test of free draws depends on it.
setTable('open_level', Object.fromEntries(keys.map((id) => [id, { id, lv: id === FunKey.chouka2 ? 99 : 1 }])))
setTable('group', { 2: { id: 2, map: 1002, brotherMap: 401 } })
setTable('map', { 3: { id: 3, entTaskId: 5 }, 4: { id: 4, showTaskId: 9 } })
// This way leads to map 3, whose `entTaskId` 5 lies behind the player's main task 8, so respect
// and tickets alone decide in the test of escorts.
setTable('escort', { 1: { mapid: 3, cost: 50 } })
setTable('mission_daily', {
  1: { id: 1, type: 1, lv: 1, bossId: 1 },
  2: { id: 2, type: 1, lv: 1, lvLimit: 30, bossId: 2 },
})
setTable('pvp_week_award', { 1: { winStreak: 3 } })
setTable('check_achievement', checkAchievement)

// The clock returns to zero before it is set, because `pass` adds to it. The next day is 99,999
// seconds off, far beyond the 211 seconds that the longest test lets pass, so no change of day
// interferes.
beforeEach(() => {
  vi.useFakeTimers()
  testClock.ms = 0
  testClock.set(NOW)
  const quest = { mainTask: { id: 8, do: 0, pg: 0 }, nextDayTime: NOW + 99_999 }
  playTypical(40, {
    group: 2,
    guildId: 9,
    respect: 0,
    invitePoint: { point: 0 },
    ...quest,
  } as Partial<UserRecord>)
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(false)
})
// What is still pending runs while timers are fake; once the real ones are back it could no longer
// be run from here.
afterEach(() => {
  changePlayer()
  vi.runOnlyPendingTimers()
  vi.useRealTimers()
})

function become(fields: object, event?: string): void {
  const changes = Object.entries(fields).map(([field, value]) => [`@s.${field}`, value])
  cache.update({ 'User.getInfo': { i: Object.fromEntries(changes) } })
  if (event) put(event)
}
/**
 * The clock moves before the timers, so a callback that comes due already reads the later time.
 */
function pass(seconds: number): void {
  testClock.ms += seconds * 1000
  vi.advanceTimersByTime(seconds * 1000)
}
/**
 * By default the activity starts in 10 seconds, ends at 100 and gives awards until 200. `more` is
 * spread last and can replace these times. The map of activities is rebuilt after the cache was
 * set, since it is made from that list.
 */
function run(id: string, more: object = {}): void {
  const times = { start: NOW + 10, end: NOW + 100, awardEnd: NOW + 200 }
  cache.set('Activity.getList', { v: 1, l: [{ id, idx: 1, cId: 1, ...times, ...more }] })
  ActivityManager.initActMap(true)
}

test('the first disciple is told of even where the player cannot follow', () => {
  const badge = showRow(world.MapActRed)
  const places = () => {
    const { curBrotherMissionId, curBrotherMapId } = MissionBossList.i
    return [badge.now, curBrotherMissionId, curBrotherMapId]
  }
  expect(places()).toEqual([false, 0, 0])
  // The mission is enough for the badge: it lights with 401 while the map is still 0. The map
  // becomes 4 later, with main task 9, the `showTaskId` of that map.
  become({ patrolMap: 1 }, 'user_patrolMap_change')
  expect(places()).toEqual([true, 401, 0])
  become({ mainTask: { id: 9, do: 0 } }, 'main_task_change')
  become({ patrolTimes: 1 }, 'user_patrolTimes_change')
  expect(places()).toEqual([false, 401, 4])
})

test('an escort needs respect or a ticket, and robberies are counted aloud', () => {
  const told: string[] = []
  screens.tooltip = (text) => void told.push(text)
  const badge = showRow(world.EscortRed)
  cache.set('Escort.getInfo', { i: { snatchCount: 1, award: 0, status: 0 } })
  // The first count of robberies is silent; the rise from 1 to 2 further down gives exactly one
  // tooltip.
  expect([badge.now, told]).toEqual([false, []])
  // One short of the cost of 50. The ticket added next makes up for it, although respect stays at
  // 49.
  become({ respect: 49 })
  expect(badge.now).toBe(false)
  cache.update({ 'Bag.getList': { l: { '@a': [{ cId: PropId.escortCost, num: 1 }] } } })
  expect(badge.now).toBe(true)
  cache.update({ 'Escort.getInfo': { i: { '@s.status': 1, '@s.snatchCount': 2 } } })
  expect([badge.now, told.length]).toEqual([false, 1])
  // A waiting award lights the badge even while `status` is 1, which had just darkened it.
  cache.update({ 'Escort.getInfo': { i: { '@s.award': 1 } } })
  expect(badge.now).toBe(true)
})

test('of daily bosses those count that the player awaits and may still fight', () => {
  const badge = showRow(world.DailyBossRed)
  // Before the lists of bosses arrive, the server's state is compared with the player's level: 41
  // is too much at 40 and enough at 41.
  cache.set('RedDot.getInfo', { dailyFb: { state: 41 } })
  expect(badge.now).toBe(false)
  become({ lv: 41 }, 'user_lv_change')
  expect(badge.now).toBe(true)
  cache.set('DailyBoss.getInfo', { info: { 1: { num: 1 } } })
  cache.set('DailyBoss.getList', { l: { 1: { ms: [{ cId: 1, nextTime: NOW + 31 }] } } })
  expect(badge.now).toBe(false)
  // `isSign` is set on the bosses directly, which changes no cache, so the event has to be put by
  // hand.
  for (const boss of DailyBossList.i.getList()) boss.isSign = true
  put('boss_revive_select_change')
  expect(badge.now).toBe(false)
  // The boss already counts as back here, one second before its `nextTime` of `NOW + 31`.
  pass(30)
  expect(badge.now).toBe(true)
})

test('a free draw of a tier that is open', () => {
  const badge = showRow(world.LotteryRed)
  const tier = (freeTimes: number, freeCd: number, tenFreeCd = -1) => ({ freeTimes, freeCd, tenFreeCd })
  // The second tier has been free for 5 seconds but is closed, so the badge waits for the first at
  // `NOW + 20`.
  cache.set('Card.getDrawInfo', { l: [tier(1, NOW + 20), tier(1, NOW - 5)] })
  expect(badge.now).toBe(false)
  pass(20)
  expect(badge.now).toBe(true)
  // The first tier has nothing free and the second is still closed. The light comes from the
  // third, whose ten draws are free since `NOW` though its `freeTimes` is 0.
  cache.set('Card.getDrawInfo', { l: [tier(0, 0), tier(1, NOW - 5), tier(0, 0, NOW)] })
  expect(badge.now).toBe(true)
})

test('the arena: an attempt, a box for victories, or the time of the next attempt', () => {
  const badge = showRow(arena.ArenaRed)
  const ladder = (num: number, win: number, ids: number[] = []) =>
    cache.set('NewArena.getInfo', { num, win, ids, nextTime: NOW + 50 })
  // In turn: an attempt is left; two victories are too few; three reach the `winStreak` of the
  // table; the same box is listed in `ids` as taken.
  const seen = [() => ladder(1, 0), () => ladder(0, 2), () => ladder(0, 3), () => ladder(0, 3, [1])]
  // The array literal runs `set()` before it reads the badge, so each answer belongs to its own
  // state.
  expect(seen.map((set) => [set(), badge.now][1])).toEqual([true, false, true, false])
  // With no attempts and the box taken, the passing of `nextTime` is what lights it.
  pass(50)
  expect(badge.now).toBe(true)
})

test.each<[string, RedRow, string, object]>([
  ['the island', arena.HeroLandClickRed, 'heroLand', { heroLand_start: NOW + 10 }],
  ['matches between servers', arena.CrossTimesRed, 'crossArena', {}],
])('%s: from the beginning of the round to its end', (_, row, id, seen) => {
  const badge = showRow(row)
  run(id, { num: 1 })
  expect(badge.now).toBe(false)
  pass(11)
  expect(badge.now).toBe(true)
  // Once the start is stored as seen, the island goes dark in the middle of its round. The other
  // row brings no settings and skips the loop.
  for (const [setting, value] of Object.entries(seen)) {
    setGameSetValue(setting, value)
    put('update_heroLand_start')
    expect(badge.now).toBe(false)
    // Taken back, so that the darkness at the end comes from the time and not from this setting.
    setGameSetValue(setting, 0)
  }
  // Now 211 seconds in, past the end at 100 and the awards at 200.
  pass(200)
  expect(badge.now).toBe(false)
})

test('a guild battle is news when it is announced and when it begins', () => {
  const badge = showRow(arena.GuildBattleRed('guildBattle'))
  const look = (time: number) => {
    setGameSetValue('guildBattle_time', time)
    put('on_upDate_guildBattle_time')
    return badge.now
  }
  run('guildBattle')
  // Storing the start at `NOW + 10` silences the announcement. One second after that start the
  // badge is lit again, until the end at `NOW + 100` is stored.
  expect([badge.now, look(NOW + 10)]).toEqual([true, false])
  pass(11)
  expect([badge.now, look(NOW + 100)]).toEqual([true, false])
  // Clears what was seen, so that leaving the guild is what darkens the badge.
  look(0)
  become({ guildId: 0 }, 'user_guild_change')
  expect(badge.now).toBe(false)
})

test("who leaves the guild has no part in its event's name any more", () => {
  run('leagueRename', { start: NOW - 5, renameNum: '5', pre: '青', awardNum: [] })
  setGameSetValue('renameopentime', NOW - 5)
  const rows = [arena.LeagueRenameRed, arena.LeagueRenameTask(0), arena.LeagueRenameTask(5)]
  const badges = rows.map((row) => showRow(row))
  expect(badges.map(({ now }) => now)).toEqual([true, false, true])
  become({ guildId: 0 }, 'user_guild_change')
  expect(badges.map(({ now }) => now)).toEqual([false, false, false])
  // The activity itself changes too: its count falls from 5 to 0 and `pre` is removed, so later
  // readers find nothing of the old guild.
  expect(ActivityManager.getActivity('leagueRename')).toMatchObject({ renameNum: '0' })
  expect(ActivityManager.getActivity('leagueRename')).not.toHaveProperty('pre')
})

test('the tower from its twentieth floor on, the smith for a level that he has not seen', () => {
  worldPorts.showWeaponDeeds = () => {}
  const [tower, smith] = [showRow(arena.NewTowerRed), showRow(arena.YanBingRed)]
  const climb = (f: number, t: number) => {
    cache.set('Tower.getInfo', { i: { f, t }, ext: NOW + 500 })
    return tower.now
  }
  // Floor 19 is too low, floor 20 lights with `t` at 0, and `t` at 1 darkens it again.
  expect([climb(19, 0), climb(20, 0), climb(20, 1)]).toEqual([false, true, false])
  become({ arm: 12 }, 'user_arm_change')
  expect(smith.now).toBe(false)
  // An empty list differs from none: before the answer is there the smith stays dark, and with no
  // deed claimed he lights.
  cache.set('CheckArm.getList', { l: [] })
  expect(smith.now).toBe(true)
  cache.set('CheckArm.getList', { l: [{ aw: 1 }, { aw: 1 }, { aw: 1 }, { aw: 1 }] })
  expect(smith.now).toBe(false)
})

test('at home: guests, dishes and companions', () => {
  const rows = [home.GoBanquetRed, home.InviteBanquetRed, home.EatFoodRed, home.FoodBagRed, home.PartnerRed]
  const badges = rows.map((row) => showRow(row))
  const lit = () => badges.map(({ now }) => now)
  expect(lit()).toEqual([false, false, false, false, false])
  cache.set('RedDot.getInfo', { food: { state: { 1: 2 } }, eatFood: { state: 0 } })
  cache.set('Food.getCookedList', { l: [{ id: 1, status: BanquetInviteState.REJECT }] })
  cache.set('Food.getList', { l: [{ id: 1, finishTime: NOW + 500 }] })
  setFoodBagRed(true)
  become({ invitePoint: { point: 1 } })
  expect(lit()).toEqual([true, true, true, true, true])
  cache.set('Food.getPersonalInviteList', { l: [] })
  cache.set('Food.getCookedList', { l: [] })
  setFoodBagRed(false)
  // Both lists and the flag of the food bag were emptied, which darkens three badges. The states
  // behind the third and fifth were not touched.
  expect(lit()).toEqual([false, false, true, false, true])
})
