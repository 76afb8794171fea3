/*
 * Runs the guild model, its proxy and the rooms against two mocked senders, one for plain requests
 * and one for payments. Both take their answers from `answers` by route, and a route without an
 * entry is refused. What the code does then shows in the cache, the player's fields, the mocked
 * screens and the names gathered in `events`. The setup before each test starts from an emptied
 * cache and a player of guild 9, so a test only adds what differs.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { on } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { ActivityManager } from '../../core/activity/activityManager'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { changePlayer, playAs, setTable, testClock, useTexts } from '../../core/testing'
import { formationLevels, formationUnlocks } from '../../shared/guild/formations'
import { guildLevels } from '../../shared/guild/levels'
import { RankDataCache } from '../rankDataCache'
import { JinLanRoom, joinRoom } from './guildRoom'
import { isGuildMember, JinLanModel } from './jinLanModel'
import { JinLanProxy } from './jinLanProxy'

/**
 * `vi.mock` is moved above the imports, so the function that its factory uses has to be hoisted as
 * well.
 */
const request = vi.hoisted(() => vi.fn())
// Only the sender is replaced; the other exports, such as the check for a refusal, stay real.
vi.mock('../../core/net/requests', async (original) => ({
  ...(await original<object>()),
  socketRequest: request,
}))
const pay = vi.hoisted(() => vi.fn())
vi.mock('../../core/net/payments', () => ({ paidRequest: pay }))

useTexts()
setTable('brother_contract', guildLevels)
setTable('brother_contract_queue', formationUnlocks)
setTable('faction_zf_lv', formationLevels)

const guild = singleton(JinLanModel)
const home = { guildId: 9, name: '听雨楼', lv: 2, role: 1, notice: '', contactInfo: '飞鸽' }
/**
 * Deliberately out of order: the leader has the least `fp`, and of the two with role 7 the weaker
 * one comes first, so sorting by role and then by `fp` can be told apart.
 */
const members = [
  { uId: 3, role: 7, fp: 50, online: 1 },
  { uId: 7, role: 1, fp: 10, online: 1 },
  { uId: 4, role: 7, fp: 90, online: 1 },
  { uId: 5, role: 2, fp: 20, online: 800 },
]

/** What the server answers, by route; nothing is a refusal. */
let answers: Record<string, object | undefined>
/**
 * Payments go through `pay` and do not show up here.
 */
const asked = () => request.mock.calls.map(([route]) => route)
const events: string[] = []
// Registered once for the whole run, which is why the array is emptied between tests and never
// replaced.
on('*', (event: string) => events.push(event))

beforeEach(() => {
  changePlayer()
  cache.reset()
  playAs({ uId: 7, guildId: 9, guildLv: 2, equipMaster: 4, cShow: 3, armSkin: 8 })
  screens.tooltip = vi.fn()
  screens.tellSuccess = vi.fn()
  screens.clearBoxes = vi.fn()
  // Copies, so that a test that changes its guild or members leaves the fixtures as they were.
  answers = { 'lg.e': { ...home }, 'lg.f': { l: structuredClone(members) } }
  for (const send of [request, pay]) {
    // The reset drops the recorded calls and the implementation too, so the latter is given again.
    send.mockReset()
    send.mockImplementation(async (route: string) => answers[route] ?? false)
  }
  testClock.set(1000)
  // Comes last, to drop events that the setup itself has caused.
  events.length = 0
})

test('before anything of the guild is loaded the player has no say in it', () => {
  // The player's own record already says guild 9, while the cache is empty: role falls back to 7,
  // and the level's row to null.
  expect([guild.isIn, guild.myRole, guild.isManager(), guild.isOwner(), guild.c]).toEqual([
    true,
    7,
    false,
    false,
    null,
  ])
})

test('the guild’s name is asked for once, and not at all without a guild', async () => {
  // Three questions share one request. The empty notice is replaced by a standing sentence.
  expect([await guild.getName(), await guild.getAnnounce(), await guild.getPhone()]).toEqual([
    '听雨楼',
    '帮主还没有留言',
    '飞鸽',
  ])
  expect(asked()).toEqual(['lg.e'])
  // What is known is of the guild that he has left.
  playAs({ uId: 7, guildId: 0 })
  expect(await guild.getName()).toBe('')
  expect(asked()).toEqual(['lg.e'])
})

test('members come with their guild, the highest places first, the player as he looks now', async () => {
  await JinLanProxy.getMembers()
  expect(asked()).toEqual(['lg.e', 'lg.f'])
  // 7 leads by role; 4 and 3 share a role, so 90 goes before 50.
  expect(guild.onlineList.map(({ uId }) => uId)).toEqual([7, 4, 3])
  expect(guild.offlineList.map(({ uId }) => uId)).toEqual([5])
  // These values are missing from the server's list and come from the player's record.
  expect(guild.getUser(7)).toMatchObject({ equipMaster: 4, cShow: 3, armSkin: 8 })
  expect(guild.memberInfo).toEqual({ 1: 1, 2: 1, 3: 0, 4: 0, 5: 0, 6: 0, 7: 2 })
  // Halls make fighters of them.
  Object.assign(guild.offlineList[0]!, { hp: 100 })
  // The lists hand out copies, so what is added to an entry does not reach the member itself.
  expect(guild.getUser(5)).not.toHaveProperty('hp')
  expect([4, 99].map(isGuildMember)).toEqual([true, false])
  // Membership follows the cached list at the moment of asking.
  cache.set('GuildMember.getList', { l: [{ uId: 99 }] })
  expect(isGuildMember(99)).toBe(true)
})

test('only the leader gives places, and only to others', async () => {
  await JinLanProxy.getMembers()
  // 7 is the player himself, and 99 is no member.
  expect([5, 4, 7, 99].map((uId) => guild.canManage(uId))).toEqual([true, true, false, false])
  expect([guild.isManager(5), guild.isManager(4), guild.isOwner(5)]).toEqual([true, false, false])
  // Role 2 counts as a manager but may not give places.
  playAs({ uId: 5, guildId: 9 })
  expect(guild.canManage(4)).toBe(false)
})

test('levels and formations follow the guild', () => {
  cache.set('guild_member.home', { ...home, lv: 10, tactics: { 2: 3 } })
  // At the highest level `nextC` still gives a row, that of level 10, and not undefined.
  expect([guild.isMaxLv, guild.maxMember, guild.nextC]).toEqual([true, 28, guildLevels[10]])
  // A formation missing from `tactics` has level 0.
  expect([guild.getZhenFaLv(1), guild.getZhenFaLv(2), guild.getZhenFaMaxLv(2)]).toEqual([0, 3, 10])
  cache.set('guild_member.home', { ...home, lv: 1 })
  expect([guild.isMaxLv, guild.getZhenfaActList()]).toEqual([false, [1]])
})

test('what is known of the guild is asked for again only when it is another one', async () => {
  const told = vi.fn()
  await JinLanProxy.bossGetInfo(told)
  await JinLanProxy.bossGetInfo(told)
  expect([asked(), told.mock.calls.length]).toEqual([['lg.e'], 2])
  // The cached guild is 9 and no longer matches the player's, which brings on the second request.
  playAs({ uId: 7, guildId: 12 })
  await JinLanProxy.bossGetInfo(told)
  expect(asked()).toHaveLength(2)
})

test('who leaves has no guild at once, and the next one greets him anew', async () => {
  cache.set('guild_member.home', { ...home, name: '<b>' })
  setGameSetValue('last_guild', 9)
  RankDataCache.rankData.set('guild2', { l: [], self: {} })
  // No answer is set for leaving yet, so it is refused, and neither fields nor events may change.
  expect(await JinLanProxy.quit()).toBe(false)
  expect([getUserField('guildId'), events]).toEqual([9, []])

  answers['lg.m'] = {}
  await JinLanProxy.quit()
  expect(pay).toHaveBeenLastCalledWith('lg.m', { gId: 9 })
  expect(getUserField()).toMatchObject({ guildId: 0, guildLv: 1 })
  expect([getGameSetValue('last_guild'), RankDataCache.cacheData('guild2')]).toEqual([0, undefined])
  const told = ['guild.back', 'g_info_change', 'guild_scene_id_change', 'ON_ENTER_GROUP_CHANNEL']
  // The filter keeps the order of the events, so this also checks that the four come in this order
  // and once each.
  expect(events.filter((event) => told.includes(event))).toEqual(told)
})

test('nobody leaves and nobody is thrown out while guilds fight each other', async () => {
  // The clock stands at 1000, between start and end, so the battle is on.
  cache.set('Activity.getList', { l: [{ id: 'guildBattle', idx: 1, cId: 1, start: 900, end: 1100 }], v: 1 })
  ActivityManager.initActMap()
  await Promise.all([JinLanProxy.quit(), JinLanProxy.kickUser({ tId: 3 })])
  expect([asked(), vi.mocked(screens.tooltip).mock.calls.length]).toEqual([[], 2])
  // The map of activities is built anew without the battle, lest it run on into later tests.
  cache.set('Activity.getList', { l: [], v: 2 })
  ActivityManager.initActMap()
})

test('a dissolved guild has no name any more', async () => {
  cache.set('guild_member.home', { ...home })
  answers['lg.t'] = {}
  await JinLanProxy.dissolution()
  expect(cache.get('guild_member.home')).toEqual({})
})

test('founding is paid for, and celebrated once the founder stands in his guild', async () => {
  answers['lg.a'] = {}
  // The payment succeeds but the member list is refused, so the founder is not yet seen in his
  // guild and nothing is celebrated.
  answers['lg.f'] = undefined
  const settings = { name: encodeURIComponent('听雨楼'), encode: 1 } as const
  await JinLanProxy.create(settings)
  expect(events).not.toContain('guild.created')
  answers['lg.f'] = { l: members }
  await JinLanProxy.create(settings)
  expect(pay).toHaveBeenCalledWith('lg.a', settings)
  // The members have to be announced before the celebration.
  expect(events.slice(-2)).toEqual(['g_users_change', 'guild.created'])
})

test('only a new name of the guild is a payment', async () => {
  answers['lg.n'] = {}
  await JinLanProxy.guildSet({ notice: '聚', encode: 1 })
  await JinLanProxy.guildSet({ name: '新', encode: 1 })
  // Both go to the same route and get the guild's id added; only the sender differs.
  expect([request.mock.calls, pay.mock.calls]).toEqual([
    [['lg.n', { notice: '聚', encode: 1, gId: 9 }]],
    [['lg.n', { name: '新', encode: 1, gId: 9 }]],
  ])
})

test('an application is dealt with though the player has found another guild meanwhile', async () => {
  cache.set('guild_member.applyList', { l: [{ uId: 3 }] })
  answers['lg.o'] = { alreadyGuild: 1 }
  await JinLanProxy.dealUser({ ac: 1, tId: 3 })
  expect(screens.tooltip).toHaveBeenCalledOnce()
  expect(events).toEqual(['g_deal_done'])
  cache.set('guild_member.applyList', { l: [] })
  await JinLanProxy.dealUser({ ac: 4 })
  // The first event was checked above and is cut off, as the array runs on through the test.
  expect(events.slice(1)).toEqual(['guild_apply_change', 'g_deal_done'])
})

test('who has gone into a room is in it, and the next player is in none', async () => {
  // Refused: the room number stays 0 although 5 was asked for.
  expect([await joinRoom(5), singleton(JinLanRoom).roomId]).toEqual([false, 0])
  answers['lg.nb'] = { l: [{ uId: 7 }] }
  expect([await joinRoom(5), singleton(JinLanRoom)]).toMatchObject([
    true,
    { roomId: 5, playerList: [{ uId: 7 }] },
  ])
  changePlayer()
  // The singleton is fetched again here, so the check covers what the next player would get.
  expect(singleton(JinLanRoom)).toMatchObject({ roomId: 0, playerList: [] })
})
