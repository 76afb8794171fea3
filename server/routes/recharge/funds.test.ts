/*
 * Follows offers that depend on a player's growth: funds, packs for a day and recommended cards.
 * Something is bought either at once with vouchers through 'pay.b', or as an order through 'pay.c'
 * whose money `paid` brings in later. The time between the two is what several tests are about,
 * since an offer can end while its order is still open. `later` moves the clock by hand.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PropId } from '../../../game/shared/propIds'
import { DAY } from '../../../game/shared/time'
import { control } from '../../control'
import { enterGame, type GrowthTest } from '../../testing/growth'
import { activityOf } from '../../world/activities'
import { badgesOf } from '../../world/badges'
import { tellOfPlayer } from '../../world/presence'
import type { Game } from '../route'

const LEVELS = 91

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  game.have(PropId.voucher, 1000)
})
afterEach(() => game.close())

const status = async (route: string, p: object = {}) => (await game.ask(route, p)).s
const pay = (id: number) => status('pay.b', { id })
const later = (seconds: number) => game.test.server.clock.advance(seconds * 1000)
/**
 * The channel makes 'pay.c' open an order; without it the price would be taken from the player's
 * balance.
 */
const order = (id: number) => game.ask('pay.c', { id, channel: 'peltra', currency: 'CNY' })
/**
 * Orders are settled in hundredths, so 98 yuan are passed as 9800. `extra` is what tells which
 * order is meant.
 */
const paid = ({ payData }: any, yuan: number) =>
  game.test.server.world.orders.complete(game.test.server.world, payData.extra, 100 * yuan, 'CNY')

test('a fund is offered for a week to whoever is strong enough, and pays each step once', async () => {
  const badge = () => badgesOf(game.test.server.world, game.player).fund!.state
  expect([await pay(LEVELS), (await game.ask('fd.a')).levelFund]).toEqual([1, undefined])
  game.grow(30)
  const [first, second, third] = [101, 102, 103].map((id) => ({ fund: 'levelFund', id }))
  const fund = async () => (await game.ask('fd.a')).levelFund
  expect(await fund()).toMatchObject({ id: 1, buy: 0, buyTime: game.player.i.nowTime + 7 * DAY })
  // The offer stands at 1 before anything is bought, but its steps cannot be taken yet, so no
  // badge shows.
  expect([game.player.i.fund.levelFund, await status('fd.b', first), badge()]).toEqual([1, 1, 0])
  expect([await pay(LEVELS), await pay(LEVELS), badge()]).toEqual([0, 1, 1])
  expect((await game.ask('fd.b', first)).awards).toEqual([{ propId: 102, num: 300 }])
  // The first step has just been taken, the second is due, and the third is still refused.
  expect(await Promise.all([first, second, third].map((step) => status('fd.b', step)))).toEqual([1, 0, 1])
  expect([await status('fd.b', { fund: 'skillFund', id: 101 }), badge()]).toEqual([100, 0])
  // What is bought stays; other offers end, and do not come again.
  later(8 * DAY)
  expect(Object.keys(await game.ask('fd.a'))).toContain('levelFund')
  expect([game.player.i.fund.ingotFund, await pay(95)]).toEqual([undefined, 1])
})

test('money that comes after the offer has ended, or twice, still brings something', async () => {
  game.grow(24)
  // An open order is not yet a purchase, so a second one for the same fund can be begun.
  const orders = [await order(LEVELS), await order(LEVELS)]
  later(8 * DAY)
  await game.ask('fd.a')
  expect(game.player.i.fund.levelFund).toBeUndefined()
  paid(orders[0], 98)
  expect([game.player.i.fund.levelFund, (await game.ask('fd.a')).levelFund.buy]).toEqual([1, 1])
  const before = game.player.i.gc
  paid(orders[1], 98)
  // The fund is already owned, so the second payment turns into 980 ingots, ten for each yuan.
  expect(game.player.i.gc - before).toBe(980)
})

test('levels bring packs for a day, so many for each kind of patron', async () => {
  control(game.test.server, { calendar: true })
  const offers = () => activityOf(game.test.server.world, game.player, 'timePushGift')?.l ?? []
  expect([offers(), await pay(3001)]).toEqual([[], 1])
  game.grow(12)
  expect(offers().map(({ id, num }) => [id, num])).toEqual([
    [3001, 1],
    [3002, 1],
    [3003, 1],
  ])
  // Opened while the pack is on offer, and paid only after it has gone.
  const late = await order(3001)
  const before = game.owned(175)
  expect([await pay(3001), await pay(3001), game.owned(175) - before]).toEqual([0, 1, 300])
  // Who has paid more may have more.
  expect([await pay(3003), await pay(3002), await pay(3001), offers()[0]!.num]).toEqual([0, 0, 0, 0])
  later(DAY)
  expect([await pay(3002), offers()]).toEqual([1, []])
  paid(late, 6)
  // Three times the pack 3001, twice with vouchers and once by the late order, makes 3 × 300 =
  // 900; other packs may add to it.
  expect(game.owned(175) - before).toBeGreaterThanOrEqual(900)
  // From one level to far beyond the next: only the last ones come.
  game.grow(41)
  expect(offers().map(({ id }) => id)).toEqual([3001, 3002, 3003])
})

test('cards are recommended once a day to whoever stays for a while', async () => {
  const { world, clock } = game.test.server
  control(game.test.server, { calendar: true })
  const { i } = game.player
  const told: unknown[] = []
  const push = (...news: [number, string, object]) => news[1] === 'push.ad' && told.push(news)
  const run = { world, clock, push } as unknown as Game
  // `splice(0)` empties the collected news, so each stay returns only what was pushed during it.
  const stay = (seconds: number) => {
    tellOfPlayer(run, game.player, true)
    later(seconds)
    world.agenda.run(run)
    return told.splice(0)
  }
  expect(stay(2400)).toEqual([])
  game.grow(20)
  // 2399 seconds are one too few, 2400 bring the card, and a further stay on the same day brings
  // nothing.
  expect([stay(2399), stay(2400), stay(2400)]).toEqual([[], [[i.uId, 'push.ad', { rechargeId: 2001 }]], []])
  i.tq1.time = clock.seconds + 5 * DAY
  later(DAY)
  await game.ask('fd.a')
  // With `tq1.time` still ahead, the next card is recommended instead of 2001.
  expect(stay(2400)).toEqual([[i.uId, 'push.ad', { rechargeId: 2002 }]])
})
