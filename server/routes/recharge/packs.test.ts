/*
 * Buys packs through the game's own requests, on a server whose clock stands still (speed 0)
 * shortly after midnight on a Monday and moves when a test advances it. Before each test a new
 * game gets 1000 vouchers and 10,000 ingots, so prices can be read off what is left. The helpers
 * look the offers up anew at each call, since a purchase or a change of day alters their counts.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PropId } from '../../../game/shared/propIds'
import { DAY } from '../../../game/shared/time'
import { ZONE } from '../../clock'
import { control } from '../../control'
import { enterGame, type GrowthTest } from '../../testing/growth'
import { activitiesOf } from '../../world/activities'
import { mondayOf } from '../../world/calendar'

/** A Monday, a little after midnight. */
const MONDAY = mondayOf(2980, ZONE) + 100

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  control(game.test.server, { clock: { now: MONDAY * 1000, speed: 0 }, calendar: true })
  game.have(PropId.voucher, 1000)
  game.player.i.gc = 10_000
})
afterEach(() => game.close())

const part = (id: string): any =>
  activitiesOf(game.test.server.world, game.player).find((round) => round.id === id)
/**
 * Throws when the activity is not running, since `part` then finds nothing.
 */
const pack = (id: string, gId: number) => part(id).l.find((each: any) => each.id === gId)
const later = (seconds: number) => game.test.server.clock.advance(seconds * 1000)
const status = async (route: string, p: object) => (await game.ask(route, p)).s

test('packs are had as often as their kind and day allow', async () => {
  expect((await game.ask('ac.q', { gId: 1 })).awards).toEqual([{ propId: 175, num: 50 }])
  expect([await status('ac.q', { gId: 1 }), pack('dailyGift', 1)]).toEqual([
    1,
    { id: 1, buyNum: 1, leftNum: 0 },
  ])
  // Neither a dear one for nothing, nor a paid one for ingots, nor that of the week as one of the day.
  const wrong = [
    ['ac.q', 2],
    ['ac.ap', 1],
    ['ac.ap', 3],
    ['ac.ap', 12],
  ] as const
  for (const [route, gId] of wrong)
    expect([route, gId, await status(route, { gId })]).toEqual([route, gId, 1])
  // 10,000 - 60 = 9940: pack 2 costs 60 ingots, and the four refusals above took none.
  expect([await status('ac.ap', { gId: 2 }), game.player.i.gc]).toEqual([0, 9940])
  // Bought now to show below that a new day clears the daily count but leaves the weekly one at 1.
  await game.ask('ac.s', { gId: 11 })
  later(DAY)
  await game.ask('ac.w')
  expect([pack('dailyGift', 1).buyNum, pack('weeklyGift', 11).buyNum]).toEqual([0, 1])
  // With the day before this makes seven, the next Monday. The new week ends 14 days after the
  // first midnight, which is MONDAY less its 100 seconds.
  later(6 * DAY)
  await game.ask('ac.x')
  expect([pack('weeklyGift', 11).buyNum, part('weeklyGift').ext]).toEqual([0, MONDAY - 100 + 14 * DAY])
})

test('a pack for money is its own good: bought once, delivered whatever has changed', async () => {
  const { server } = game.test
  expect(await status('pay.b', { id: 61, gId: 13 })).toBe(1)
  // Both orders are opened while the pack can still be had, so both payments deliver: 2 × 300 make
  // 600, and leftNum stays at 0 instead of falling below it.
  const orders = await Promise.all(
    [1, 2].map(() => game.ask('pay.c', { id: 61, giftId: 3, channel: 'peltra', currency: 'CNY' })),
  )
  const before = game.owned(175)
  for (const { payData } of orders) server.world.orders.complete(server.world, payData.extra, 600, 'CNY')
  expect([game.owned(175) - before, pack('dailyGift', 3)]).toEqual([600, { id: 3, buyNum: 2, leftNum: 0 }])
  expect(await status('pay.b', { id: 61, gId: 3 })).toBe(1)
})

test('the gift shop sells in its windows, to whoever may, and no more than it says', async () => {
  const gift = (gId: number) => status('ac.af', { gId })
  const paid = (gId: number) => status('pay.b', { id: 22, gId })
  expect([await gift(503), await gift(505), await gift(504), await paid(504)]).toEqual([1, 1, 1, 1])
  // Two at 180 ingots make 360, so 9640 are left; the third is refused and costs nothing.
  expect([await gift(502), await gift(502), await gift(502), game.player.i.gc]).toEqual([0, 0, 1, 9640])
  later(4 * DAY)
  expect([await gift(502), await paid(504), await paid(504)]).toEqual([1, 0, 1])
  expect(part('giftShop').l).toEqual([
    { id: 502, buyNum: 2 },
    { id: 504, buyNum: 1 },
  ])
})
