/*
 * Checks the dice both through the route and as a bare function. The route tests need a running
 * round, so the setup looks through the calendar for one and stops the clock there. The last test
 * throws without a server's help and compares the shares of cells and grand prizes with the
 * intended odds.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { DICE_LUCK, diceCells, SPECIAL_CELL } from '../../game/shared/dice'
import { DAY } from '../../game/shared/time'
import { ZONE } from '../clock'
import { control } from '../control'
import { enterGame, type GrowthTest } from '../testing/growth'
import { seeded } from '../testing/life'
import { activityOf } from '../world/activities'
import { roundsAt } from '../world/calendar'
import { throwDice } from './dice'

/**
 * The prop a throw is paid with, one for each: ten throws turn 100 into 90.
 */
const COIN = 135

let game: GrowthTest
let start: number
beforeEach(async () => {
  game = await enterGame()
  start = game.test.server.clock.seconds
  // Goes forward day by day until the calendar has a dice round, so the test does not depend on
  // today's date.
  while (!roundsAt(start, ZONE).some(({ id }) => id === 'dice')) start += DAY
  control(game.test.server, { clock: { now: start * 1000, speed: 0 }, calendar: true })
  game.grow(40)
  game.have(COIN, 100)
})
afterEach(() => game.close())

const luck = () => activityOf(game.test.server.world, game.player, 'dice')!.rollTimes

test('coins become luck, and full luck a grand prize', async () => {
  const { randCell, awds } = await game.ask('ac.dca', { num: 10 })
  expect([randCell.length, awds.length >= 10, game.owned(COIN), luck()]).toEqual([10, true, 90, 10])
  for (const { id, awd } of randCell) expect(diceCells[id]!.awards).toContainEqual(awd)

  // Full luck makes the next throw certain: the special cell, a grand prize, and luck back at 0.
  const parts = { dice: { rollTimes: DICE_LUCK } }
  control(game.test.server, { player: { uId: game.player.i.uId, parts } })
  const [{ id, awd }] = (await game.ask('ac.dca', { num: 1 })).randCell
  expect([id, awd.big_awards, luck()]).toEqual([SPECIAL_CELL, 1, 0])
})

test('nobody throws without coins, by half dozens, or when the round is over', async () => {
  expect((await game.ask('ac.dca', { num: 6 })).s).toBe(100)
  game.have(COIN, 9)
  expect((await game.ask('ac.dca', { num: 10 })).s).toBe(1054)
  // Eight days outlast the 168 hours of a round. The nine coins are still there because the round
  // is checked before payment, and no part was made because both earlier tries failed before that.
  game.test.server.clock.advance(8 * DAY * 1000)
  expect((await game.ask('ac.dca', { num: 1 })).s).toBe(1)
  expect([game.owned(COIN), game.player.parts.dice]).toEqual([9, undefined])
})

test('the dice are true', () => {
  // A seeded source gives the same throws on each run, so the shares cannot fail by chance.
  const dice = seeded(5)
  const random = () => dice(1_000_000) / 1_000_000
  const found: Record<number, number> = {}
  const throws = 100_000
  let grand = 0
  for (let n = 0; n < throws; n++) {
    const { id, awd } = throwDice(false, random)
    found[id] = (found[id] ?? 0) + 1
    grand += awd.big_awards ?? 0
  }
  // The ordinary cells share 0.94 evenly, which makes 0.094 for each of ten. Two digits allow a
  // difference below 0.005; the one digit for grand prizes allows 0.05.
  for (let id = 2; id < SPECIAL_CELL; id++) expect(found[id]! / throws).toBeCloseTo(0.094, 2)
  expect(found[SPECIAL_CELL]! / throws).toBeCloseTo(0.06, 2)
  expect(grand / found[SPECIAL_CELL]!).toBeCloseTo(0.05, 1)
})
