/*
 * Buys ingots and cards with vouchers and checks what they bring at once, per day and per patron
 * level. Gains are measured as differences, since a new game may already hold ingots.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PropId } from '../../../game/shared/propIds'
import { DAY } from '../../../game/shared/time'
import { enterGame, type GrowthTest } from '../../testing/growth'

const MONTH = 2001

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  game.have(PropId.voucher, 1000)
})
afterEach(() => game.close())

const later = (seconds: number) => game.test.server.clock.advance(seconds * 1000)

test('only the first ingots of a kind are doubled, and the client knows', async () => {
  const before = game.player.i.gc
  // Asked before buying, so that the list is followed and the reply to the purchase carries its
  // new state.
  expect((await game.ask('pay.a', { type: 1 })).l).toHaveLength(6)
  const { c } = await game.ask('pay.b', { id: 2 })
  expect(JSON.stringify(c['Pay.getList'])).toContain('buyNum')
  await game.ask('pay.b', { id: 2 })
  // 600 for the first, doubled, and 300 for the second.
  expect(game.player.i.gc - before).toBe(900)
  const { l } = await game.ask('pay.a', { type: 1 })
  expect([l[0].buyNum, l[1]]).toEqual([0, { exNum: 0, firstChargeDouble: 1, buyNum: 2 }])
})

test('a card pays once a day until it ends, and lasts longer when it is bought again', async () => {
  const claim = async () => (await game.ask('awd.a', { rId: MONTH })).s
  expect(await claim()).toBe(1)
  await game.ask('pay.b', { id: MONTH })
  expect([await claim(), await claim()]).toEqual([0, 1])
  later(DAY)
  expect(await claim()).toBe(0)
  await game.ask('pay.b', { id: MONTH })
  // Day 59. The second purchase added its 30 days to the end of the first, so the card runs until
  // day 60 and is refused there.
  later(58 * DAY)
  expect(await claim()).toBe(0)
  later(DAY)
  expect([await claim(), (await game.ask('awd.a', { rId: 2002 })).s]).toEqual([1, 1])
})

test('each level of patrons has one reward, for whoever has reached it', async () => {
  const claim = async (vip: number) => (await game.ask('u.va', { vip })).s
  expect(await claim(1)).toBe(1)
  await game.ask('pay.b', { id: 2 })
  const before = game.player.i.gc
  expect([await claim(2), await claim(2), await claim(1), await claim(3)]).toEqual([0, 1, 0, 1])
  // Bits 1 and 2 are set for the two levels taken; bit 0 stays unused.
  expect([game.player.i.gc - before, game.player.i.vipAward]).toEqual([150, 0b110])
})
