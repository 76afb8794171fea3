/*
 * Lets one newcomer play 60 minutes by his own choices and another 120 by the finger alone, then
 * checks pace, falls and progress.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { enterGame } from './growth'
import { LedNewcomer } from './ledNewcomer'
import { seeded } from './life'
import { Newcomer } from './newcomer'

beforeEach(() => {
  // A new die for each test keeps its course independent of the tests that ran before.
  const dice = seeded(1)
  vi.spyOn(Math, 'random').mockImplementation(() => dice(1_000_000) / 1_000_000)
})

afterEach(() => vi.restoreAllMocks())

/** Always at the same hour: what comes with the time of day would throw the dice differently. */
async function beginGame() {
  const game = await enterGame()
  game.test.server.clock.set({ now: Date.UTC(2030, 0, 7, 2) })
  return game
}

test('in the first hour something grows every few minutes, and quests carry the levels', async () => {
  const game = await beginGame()
  const newcomer = new Newcomer(game)
  await newcomer.play(60)
  await game.close()
  const { levels, steps, deaths } = newcomer
  expect(levels[10]).toBeGreaterThan(18)
  expect(levels[10]).toBeLessThan(28)
  // Minutes since the step before, the first counted from 0: steps at 2, 5 and 11 give 2, 3 and 6.
  // The time after the last step is not measured.
  const pauses = steps.map(({ minute }, at) => minute - (steps[at - 1]?.minute ?? 0))
  expect(Math.max(...pauses)).toBeLessThan(8)
  expect(Math.min(...steps.map(({ gain }) => gain))).toBeGreaterThan(0)
  expect(deaths).toBeLessThan(4)
})

test('whoever does what the finger shows, and nothing else, never falls in the first two hours', async () => {
  const game = await beginGame()
  const newcomer = new LedNewcomer(game)
  await newcomer.play(120)
  await game.close()
  expect(newcomer.deaths).toBe(0)
  expect(game.player.i.mainTask.id).toBeGreaterThan(16)
})
