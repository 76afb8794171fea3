/*
 * Runs the rows of the sect and the guild against a made-up player, socket and war, and checks
 * when their marks go on and off. A test shows a row, changes the cache, puts the event the row
 * hears, and reads the badge. Time is faked twice, as the game's clock and as timers, and the two
 * have to move together for booked moments to come true. The war times and the donations reply are
 * shared variables that tests change; the war is cleared before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { getSocket } from '../../../../framework/net/socket'
import { on, pull, put } from '../../../../framework/runtime/events'
import { changePlayer, setTable, testClock } from '../../../core/testing'
import { playTypical, useGrowthTables } from '../../../models/testing'
import { FunKey } from '../../../shared/funKey'
import { vip } from '../../../shared/growth/rows/vip'
import { BATH_SALT } from '../../../shared/growth/rows/yaoyu'
import type { UserRecord } from '../../../shared/userRecord'
import { fakeBadge, haveAllFeatures, showRow } from '../testing'
import * as guild from './guild'
import * as sect from './sect'

const NOW = 1_000_000
/**
 * Mock factories are lifted above the imports, so what they use must be hoisted as well. Tests
 * write into this object rather than replace it, because the factory holds on to it. An et of 0
 * means there is no war.
 */
const war = vi.hoisted(() => ({ st: 0, et: 0 }))
vi.mock('../../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../../engine/net/httpRequest', () => ({}))
vi.mock('../../../world/events/eventSchedule', () => ({
  getGroupWarInfo: () => (war.et ? war : null),
  getGroupWarDetailTime: () => war.st - 1680,
}))

useGrowthTables()
haveAllFeatures()
setTable('vip', vip)
setTable('faction_zf_lv', {
  1: [
    { lv: 1, wealth: 100 },
    { lv: 2, wealth: 200 },
  ],
})
/**
 * A numeric enum also maps its numbers back to names, so Object.values yields both. The filter
 * keeps the numbers, and each function then opens at level 1.
 */
const keys = Object.values(FunKey).filter((key) => typeof key === 'number')
setTable('open_level', Object.fromEntries(keys.map((id) => [id, { id, lv: 1 }])))

const home = { guildId: 9, role: 1, wealth: 100, tactics: { 1: 1 } }
/**
 * Read at the moment of a request, so a test can change the next reply by assigning to it.
 */
let donations: object = { l: [] }
beforeEach(() => {
  vi.useFakeTimers()
  testClock.ms = 0
  testClock.set(NOW)
  Object.assign(war, { st: 0, et: 0 })
  playTypical(40, {
    group: 2,
    guildId: 0,
    vip: 0,
    nextDayTime: NOW + 999,
    worship: [],
  } as Partial<UserRecord>)
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) =>
    (call as { route: string }).route === 'lg.e' ? home : donations,
  )
})
// Pending timers must run while the fake ones are still in place, so real timers come back last.
afterEach(() => {
  changePlayer()
  vi.runOnlyPendingTimers()
  vi.useRealTimers()
})

function become(fields: Partial<UserRecord>, event: string): void {
  const changes = Object.entries(fields).map(([field, value]) => [`@s.${field}`, value])
  cache.update({ 'User.getInfo': { i: Object.fromEntries(changes) } })
  put(event)
}
/**
 * The clock moves before the timers, so a test woken by a timer already reads the later time.
 */
function pass(seconds: number): void {
  testClock.ms += seconds * 1000
  vi.advanceTimersByTime(seconds * 1000)
}

test('respects are due once a day, but not while sects are at war', () => {
  const [rank, own] = [showRow(sect.LikeRankRed), showRow(sect.LikeGroupRed)]
  expect([rank.now, own.now]).toEqual([true, true])
  become({ worship: ['svFp_1', 'svFp_2'] }, 'user_worship_change')
  expect(rank.now).toBe(true)
  become({ worship: ['svFp_1', 'svFp_2', 'svFp_3'] }, 'user_worship_change')
  expect(rank.now).toBe(false)
  // The mocked detail time is st - 1680, so the war begins at NOW + 100 and ends at NOW + 1800.
  // Respects are still due until then.
  Object.assign(war, { st: NOW + 1780, et: NOW + 1800 })
  put('event_info_change')
  expect(own.now).toBe(true)
  pass(100)
  expect(own.now).toBe(false)
  // 100 + 1700 seconds reach the end exactly. No event is put for either change, so both come from
  // the moments the row booked.
  pass(1700)
  expect(own.now).toBe(true)
  become({ worship: ['groupFp_1'] }, 'user_worship_change')
  expect(own.now).toBe(false)
})

test.each([
  [
    'a shop whose price is there',
    sect.WuxueShopRed,
    { cardShopCost: 5, bc: 5 },
    { cardShopCost: 0 },
    'card_cost_change',
  ],
  [
    'the next position',
    sect.GroupPositionChallengeRed,
    { pos: 1, lv: 20, cardAc: 1, equipMaster: 2 },
    { pos: 8 },
    'group_pos_change',
  ],
  [
    'a full pool',
    sect.HookAwardRed,
    { hangGiftTime: 86_400 },
    { hangGiftTime: 5 },
    'user_hangGiftTime_change',
  ],
  [
    'a quest that nobody took',
    sect.GroupTaskGetRed,
    { groupTask: { index: 0, num: 0, cId: 0 } },
    { groupTask: { index: 1, num: 0, cId: 1 } },
    'group_task_change',
  ],
])('the sect has something for the player: %s', (_, row, due, done, event) => {
  const badge = showRow(row)
  become(due, event)
  expect(badge.now).toBe(true)
  become(done, event)
  expect(badge.now).toBe(false)
  // Made due again first, so that leaving the sect is what puts the mark out. HookAwardRed has no
  // need of a group and stays lit.
  become(due, event)
  become({ group: 0 }, 'user_group_change')
  expect(badge.now).toBe(row === sect.HookAwardRed)
})

test('a bath needs its salt, and idle training is full at its time', () => {
  const [bath, idle] = [showRow(sect.GroupTeachRed), showRow(sect.GetSettleRewardRed)]
  expect([bath.now, idle.now]).toEqual([false, false])
  cache.update({ 'Bag.getList': { l: { '@a': [{ cId: BATH_SALT, num: 99 }] } } })
  expect(bath.now).toBe(true)
  // Training began 60 seconds short of eight hours ago, so it is full at NOW + 60: dark after 59
  // seconds, lit one second later.
  become({ hangId: 1, hangTs: NOW - 8 * 3600 + 60 }, 'settle_change')
  pass(59)
  expect(idle.now).toBe(false)
  pass(1)
  expect(idle.now).toBe(true)
})

test("friends' messages: what the client has seen counts until the server says more", () => {
  fakeBadge('好友聊天')
  const badge = showRow(sect.FriendChatRed)
  const seen: boolean[] = []
  const note = () => seen.push(badge.now)
  for (const event of ['ON_NEW_FRIEND_MESSAGE_IN', 'ALL_FRIEND_MESSAGE_READ'] as const) {
    put(event)
    note()
  }
  cache.set('RedDot.getInfo', { friendChat: { state: 1 } })
  note()
  expect([seen, pull('get_friend_chat_red', true)]).toEqual([[true, false, true], false])
  // A line is read as it comes, and the server has yet to hear of that.
  const panel = on('GET_CHAT_PANEL_STATE', () => 'FRIEND')
  // While the friends' panel is open, a report of state 1 from the server lights nothing. Once the
  // panel's answer is disposed of, the same report does.
  put('ALL_FRIEND_MESSAGE_READ')
  cache.update({ 'RedDot.getInfo': { friendChat: { '@s.state': 1 } } })
  expect(badge.now).toBe(false)
  panel.dispose()
  cache.update({ 'RedDot.getInfo': { friendChat: { '@s.state': 1 } } })
  expect(badge.now).toBe(true)
})

test('the leader raises a formation, and every member donates once a day', async () => {
  const [formation, gift] = [showRow(guild.JinLanZhenFaRed), showRow(guild.GuildBuildRed)]
  become({ guildId: 9, tactics: 1 }, 'user_guild_change')
  await vi.advanceTimersByTimeAsync(1)
  expect(formation.now).toBe(true)
  // Role 2 instead of 1 is the sole change, and it puts the mark out.
  cache.set('guild_member.home', { ...home, role: 2 })
  expect(formation.now).toBe(false)

  // The badge is read once right after the event, before the reply can arrive, and again when it
  // has. The first value shows that an open question leaves the mark dark.
  const donate = async (reply: object) => {
    donations = reply
    put('guild_build_red_read')
    const asking = gift.visible
    await vi.advanceTimersByTimeAsync(1)
    return [asking, gift.now]
  }
  expect(await donate({ l: [{ num: 0 }] })).toEqual([false, true])
  expect(await donate({ l: [{ num: 0 }, { num: 1 }] })).toEqual([false, false])
  expect(await donate({ l: [], isTrans: 1 })).toEqual([false, false])
  donations = { l: [] }
  // 1,000,000 ms are 1000 seconds, just past the nextDayTime of NOW + 999, so the row asks again
  // by itself and finds no donation.
  testClock.ms += 1_000_000
  await vi.advanceTimersByTimeAsync(1_001_000)
  expect(gift.now).toBe(true)
})
