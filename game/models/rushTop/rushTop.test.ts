/*
 * Runs competitions, their achievements, gifts and rankings, and two neighbouring offers, against
 * real tables with a fake server. Each test puts activity records into the cache through run, sets
 * the clock, and reads the models' answers. One mock stands for three ways of sending, so a test
 * sees all of those requests in one place. Player, mock and clock are set anew before each test,
 * with the time at 120, inside the usual round from 100 to 150.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { singleton } from '../../../framework/runtime/singleton'
import { ActivityManager } from '../../core/activity/activityManager'
import { setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs, setTable, testClock } from '../../core/testing'
import { RushTopTaskType, tagAchievements } from '../../shared/goals'
import { activityRank } from '../../shared/growth/rows/activityRank'
import { item } from '../../shared/growth/rows/item'
import { knightOrder } from '../../shared/growth/rows/knightOrder'
import { param } from '../../shared/growth/rows/param'
import { PropId } from '../../shared/propIds'
import { getGiftDetails, requestGiftDetails } from '../offers/giftDetails'
import { KnightOrderModel } from '../offers/knightOrderModel'
import { canBuyDoubleBuff } from './doubleBuffs'
import { RushTopManager } from './rushTopManager'
import { RushTopState } from './rushTopModel'

/**
 * vi.mock is moved above the imports and other constants, so the mock it uses must be hoisted as
 * well.
 */
const request = vi.hoisted(() => vi.fn())
vi.mock('../../core/net/requests', async (original) => ({
  ...(await original<object>()),
  socketRequest: request,
  mergedRequest: request,
  expiringCachedRequest: request,
}))
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

setTable('activity_rank', activityRank)
setTable('item', item)
setTable('param', param)
setTable('knight_order', knightOrder)
setTable('open_entrance', {})

const competitions = singleton(RushTopManager)
const times = { idx: 1, cId: 1, start: 100, end: 150, awardStart: 160, awardEnd: 200, num: 10 }
/**
 * Fields of a record override the usual times, so { end: 110 } is over at 120 while its rewards
 * last until 200. Each call replaces the whole list, and the activity map has to be built again
 * from it.
 */
const run = (...records: object[]) => {
  cache.set('Activity.getList', { l: records.map((record) => ({ ...times, ...record })), v: 1 })
  ActivityManager.initActMap()
}

beforeEach(() => {
  changePlayer()
  playAs({ uId: 7, lv: 50, mlv: 50, gc: 1000, vipExp: 150, mainTask: { id: 99, do: 0 } })
  // Drops the calls as well as the answers of the test before; until a test sets an answer,
  // requests give undefined.
  request.mockReset()
  testClock.set(120)
})

test('competitions are listed while they can be seen, those that are over last', () => {
  expect([competitions.listIDS, competitions.crossListIDS]).toEqual([
    ['fpRank', 'levelRank', 'expRank', 'arenaRiseRank', 'guildExpRank', 'killGasRank', 'stoneRank'],
    ['bcCrossRank'],
  ])
  run({ id: 'fpRank', end: 110 }, { id: 'levelRank' }, { id: 'bcCrossRank' }, { id: 'expRank', start: 120 })
  // fpRank ended at 110 and goes last. expRank, starting at exactly 120, is not listed yet.
  expect(competitions.getList().map(({ id }) => id)).toEqual(['levelRank', 'bcCrossRank', 'fpRank'])
  expect(competitions.getModel('expRank').scoreConf).toEqual([{ id: 1, propId: 105, score: 1 }])
  // The end of the rewards is itself outside: at exactly 200 nothing is left.
  testClock.set(200)
  expect(competitions.getList()).toEqual([])
})

// The round runs from 100 to 150, is settled until 160 and pays until 200. Ten places are
// rewarded, so rank 10 passes and 11 does not. Rank 0 means no part taken, while a ranking without
// the player's own entry still counts as time for rewards.
test.each([
  [90, 1, RushTopState.noStart],
  [149, 1, RushTopState.noReceive],
  [155, 1, RushTopState.settleTime],
  [170, undefined, RushTopState.awdTime],
  [170, 0, RushTopState.noJoin],
  [170, 10, RushTopState.awdTime],
  [170, 11, RushTopState.rankLack],
  [200, 1, RushTopState.noActivity],
])('at %i a player of rank %s is told where the competition stands', (now, rank, state) => {
  run({ id: 'fpRank' })
  testClock.set(now)
  const model = competitions.getModel('fpRank')
  model.rankData = rank === undefined ? {} : { self: { rank } }
  expect(model.state).toBe(state)
})

test('a double reward can be bought while it is sold, paid for and has room', () => {
  run({ id: 'expRank' })
  cache.set('Bag.getList', { l: [{ cId: PropId.bossBuff, num: 1 }] })
  const can = (waiting: number) => {
    cache.set('AwardBuff.getInfo', { i: { exp: waiting } })
    return canBuyDoubleBuff(competitions.getModel('expRank'))
  }
  // Room is checked with the amount to be bought included: 80 waiting still fits within the limit
  // and 81 no longer does.
  expect([can(80), can(81)]).toEqual([true, false])
  // There is plenty of room at 0, so only the missing item can refuse the purchase.
  cache.set('Bag.getList', { l: [] })
  expect(can(0)).toBe(false)
})

test('achievements ask to be claimed once they are reached, adverts only of those who run the guild', async () => {
  const model = competitions.getModel('fpRank')
  run({ id: 'fpRank', achieveNum: 5000, l: [{ id: 1, award: 0 }] })
  expect(await model.getAchieveRed()).toBe(true)
  // The first achievement is claimed and the second is not reached at 9999, so nothing asks to be
  // claimed.
  run({
    id: 'fpRank',
    achieveNum: 9999,
    l: [
      { id: 1, award: 1 },
      { id: 2, award: 0 },
    ],
  })
  expect([await model.getAchieveRed(), model.isAchieveReceive(1, RushTopTaskType.limitTask)]).toEqual([
    false,
    true,
  ])

  const adverts = { limitadvertising: [{ id: 5, value: 3 }], limitBuy: [{ id: 6, value: 0, maxTimes: 2 }] }
  const own = vi.spyOn(model, 'awdsAchieve', 'get').mockReturnValue(tagAchievements(adverts))
  // Three adverts reach the value 3, yet the player doesn't run the guild. The offer was bought
  // twice out of two, which makes it received although its award is 0.
  run({ id: 'fpRank', adNum: 3, adl: [{ id: 5, award: 0 }], bl: [{ id: 6, award: 0, buyNum: 2 }] })
  expect([await model.getAchieveRed(), model.isAchieveReceive(6, RushTopTaskType.limitBuy)]).toEqual([
    false,
    true,
  ])
  // Only the role changes here, so it alone turns the answer to true.
  cache.set('guild_member.home', { role: 3 })
  expect(await model.getAchieveRed()).toBe(true)
  own.mockRestore()
})

test('a ranking that comes late does not take the place of the one that is wanted now', async () => {
  const model = competitions.getModel('bcCrossRank')
  run({ id: 'bcCrossRank' })
  const answers: ((rank: object) => void)[] = []
  request.mockImplementation(() => new Promise((answer) => answers.push(answer)))
  const players = model.refreshData(3)
  setSessionValue('rushTopRankType', 'server')
  const servers = model.refreshData(3)
  // Both requests must be out before either is answered, or the answers couldn't be given in
  // reverse order.
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  answers[1]!({ l: [], self: { rank: 2 } })
  await servers
  // The ranking of players, asked for first, arrives last. Its rank 70 must not replace the 2 of
  // the server ranking chosen since.
  answers[0]!({ l: [], self: { rank: 70 } })
  await players
  expect(model.myRank).toBe(2)
  setSessionValue('rushTopRankType', 'local')
})

test('gifts ask to be taken: free ones once, those for adverts until they were seen', async () => {
  const limit_content = [
    { vipExp: 0, totalLimit: 1 },
    { vipExp: 100, totalLimit: 3 },
  ]
  const packs = [
    { id: 41, type: '3', price: 0, limit_content },
    { id: 42, type: '2', price: 5 },
  ]
  request.mockImplementation(async () => ({ conf: packs }))
  const model = competitions.getModel('fpRank')
  // At 150 VIP experience the second tier allows 3, and 2 were had, so one advert pack is left.
  // Under the first tier's limit of 1 it would not ask.
  run({ id: 'fpRank', gifts: { 41: 2 } })
  expect(await model.getGiftPacksData()).toEqual([[packs[0]], [packs[1]]])
  // The second tab holds only a pack for 5 diamonds, and paid packs never ask to be taken.
  expect([await model.getGiftRed(), await model.getGiftRed(1)]).toEqual([true, false])
  setSessionValue('rushtop_gift_ad_red_fpRank', true)
  expect(await model.getGiftRed()).toBe(false)
  // The mock hands out this same array, so the added pack comes with the next answer. It is free
  // and not yet taken, which counts even after the adverts were seen.
  packs.push({ id: 43, type: '2', price: 0 } as (typeof packs)[1])
  expect(await model.getGiftRed()).toBe(true)
})

test('the packs on sale are asked for once, and again when they change or the player does', async () => {
  expect(requestGiftDetails()).toBeUndefined()
  run({ id: 'weeklyGift', l: [{ id: 3 }] })
  request.mockResolvedValue({ conf: [{ id: 3 }] })
  await requestGiftDetails()
  await requestGiftDetails()
  // Two calls for the same list made a single request.
  expect(request.mock.calls).toEqual([['ac.z', { ids: [3], locate: 'zh_cn' }]])
  run({ id: 'weeklyGift', l: [{ id: 4 }] })
  // The new list causes another request, but a failed one leaves the former packs in place.
  request.mockResolvedValue(false)
  expect((await requestGiftDetails())!.conf).toEqual([{ id: 3 }])
  changePlayer()
  expect(getGiftDetails()).toBeUndefined()
})

test('the chivalry order scrolls to what can be taken', () => {
  const order = KnightOrderModel.Inst
  expect(order.startIndex).toBe(0)
  // Gives the level and the scroll position for some experience, with or without the order bought
  // and with the awards taken so far.
  const at = (exp: number, isBuy: 0 | 1, awardIndexes = {}) => {
    run({ id: 'knightOrder', exp, isBuy, awardIndexes })
    return [order.getLv(), order.startIndex]
  }
  const both = ['awards1', 'awards2']
  expect(at(0, 0)).toEqual([0, 4])
  // Levels 1 and 2 are fully taken, while level 3, reached at 350, still has its second award.
  expect(at(350, 1, { 1: both, 2: both, 3: ['awards1'] })).toEqual([3, 6])
  const all = Object.fromEntries(order.XSLdata.map(({ id }) => [id, both]))
  // Experience and taken awards are the same in both, so the difference between 4 and 30 comes
  // from isBuy alone.
  expect([at(9999, 0, all), at(9999, 1, all)]).toEqual([
    [30, 4],
    [30, 30],
  ])
  expect([order.specialData!.award.big, knightOrder.big[0]!.award]).toEqual([1, { propId: 80115, num: 1 }])
})
