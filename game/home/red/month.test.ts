/*
 * Plays four weeks on a test server and checks that every badge in a table of promises can be
 * acted on. Each entry works out, from the player's current data, the requests that its badge
 * stands for. Each day the test pays, loads the server's blocks into the client's cache, and then
 * sends the requests of the lit badges until no badge is lit. The server must accept each request,
 * and every entry must have been lit at least once by the end. Client and server share one
 * process, so the clock, the cache and the events are moved by hand, in that order.
 */
import { expect, test, vi } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { control, startTestServer } from '../../../server/testing'
import { TestSession } from '../../boot/session/testing'
import { ActivityManager } from '../../core/activity/activityManager'
import { getActivityRoundDetail } from '../../core/activity/activityTables'
import { firstRechargePorts } from '../../core/gates/switchTable'
import { setGameSetValue } from '../../core/player/gameSet'
import { getUserField } from '../../core/player/userField'
import { setTable } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { FirstRechargeHelper } from '../../models/offers/firstRecharge'
import { FreeBuyRedHelper } from '../../models/offers/freeBuyRed'
import { isStepReached, ownFunds } from '../../models/offers/fund'
import { RewardState } from '../../models/rewardState'
import { FunKey } from '../../shared/funKey'
import { knightOrder } from '../../shared/growth/rows/knightOrder'
import { vip } from '../../shared/growth/rows/vip'
import type { FreeBuyRow } from '../../shared/offers/freeBuy'
import type { TierActivity } from '../../shared/offers/rows/activity'
import { activity, type TierRow } from '../../shared/offers/rows/activity'
import { firstRecharge } from '../../shared/offers/rows/firstRecharge'
import { fund as funds } from '../../shared/offers/rows/funds'
import { activityGift } from '../../shared/offers/rows/packs'
import { DAY } from '../../shared/time'
import { commonGiftSign } from './keepers/giftSigns'
import { haveAllFeatures } from './testing'
import './tree'
import './bornLater'
import './keepers/firstRecharge'

// Vitest lifts this above the imports, so whoever imports the module while this file loads already
// gets the empty class.
vi.mock('../../boot/platforms/openQuestions', () => ({ OpenQuestionManager: class {} }))

const DAYS = 28

const play = new TestSession(() => startTestServer({ residents: 0 }))
/**
 * An enum with numbers also lists its names among its values; the filter keeps the ids, and the
 * table below opens each of them at level 1.
 */
const keys = Object.values(FunKey).filter((key) => typeof key === 'number')
setTable('open_level', Object.fromEntries(keys.map((id) => [id, { id, lv: 1 }])))
const tables = { activity, vip, activity_gift: activityGift, first_recharge: firstRecharge }
for (const [name, rows] of Object.entries({ ...tables, open_entrance: {}, recharge: {}, fund: funds }))
  setTable(name, rows)
setTable('knight_order', knightOrder)

type Ask = [route: string, params: object]

/**
 * Without a running round vipExp becomes NaN, every comparison with it is false, and nothing is
 * asked for.
 */
const tiers = (id: TierActivity, route: string) => (): Ask[] => {
  const round = ActivityManager.isInActivity(id)
  const taken = round?.awardExp ?? []
  // A tier is due when the progress reaches both of its numbers and it was not taken yet. With
  // vipExp 100 and 60 taken, a row of value1 60 drops out, one of value1 100 and unlock 0 stays,
  // and one of value1 30 and unlock 200 waits.
  const isDue = ({ value1, unlock }: TierRow) =>
    Math.max(value1, unlock) <= Number(round?.vipExp) && !taken.includes(value1)
  return (getActivityRoundDetail(id) as TierRow[])
    .filter(isDue)
    .map(({ value1 }) => [route, { awardExp: value1 }])
}
/**
 * The request carries only the day, so page and route have to be given as a matching pair.
 */
const first = (page: 0 | 1 | 2 | 3, route: string) => (): Ask[] =>
  [1, 2, 3].flatMap((day): Ask[] =>
    FirstRechargeHelper.getRechargeStates(page, day) === RewardState.UNCLAIMED ? [[route, { day }]] : [],
  )

/** What each badge promises. */
const promises: Record<string, () => Ask[]> = {
  七日签到: () => [['s.c', {}]],
  累计签到: () => [['s.a', {}]],
  '0元购': () => {
    // Asks only for packs that the badge's own helper would light, so badge and request are judged
    // by the same rule.
    const packs = (ActivityManager.isInActivity('freeBuy')?.l ?? []) as FreeBuyRow[]
    return packs.filter(FreeBuyRedHelper.btnRed).map(({ id }) => ['ac.fr', { gId: id }])
  },
  免费日礼包: () => [['ac.q', { gId: 1 }]],
  免费周礼包: () => [['ac.s', { gId: 11 }]],
  免费月礼包: () => [['ac.t', { gId: 21 }]],
  月卡领奖: () => [['awd.a', { rId: 2001 }]],
  // Bit n of vipAward stands for level n, and bit 0 is not used. With vip 3 and vipAward 2, level
  // 1 is taken and levels 2 and 3 are asked for.
  VIP领奖: () =>
    Array.from({ length: getUserField('vip') }, (_, at) => at + 1)
      .filter((level) => !(getUserField('vipAward') & (1 << level)))
      .map((level) => ['u.va', { vip: level }]),
  新侠士令: () => [['ac.ag', {}]],
  福利礼包: () => [['ac.g', { awardExp: 0 }]],
  每日充值: tiers('dailyRecharge', 'ac.g'),
  累天充值: tiers('rechargeDay', 'ac.ae'),
  累计充值: tiers('totalRecharge', 'ac.ad'),
  月充值: tiers('rechargeMonth', 'ac.as'),
  限时累充: tiers('limitRecharge', 'ac.ac'),
  // Unlike the tiers above, this one counts its progress in num and remembers what was taken by
  // the row's id, not by value1.
  限时消耗: () => {
    const { num, awards } = ActivityManager.isInActivity('limitCost')!
    return (getActivityRoundDetail('limitCost') as TierRow[])
      .filter(({ id, unlock }) => unlock <= Number(num) && !(awards as number[]).includes(id))
      .map(({ id }) => ['ac.aw', { index: id }])
  },
  // A step with no entry in info counts as not taken yet, because the missing awd is undefined. A
  // fund that was not bought yields nothing.
  基金: () =>
    ownFunds().flatMap(([fund, { id: row, buy, info }]) =>
      funds[row]!.detail.filter(
        (step) => buy && isStepReached(step) && !info.find(({ id }) => id === step.uniqId)?.awd,
      ).map(({ uniqId }): Ask => ['fd.b', { fund, id: uniqId }]),
    ),
  '首充|首充': first(0, 'ac.h'),
  '首充|续冲': first(1, 'ac.ah'),
  // With times 2 and awardNum [1], only value 2 is left to ask for.
  每日首充: () => {
    const { times, awardNum } = ActivityManager.getActivity('dailyWelfare')!.state as any
    return [1, 2, 3].flatMap((value): Ask[] =>
      value <= times && !awardNum.includes(value) ? [['ac.r', { value }]] : [],
    )
  },
}

test('for a month every badge of the offers leads to something, and goes out when it is taken', async () => {
  haveAllFeatures()
  ActivityManager.initialize()
  firstRechargePorts.getDefaultPage = FirstRechargeHelper.getDefaultRechargeType
  firstRechargePorts.isFirstDayReceived = () =>
    FirstRechargeHelper.getRechargeStates(0, 1) === RewardState.RECEIVED
  await play.enter('patron')
  const { server } = play.game
  const { world, host, clock } = server
  // The first of four weeks, at noon.
  const monday = Date.UTC(2027, 1, 8, 4)
  // The clock is moved by the loop below, one day at a time from the second day on.
  control(server, { clock: { now: monday, speed: 0 }, calendar: true })
  // Sets the client's clock to the server's after each reply, so that both judge times by the same
  // second.
  const ask = async ([route, p]: Ask) => {
    const reply: any = await getSocket().request({ route, p })
    setServerTime(clock.seconds)
    return reply
  }
  cache.set('User.getInfo', { i: (await ask(['u.b', {}])).i })
  const player = world.players.get(getUserField('uId'))!
  control(server, { player: { uId: player.i.uId, grow: 33, items: [[1000, 1000]] } })
  const seen = new Map<string, number>()
  const rules = Object.keys(promises).map((name) => [name, RedPointManager.getRule(name)!] as const)
  // An empty follower is enough to wake a rule; a group does not show what its members say before
  // somebody follows it.
  for (const [, rule] of rules) rule.addCallback(() => {})
  const lit = async () => {
    // One frame is not enough: a rule may wait for the next frame, its answer may be a promise,
    // and other badges may follow it in turn.
    for (let frame = 0; frame < 6; frame++) {
      runFrame(false)
      // Lets the promises that are already settled report their answers before the next frame
      // runs.
      await new Promise((done) => setImmediate(done))
    }
    return rules.filter(([, rule]) => rule.visible).map(([name]) => name)
  }

  for (let day = 0; day < DAYS; day++) {
    if (day) clock.advance(DAY * 1000)
    host.act(() => world.agenda.run(host))
    control(server, { player: { uId: player.i.uId, counts: { costPhy: 120 } } })
    cache.set('User.getInfo', { i: (await ask(['u.b', {}])).i })
    // Days 0, 3, … 27 make ten payments, so the month has days with and without one.
    if (day % 3 === 0) await ask(['pay.b', { id: 1, gId: 0 }])
    // The same id that the promise of 月卡领奖 claims; without this purchase that badge would have
    // nothing to give.
    if (day === 1) await ask(['pay.b', { id: 2001, gId: 0 }])
    // Of all funds the one that pays by days.
    if (day === 2) await ask(['pay.b', { id: 95, gId: 0 }])
    if (day === 8) await ask(['ac.fb', { gId: 1 }])
    cache.set('User.getInfo', { i: player.i })
    cache.set('Activity.getList', await ask(['ac.a', {}]))
    ActivityManager.initActMap(true)
    cache.set('Fund.getList', await ask(['fd.a', {}]))
    // He has looked at all of them.
    setGameSetValue('fundtaptime', clock.seconds)
    setGameSetValue('rechargeMonth_first_open', 1)
    setGameSetValue('freeBuyDailyMap', '{"1":1,"2":1}')
    for (const id of ['limitRecharge', 'limitCost'])
      setGameSetValue(`${id}_start`, ActivityManager.getActivity(id)?.start)
    Object.assign(commonGiftSign, { dailyGift_red: true, weeklyGift_red: true, monthlyGift_red: true })
    // Put by hand for rules that listen to events and would not hear of a stored block.
    put('user_vip_change')
    put('sign_in_change')
    cache.set('Sign.getInfo', { ...player.sevenDaySign })
    // Taking one reward can light another badge, so the list is read anew after each round. A
    // badge that stays lit fails at the twelfth round instead of looping until the timeout.
    for (let round = 0, names = await lit(); names.length; names = await lit()) {
      expect([day, names, ++round < 12]).toEqual([day, names, true])
      for (const name of names) {
        // Some stand for the same.
        if (!(await lit()).includes(name)) continue
        // Worked out only now, because the requests of an earlier badge in this round may have
        // changed what is due.
        const asks = promises[name]!()
        // A lit badge without any request is a false promise. Day and name stand in the comparison
        // so that a failure shows them.
        expect([day, name, asks.length > 0]).toEqual([day, name, true])
        for (const each of asks) expect([day, name, each, (await ask(each)).s]).toEqual([day, name, each, 0])
        put('user_vipAward_change')
        put('sign_in_change')
        cache.set('Sign.getInfo', { ...player.sevenDaySign })
        seen.set(name, (seen.get(name) ?? 0) + 1)
      }
    }
  }
  // Fails for an entry that was never lit, since its requests would not have been tried at all.
  expect(Object.keys(promises).filter((name) => !seen.has(name))).toEqual([])
}, 60_000)
