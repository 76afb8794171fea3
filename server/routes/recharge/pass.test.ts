/*
 * Follows one season of the order from its first Monday, with the clock standing still between the
 * steps. `earn` sets the experience outright, so a test can start just below or exactly at a level
 * that matters. Purchases go either by vouchers, which deliver at once, or by orders whose payment
 * is completed later, when the order may already have been bought.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PropId } from '../../../game/shared/propIds'
import { DAY } from '../../../game/shared/time'
import { ZONE } from '../../clock'
import { control } from '../../control'
import { enterGame, type GrowthTest } from '../../testing/growth'
import { activitiesOf } from '../../world/activities'
import { mondayOf } from '../../world/calendar'

const MONDAY = mondayOf(2980, ZONE) + 3600
const [PASS, BIG] = [2101, 80115]

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  control(game.test.server, { clock: { now: MONDAY * 1000, speed: 0 }, calendar: true })
  game.grow(30)
  game.have(PropId.voucher, 1000)
  game.player.i.gc = 2000
})
afterEach(() => game.close())

const order = (): any =>
  activitiesOf(game.test.server.world, game.player).find(({ id }) => id === 'knightOrder')
const status = async (route: string, p: object = {}) => (await game.ask(route, p)).s
const earn = (exp: number) =>
  control(game.test.server, { player: { uId: game.player.i.uId, parts: { knightOrder: { exp } } } })
const later = (days: number) => game.test.server.clock.advance(days * DAY * 1000)

test('buying the order raises it by ten levels and hands over what buyers get there', async () => {
  earn(1950)
  // Level 19 has ordinary rewards to take once; buying a level and the great reward both need the
  // order first.
  expect([
    await status('ac.ag'),
    await status('ac.ag'),
    await status('ac.ab'),
    await status('ac.ax'),
  ]).toEqual([0, 1, 1, 1])
  const before = [102, 172, 166].map((id) => game.owned(id))
  expect(await status('pay.b', { id: PASS })).toBe(0)
  // 1950 + 1000 = 2950 is level 29, one short of the great reward, so `big` stays 0.
  expect([order().exp, order().isBuy, order().big]).toEqual([2950, 1, 0])
  // 29 levels: in each five of them one reward of each kind.
  expect([102, 172, 166].map((id, at) => game.owned(id) - before[at]!)).toEqual([6 * 50, 6 * 100, 6])
  expect([await status('pay.b', { id: PASS }), await status('ac.ag'), await status('ac.ag')]).toEqual([
    1, 0, 1,
  ])
  // Two lines for each of 29 levels: the buyers' line marked by the purchase, the ordinary one by
  // the two claims.
  expect(Object.values(order().awardIndexes).flat()).toHaveLength(58)
  expect([await status('ac.ab'), await status('ac.ab'), game.player.i.gc >= 1500]).toEqual([0, 1, true])
  // One bought level adds 100, and 3050 reaches the level of the great reward.
  const { awards } = await game.ask('ac.ax')
  expect([order().exp, awards[0].propId, await status('ac.ax')]).toEqual([3050, BIG, 1])
  later(1)
  // Above the last level there is nothing to buy.
  expect([await status('ac.ab'), order().buyExp]).toEqual([1, 0])
})

test('who reaches the great reward by buying has it at once; money that comes too late is not lost', async () => {
  // Ten levels on top of 2000 make exactly 3000, where the great reward begins.
  earn(2000)
  const { world } = game.test.server
  // Neither order is paid yet, so the check lets both through.
  const orders = await Promise.all(
    [1, 2].map(() => game.ask('pay.c', { id: PASS, channel: 'peltra', currency: 'CNY' })),
  )
  const pay = (at: number) => world.orders.complete(world, orders[at]!.payData.extra, 6800, 'CNY')
  pay(0)
  expect([order().big, order().exp]).toEqual([1, 3000])
  const before = game.player.i.gc
  // The order is already bought, so this payment turns into 680 ingots.
  pay(1)
  expect(game.player.i.gc - before).toBe(680)
  // Day 26 lies in the three days after the 25 of play: rewards can be taken, levels no longer
  // bought.
  later(26)
  expect([await status('ac.ag'), await status('ac.ab')]).toEqual([0, 1])
  later(3)
  expect(await status('ac.ag')).toBe(1)
})
