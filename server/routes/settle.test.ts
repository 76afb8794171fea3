/*
 * Checks what training in a sect's room earns as time passes, and the routes that show it, pay it
 * out or settle an hour at once. Every test gets a game of its own, with a player of level 50 who
 * has just begun in room 1. Time is moved with pass, and the expected sums come from the same
 * table of rooms that the game uses.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { groupTrainroom } from '../../game/shared/growth/rows/groupTrainroom'
import { enrol, expel } from '../features/sects'
import { enterGame, type GrowthTest } from '../testing/growth'

let game: GrowthTest
let pass: (seconds: number) => void
beforeEach(async () => {
  game = await enterGame()
  const { clock } = game.test.server
  pass = (seconds) => clock.advance(1000 * seconds)
  // Training starts at this moment, so nothing is owed yet. Guilt, money and vip are zeroed
  // because they change the awards, the purchases or the hours that count.
  game.grow(50, { group: 2, pos: 1, hangId: 1, hangTs: clock.seconds, kill: 0, gc: 0, vip: 0 })
})
afterEach(() => game.close())

/** Experience of a minute, which is worth twice as much at level 50. */
const minuteIn = (room: number) => 2 * groupTrainroom[room]!.exp

/**
 * Gives undefined where the row is missing, which the tests tell apart from a row with 0.
 */
const amount = (rows: { propId: number; num: number }[], id: number) =>
  rows.find(({ propId }) => propId === id)?.num
const rewards = async () => (await game.ask('h.ae')).settleX
const status = async (route: string, params = {}) => (await game.ask(route, params)).s

test('training pays once for each minute, up to the hours that count', async () => {
  expect(await rewards()).toEqual([
    { propId: 105, num: 0 },
    { propId: 109, num: 0 },
  ])
  pass(29)
  expect(await status('h.ab')).not.toBe(0)
  // The refused claim has not used up the 29 seconds: with these 571 they make ten full minutes.
  pass(571)
  // The sync only shows the sum; the claim after it still pays the same.
  const { settle } = await game.ask('u.c', { settle: 1 })
  expect(settle).toEqual([
    { propId: 105, num: 10 * minuteIn(1) },
    { propId: 109, num: 10 },
  ])
  const { award, settleTs } = await game.ask('h.ab')
  expect(award).toEqual(settle)
  expect(settleTs).toBe(game.player.i.hangTs)
  expect(game.player.counts.settle).toBe(1)
  expect(await status('h.ab')).not.toBe(0)
  // Nine hours pass but only eight count. With vip 1 the ninth counts too, even though it has
  // already gone by.
  pass(9 * 3600)
  expect(amount(await rewards(), 105)).toBe(minuteIn(1) * 8 * 60)
  game.player.i.vip = 1
  expect(amount(await rewards(), 105)).toBe(minuteIn(1) * 9 * 60)
})

test('what a former room has brought stays, also in the next sect', async () => {
  const { player } = game
  pass(600)
  await game.ask('u.c')
  enrol(player, 2, 8)
  pass(60)
  expect(amount(await rewards(), 105)).toBe(10 * minuteIn(1) + minuteIn(8))
  expel(player)
  // An hour outside any sect earns nothing and nothing can be claimed, yet the earlier minutes are
  // kept for the next sect.
  pass(3600)
  expect(await status('h.ab')).not.toBe(0)
  expect((await game.ask('u.c', { settle: 1 })).settle).toBeUndefined()
  enrol(player, 3, 1)
  pass(60)
  expect(amount(await rewards(), 105)).toBe(11 * minuteIn(1) + minuteIn(8))
})

test('training washes guilt off, as much as there is', async () => {
  const { i } = game.player
  Object.assign(i, { hangId: 8, kill: 20 })
  pass(600)
  expect(amount((await game.ask('h.ab')).award, 107)).toBe(-3)
  expect(i.kill).toBe(17)
  // At 3 for ten minutes an hour would wash off 18, but only 17 are left.
  pass(3600)
  expect(amount((await game.ask('h.ab')).award, 107)).toBe(-17)
  expect(i.kill).toBe(0)
  pass(3600)
  expect(amount((await game.ask('h.ab')).award, 107)).toBeUndefined()
})

test('an hour is settled at once: free, then by item or ever dearer, until the day has no more', async () => {
  const { player } = game
  player.i.vip = 1
  const offer = () => game.ask('h.ac')
  const { settleX, ts } = await offer()
  expect(settleX).toContainEqual({ propId: 105, num: 60 * minuteIn(1) })
  expect(ts).toBe(player.i.nextDayTime)
  // Whoever has a free one keeps his item.
  game.have(972, 1)
  expect((await game.ask('h.ad', { useItem: 1 })).award).toEqual(settleX)
  expect(game.owned(972)).toBe(1)
  // freeTimes and costTimes count what has been used today, not what remains.
  expect(await offer()).toMatchObject({ freeTimes: 1, costTimes: 0, cost: 30 })
  expect(await status('h.ad')).toBe(1011)
  expect(await status('h.ad', { useItem: 1 })).toBe(0)
  expect(await status('h.ad', { useItem: 1 })).not.toBe(0)
  // Settling by item counts as a paid time too, so the price has risen from 30 to 60.
  expect(await offer()).toMatchObject({ freeTimes: 1, costTimes: 1, cost: 60 })
  game.have(102, 200)
  expect([await status('h.ad'), await status('h.ad')]).toEqual([0, 0])
  // 200 less 60 and 90.
  expect(game.owned(102)).toBe(50)
  expect(await offer()).toMatchObject({ costTimes: 3, cost: 0 })
  expect(await status('h.ad')).not.toBe(0)
  pass(86_400)
  expect(await offer()).toMatchObject({ freeTimes: 0, costTimes: 0, cost: 0 })
})
