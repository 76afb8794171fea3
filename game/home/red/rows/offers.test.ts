/*
 * Runs the rows for offers, privileges and draws against real badges, with tables, player, clock
 * and socket under the test's control. A test shows a row, changes the cache or a setting, puts
 * the event that the pages would put, and reads the badge. Rows that answer at once are read
 * through now, those with an asynchronous test through lit, which has to be awaited. Steps within
 * a test build on each other, so their order matters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { getSocket } from '../../../../framework/net/socket'
import { put } from '../../../../framework/runtime/events'
import { setOption } from '../../../../framework/runtime/options'
import { ActivityManager } from '../../../core/activity/activityManager'
import { firstRechargePorts } from '../../../core/gates/switchTable'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { changePlayer, setTable, testClock } from '../../../core/testing'
import { playTypical, useGrowthTables } from '../../../models/testing'
import { FunKey } from '../../../shared/funKey'
import { knightOrder } from '../../../shared/growth/rows/knightOrder'
import { param } from '../../../shared/growth/rows/param'
import { activity } from '../../../shared/offers/rows/activity'
import { fund } from '../../../shared/offers/rows/funds'
import type { UserRecord } from '../../../shared/userRecord'
import { commonGiftSign } from '../keepers/giftSigns'
import type { RedRow } from '../redRow'
import { haveAllFeatures, showRow } from '../testing'
import * as draws from './draws'
import * as offers from './offers'
import * as privileges from './privileges'
import { changePart, lit } from './testing'
import '../keepers/firstRecharge'

// Replaced by empty modules, so that loading the network code does not pull in the engine's own.
vi.mock('../../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../../engine/net/httpRequest', () => ({}))

/** Ten in the morning, on this device too. */
const NOW = new Date(2027, 0, 10, 10).getTime() / 1000
/**
 * The start of every round that run makes; a stored mark equal to it means that the round was
 * seen.
 */
const START = NOW - 100
useGrowthTables()
haveAllFeatures()
ActivityManager.initialize()
/**
 * A numeric enum also lists its names among its values, so only the numbers are kept as ids.
 */
const keys = Object.values(FunKey).filter((key) => typeof key === 'number')
// All features open at level 1 except xunbao, which takes 50. The test of treasure hunts needs one
// that is still closed.
setTable('open_level', Object.fromEntries(keys.map((id) => [id, { id, lv: id === FunKey.xunbao ? 50 : 1 }])))
for (const [name, rows] of Object.entries({ activity, fund, param, open_entrance: {} })) setTable(name, rows)
setTable('knight_order', knightOrder)
// Only level 2 has a pack with something in it, which lets the test tell a level without a pack
// from one whose pack was taken.
setTable('vip', { 0: { vipGift: [] }, 1: { vipGift: [] }, 2: { vipGift: [{ propId: 102, num: 1 }] } })
// Two level bands with different prices; the second offers two items, parted by a bar, to pay
// with.
setTable('equip_draw', { 1: { lv: 1, costProp: '1001~1' }, 2: { lv: 50, costProp: '1002~2|1003~1' } })

/**
 * One free pack, one free pack of the advert type with two purchases allowed, and one that costs
 * money and so must not light the badge.
 */
const packs = [
  { id: 1, type: '2', price: 0, limit_content: [{ vipExp: 0, totalLimit: 1 }] },
  { id: 2, type: '3', price: 0, limit_content: [{ vipExp: 0, totalLimit: 2 }] },
  { id: 3, type: '2', price: 60, limit_content: [{ vipExp: 0, totalLimit: 9 }] },
]

// Timers are faked before the player is set up, so that whatever the setup schedules runs on the
// fake clock.
beforeEach(() => {
  vi.useFakeTimers()
  testClock.ms = 0
  testClock.set(NOW)
  play(7)
  firstRechargePorts.isFirstDayReceived = () => true
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  // Whatever is requested, the reply holds the packs; only the row for packs makes use of them.
  vi.spyOn(getSocket(), 'request').mockImplementation(async () => ({ conf: packs }) as never)
})
afterEach(() => {
  changePlayer()
  vi.runOnlyPendingTimers()
  vi.useRealTimers()
})

function play(uId: number, more: Partial<UserRecord> = {}): void {
  changePlayer()
  // The game's day changes 5000 seconds after NOW, well before midnight on the device.
  const quest = { mainTask: { id: 99, do: 0 }, nextDayTime: NOW + 5000 }
  playTypical(40, { uId, moduleOff: '0', fund: { levelFund: 1 }, ...quest, ...more })
}
/**
 * Sets single fields of the player and leaves the others as they were, so later steps build on
 * earlier ones.
 */
const become = (fields: object) =>
  cache.update({
    'User.getInfo': { i: Object.fromEntries(Object.entries(fields).map(([name, v]) => [`@s.${name}`, v])) },
  })
async function pass(seconds: number): Promise<void> {
  // The game clock goes first: a timer that fires during the advance must already read the new
  // time, or a row woken by it would still see the old one.
  testClock.ms += seconds * 1000
  await vi.advanceTimersByTimeAsync(seconds * 1000)
}
function run(id: string, more: object = {}): void {
  // Replaces the whole list by a single round, so an activity from an earlier step is gone. The
  // map has to be rebuilt before rows can find the new one.
  cache.set('Activity.getList', { v: 1, l: [{ id, idx: 1, cId: 1, start: START, end: NOW + 9000, ...more }] })
  ActivityManager.initActMap(true)
}

// What costs nothing is taken before.
test.each<[string, RedRow, string, string, string, unknown, number[], number]>([
  ['paid', offers.DailyRechargeRed('totalRecharge'), 'totalRecharge', 'vipExp', 'awardExp', 6, [], 6],
  ['spent', offers.LimitCostRed, 'limitCost', 'num', 'awards', '60', [1, 2], 3],
])('a reward for what was %s, until it is taken', async (_, row, act, sum, taken, enough, free, first) => {
  // Marks the round as seen. Otherwise the limitCost row would be lit as news, whatever was spent.
  setGameSetValue('limitCost_start', START)
  const badge = showRow(row)
  expect(await lit(badge)).toBe(false)
  // One below the goal: 5 of 6 paid, or 59 of 60 spent. The rewards in free are already taken, so
  // nothing is left to collect.
  run(act, { [sum]: Number(enough) - 1, [taken]: free })
  expect(await lit(badge)).toBe(false)
  // The sum for spending is the string '60', so this also covers the conversion to a number before
  // the comparison.
  changePart(act, { [`@s.${sum}`]: enough })
  expect(await lit(badge)).toBe(true)
  changePart(act, { [`@s.${taken}`]: [...free, first] })
  expect(await lit(badge)).toBe(false)
})

test('offers that the player has not seen are news; unchanged numbers keep what was last', async () => {
  const badge = showRow(offers.DailyRechargeRed('limitRecharge'))
  const month = showRow(offers.DailyRechargeRed('rechargeMonth'))
  // Stores which round the player saw last and tells the row; any value other than START makes the
  // current round new again.
  const see = (start: number) => {
    setGameSetValue('limitRecharge_start', start)
    put('update_limitRecharge_start')
    return lit(badge)
  }
  run('limitRecharge', { vipExp: 5, awardExp: [0] })
  // The steps run in order. First the round is new; then it is seen and the sum of 5 gives
  // nothing. Mark 1 makes it new again, and going back to START leaves the sum and the one claim
  // unchanged, so the last answer, true, stays.
  expect([await lit(badge), await see(START), await see(1), await see(START)]).toEqual([
    true,
    false,
    true,
    true,
  ])
  // Another player with the same numbers. Had those of the first player been kept, they would
  // count as unchanged and the badge would stay lit.
  play(8)
  setGameSetValue('limitRecharge_start', START)
  badge.init()
  run('limitRecharge', { vipExp: 5, awardExp: [0] })
  expect(await lit(badge)).toBe(false)

  month.init()
  // Nothing is paid, so only being new can light this one, until the first opening is stored.
  run('rechargeMonth', { vipExp: 0, awardExp: [] })
  expect(await lit(month)).toBe(true)
  setGameSetValue('rechargeMonth_first_open', 1)
  put('recharge_first_open_done', 'rechargeMonth')
  expect(await lit(month)).toBe(false)
})

test('the gift of the day and the welfare of three days', async () => {
  const [gift, welfare] = [showRow(offers.DailyGiftRed), showRow(offers.DailyWelfareRed)]
  run('dailyRecharge', { vipExp: 0, awardExp: [] })
  expect(await lit(gift)).toBe(true)
  // Amounts serve as the keys of rewards here, so taking the free one is recorded as 0.
  changePart('dailyRecharge', { '@s.awardExp': [0] })
  expect(await lit(gift)).toBe(false)
  const got = (times: number, ...awardNum: number[]) => {
    run('dailyWelfare', { state: { times, awardNum } })
    return lit(welfare)
  }
  // Days reached against rewards taken: 0 of 1 is lit, 1 of 1 is not. Nine days count as three, so
  // 2 taken leave one and 3 taken leave none.
  expect([await got(1), await got(1, 1), await got(9, 1, 2), await got(9, 1, 2, 3)]).toEqual([
    true,
    false,
    true,
    false,
  ])
})

test('a first recharge pays on three days, and the client remembers the first', async () => {
  const badge = showRow(offers.FirstRechargePageRed(0))
  // An amount is there, but ts is 0, so nothing can be claimed and no time is remembered yet.
  const paid = { awardEnd: NOW + 900_000, vipExp: 60, days: [], ts: 0 }
  run('firstRecharge', paid)
  expect([badge.now, getGameSetValue('firstRecharge_done_time')]).toEqual([false, 0])
  changePart('firstRecharge', { '@s.ts': NOW })
  expect([badge.now, getGameSetValue('firstRecharge_done_time')]).toEqual([true, NOW])
  // The first day is taken and the others are still locked.
  changePart('firstRecharge', { '@s.days': [1] })
  expect(badge.now).toBe(false)
  // Night falls.
  await pass(24 * 3600)
  // No event is put here; the row had asked to be tested again when the next day unlocks.
  expect(badge.now).toBe(true)
})

test('free packs, those for adverts until their page was open', async () => {
  const badge = showRow(offers.FreeGiftPackRed('weeklyGift'))
  const bought = (...nums: number[]) => {
    run('weeklyGift', { l: nums.map((buyNum, at) => ({ id: at + 1, buyNum })) })
    return lit(badge)
  }
  // With 0 and 2 bought, the first pack is left. With 1 and 2 both limits are reached. With 1 and
  // 1 the advert pack has one of its two left.
  expect([await bought(0, 2), await bought(1, 2), await bought(1, 1)]).toEqual([true, false, true])
  commonGiftSign.weeklyGift_red = true
  put('gift_red_update')
  expect(await lit(badge)).toBe(false)
  // A free one counts all the same.
  expect(await bought(0, 0)).toBe(true)
})

test('the gift shop is news every day', async () => {
  const badge = showRow(offers.GiftShopRed)
  run('giftShop')
  expect(badge.now).toBe(true)
  setGameSetValue('gift_shop_red', NOW)
  put('gift_shop_red_update')
  expect(badge.now).toBe(false)
  // One second past the player's nextDayTime. On the device it is still the same date, so the row
  // must go by the game's day.
  await pass(5001)
  put('next_day_change')
  expect(badge.now).toBe(true)
})

test('what is seen once a day stays seen until the next', async () => {
  const badge = showRow(offers.DayFirstRed(FunKey.shop, 'vip_gift_click', 'some_page'))
  expect(badge.now).toBe(true)
  put('vip_gift_click')
  // The stored day has its month counted from 0, as in a JavaScript Date, so January reads 0.
  expect([badge.now, getGameSetValue('some_page')]).toEqual([false, '2027-0-10'])
  await pass(24 * 3600)
  expect(badge.now).toBe(true)
})

test('cards pay every day until they end', async () => {
  const badge = showRow(privileges.PrivilegeCardRed('tq1'))
  const card = (time: number, awardTs: number) => {
    become({ tq1: { time, awardTs } })
    return badge.now
  }
  // A card that ends right now is over. One taken 9 seconds ago is done for today, while 90,000
  // seconds are 25 hours, so that reward was taken yesterday and a new one waits.
  expect([card(NOW, 0), card(NOW + 50, NOW - 9), card(NOW + 50, NOW - 90_000)]).toEqual([false, false, true])
  await pass(51)
  expect(badge.now).toBe(false)
})

test('levels of patrons have a reward and a pack each', () => {
  // The third badge belongs to the tab of level 2 alone; the second covers the packs of all levels
  // reached.
  const [reward, pack, tab] = [privileges.VipRed, privileges.VipGiftRed, privileges.VipGiftTabRed(2)].map(
    (row) => showRow(row),
  )
  const at = (fields: object) => {
    become(fields)
    put('user_vip_change')
    return [reward, pack, tab].map((badge) => badge!.now)
  }
  expect(at({ vip: 1, vipAward: 0 })).toEqual([true, false, false])
  // Taken rewards are bits numbered by level, so 0b10 stands for level 1.
  expect(at({ vipAward: 0b10 })).toEqual([false, false, false])
  // Level 2 brings a reward whose bit is not set and the pack from the table, so all three are
  // lit.
  expect(at({ vip: 2, vipGift: [] })).toEqual([true, true, true])
  expect(at({ vipGift: [2] })).toEqual([true, false, false])
  // Under this platform value the reward badge stays dark, although the reward of level 2 is still
  // open. The option is put back afterwards for the tests that follow.
  setOption('pf', 'nuvahk')
  expect(at({})[0]).toBe(false)
  setOption('pf', '')
})

test('the chivalry order: what its level gives, for those who bought it more', async () => {
  const badge = showRow(privileges.XSLnewRed)
  const order = (more: object) => {
    run('knightOrder', { exp: 100, isBuy: 0, big: 0, awardIndexes: {}, ...more })
    return lit(badge)
  }
  const first = { 1: ['awards1'] }
  // At 99 no level is reached; at 100 the first one is, and it goes dark once awards1 is recorded
  // for it.
  expect([await order({ exp: 99 }), await order({}), await order({ awardIndexes: first })]).toEqual([
    false,
    true,
    false,
  ])
  // Buying the order opens a second reward on the same level, so the same record no longer covers
  // everything.
  expect(await order({ awardIndexes: first, isBuy: 1 })).toBe(true)
})

test('funds: a look every day, and steps that were reached', async () => {
  const badge = showRow(privileges.FundRed)
  expect(badge.now).toBe(true)
  // Today's look is done, which leaves only the steps of a fund to light the badge.
  setGameSetValue('fundtaptime', NOW)
  put('fund_open')
  expect(badge.now).toBe(false)
  const own = (id: number, awd: number) =>
    cache.set('Fund.getList', { levelFund: { id: 1, buy: 1, info: [{ id, awd }] } })
  const seen = [() => own(102, 0), () => own(102, 1), () => own(104, 0)].map((set) => {
    set()
    return badge.now
  })
  // Step 102 is reached and open, then taken. Step 104 is not taken either, but it is not reached.
  expect(seen).toEqual([true, false, false])
})

test('a price comes back in time', async () => {
  const badge = showRow(privileges.FreeBuyRed)
  // Pack 1 is marked for today, so until its rebate time comes nothing else lights the badge.
  setGameSetValue('freeBuyDailyMap', JSON.stringify({ 1: START }))
  run('freeBuy', { l: [{ id: 1, status: 1, rebate: NOW + 30 }] })
  expect(badge.now).toBe(false)
  await pass(30)
  expect(badge.now).toBe(true)
})

test('free draws of equipment, and ten at once for the level', async () => {
  const [free, ten] = [showRow(draws.EquipTreasureRed), showRow(draws.EquipTreasureLevelRed)]
  expect(free.now).toBe(false)
  // Before the draw details are loaded, the summary with state 0 is enough to light the badge.
  cache.set('RedDot.getInfo', { equipDraw: { state: 0 } })
  expect(free.now).toBe(true)
  // The details now outweigh the summary: the next free draw is 30 seconds away.
  cache.set('Equip.getDrawInfo', { free: NOW + 30 })
  expect(free.now).toBe(false)
  await pass(30)
  expect(free.now).toBe(true)

  const hold = (cId: number, num: number) => cache.update({ 'Bag.getList': { l: { '@a': [{ cId, num }] } } })
  // Level 9 falls in the band from 1, where a draw costs one of item 1001, so ten draws take the
  // 10 held.
  become({ lv: 9 })
  hold(1001, 10)
  expect(ten.now).toBe(true)
  // Level 57 falls in the band from 50, which does not accept item 1001.
  become({ lv: 57 })
  put('user_lv_change')
  expect(ten.now).toBe(false)
  // Two of item 1002 per draw make 20 for ten. No 1003 is held, so one of the two prices is
  // enough.
  hold(1002, 20)
  expect(ten.now).toBe(true)
})

test('treasure hunts: one that is closed does not count, and 0 is no free draw', async () => {
  const badge = showRow(draws.TreasureNormalRed)
  cache.set('Booty.getDrawInfo', { free: NOW - 1, sFree: 0 })
  // A free draw is due, but the feature opens at level 50.
  expect(badge.now).toBe(false)
  become({ lv: 50, mlv: 50 })
  put('user_lv_change')
  expect(badge.now).toBe(true)
  // A time of 0 lies in the past as well, yet it must not be read as a free draw that is due.
  cache.set('Booty.getDrawInfo', { free: 0, sFree: 0 })
  expect(badge.now).toBe(false)
  cache.set('Booty.getDrawInfo', { free: NOW + 9, sFree: 0 })
  expect(badge.now).toBe(false)
  await pass(9)
  expect(badge.now).toBe(true)
})
