/*
 * Pays with vouchers and claims what payments and spending bring, over several weeks of a clock
 * that moves only by `later`. Because rounds begin and end with the calendar, the tests depend on
 * how many days have passed since the first Monday. Status 0 means a reward was given and 1 that
 * it was refused, and many lines claim twice to show that a reward comes once.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PropId } from '../../../game/shared/propIds'
import { DAY } from '../../../game/shared/time'
import { ZONE } from '../../clock'
import { control } from '../../control'
import { enterGame, type GrowthTest } from '../../testing/growth'
import { activitiesOf } from '../../world/activities'
import { mondayOf } from '../../world/calendar'

/** The first week of four, early on Monday. */
const MONDAY = mondayOf(2980, ZONE) + 3600

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  control(game.test.server, { clock: { now: MONDAY * 1000, speed: 0 }, calendar: true })
  game.grow(30)
  game.have(PropId.voucher, 1000)
  // What counts from the rounds' start on is noted with the next beat.
  const { host, world } = game.test.server
  host.act(() => world.agenda.run(host))
  await game.ask('u.i')
})
afterEach(() => game.close())

const part = (id: string): any =>
  activitiesOf(game.test.server.world, game.player).find((round) => round.id === id)
/**
 * The order matters: the clock moves, the agenda then starts and ends what is due, and the request
 * lets the server notice the player's new day.
 */
const later = async (days: number) => {
  const { clock, host, world } = game.test.server
  clock.advance(days * DAY * 1000)
  host.act(() => world.agenda.run(host))
  await game.ask('u.i')
}
const pay = (id: number) => game.ask('pay.b', { id })
const status = async (route: string, p: object) => (await game.ask(route, p)).s

test('a first recharge pays on its day and the next two, each day once', async () => {
  const claim = (day: number, route = 'ac.h') => status(route, { day })
  expect([part('firstRecharge').ts, await claim(1)]).toEqual([0, 1])
  await pay(1)
  // Good 1 counts 6, enough to start the first recharge but not the second.
  expect([part('firstRecharge').vipExp, part('secondRecharge').ts, game.player.i.firstRecharge]).toEqual([
    6, 0, 1,
  ])
  // Day 2 has not come yet, day 1 pays once, and the second recharge has not started.
  expect([await claim(2), await claim(1), await claim(1), await claim(1, 'ac.ah')]).toEqual([1, 0, 1, 1])
  expect([part('firstRecharge').days, game.player.i.firstRecharge]).toEqual([[1], 2])
  await later(1)
  expect([await claim(3), await claim(2)]).toEqual([1, 0])
  // Starts the second recharge a day after the first, so on the next day one is at its third day
  // and the other at its second.
  await pay(2)
  await later(1)
  expect([await claim(3), await claim(1, 'ac.ah'), await claim(2, 'ac.ah')]).toEqual([0, 0, 0])
})

test('the days after the first reward bring one more each, when something is paid', async () => {
  await pay(1)
  await status('ac.h', { day: 1 })
  const welfare = () => part('dailyWelfare').state.times
  const claim = (value: number) => status('ac.r', { value })
  // Paid on the day of the first reward itself, so it does not count yet.
  await pay(1)
  expect([welfare(), await claim(1)]).toEqual([0, 1])
  await later(1)
  await pay(1)
  // Two payments in one day still count as one time.
  await pay(1)
  expect([welfare(), await claim(2), await claim(1), await claim(1)]).toEqual([1, 1, 0, 1])
})

test('tiers: today’s begin anew at midnight, those of a round with it', async () => {
  const claim = (route: string, awardExp: number) => status(route, { awardExp })
  expect([await claim('ac.g', 0), await claim('ac.g', 0), await claim('ac.g', 6)]).toEqual([0, 1, 1])
  await pay(2)
  // There is no tier at 7, which is answered by 100 and not by the 1 of a reward that cannot be
  // had.
  expect([await claim('ac.g', 30), await claim('ac.g', 7), await claim('ac.ad', 30)]).toEqual([0, 100, 0])
  await later(1)
  expect([
    part('dailyRecharge').vipExp,
    part('dailyRecharge').awardExp,
    part('totalRecharge').vipExp,
  ]).toEqual([0, [], 30])
  // The day's free tier is back, while the 30 paid yesterday no longer count for it. The longer
  // round still has them: its tier 6 is open and its tier 30 stays taken.
  expect([
    await claim('ac.g', 0),
    await claim('ac.g', 6),
    await claim('ac.ad', 6),
    await claim('ac.ad', 30),
  ]).toEqual([0, 1, 0, 1])
  // Days with a payment have their turn in the second half.
  expect(await claim('ac.ae', 1)).toBe(1)
  // 1 + 13 days lead to the third Monday, when the 14 days of the total end and the round of
  // payment days begins.
  await later(13)
  await pay(1)
  // Here `vipExp` counts days with a payment, not the amount: 1 after a payment of 6.
  expect([part('rechargeDay').vipExp, await claim('ac.ae', 1), await claim('ac.ae', 3)]).toEqual([1, 0, 1])
  expect(await claim('ac.ad', 6)).toBe(1)
})

test('what is spent from Monday to Wednesday brings rewards, and what is paid at the weekend', async () => {
  const spent = (index: number) => status('ac.aw', { index })
  game.player.i.gc = 500
  // The first two rewards need no spending; the third does.
  expect([await spent(1), await spent(2), await spent(1), await spent(3)]).toEqual([0, 0, 1, 1])
  await game.ask('ac.ap', { gId: 2 })
  // The pack cost 60 ingots, enough for the third reward but not the fourth.
  expect([part('limitCost').num, await spent(3), await spent(4)]).toEqual([60, 0, 1])
  const paid = (awardExp: number) => status('ac.ac', { awardExp })
  expect(await paid(0)).toBe(1)
  // Friday: the round of spending ended with Wednesday, and the one of the weekend has begun.
  await later(4)
  await pay(1)
  expect([await spent(4), await paid(0), await paid(6), await paid(6), await paid(30)]).toEqual([
    1, 0, 0, 1, 1,
  ])
})
