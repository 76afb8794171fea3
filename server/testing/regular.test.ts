/*
 * Plays four days with the clock under the test's control, one `live()` each, and compares the
 * player's power with what is usual at his level. Bounds on the levels keep progress neither too
 * slow nor too fast.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { usual } from '../../game/shared/growth/usual'
import { control } from '../control'
import { startTestServer } from '.'
import { playIn } from './growth'
import { seeded } from './life'
import { Regular } from './regular'

afterEach(() => vi.restoreAllMocks())

const DAY = 86_400_000
/** A Monday morning. */
const BEGIN = Date.UTC(2030, 0, 7, 1)

test('who plays an hour a day has the strength of his level, and after four days there is still much to open', async () => {
  const dice = seeded(1)
  // Hunting picks its ground by Math.random, so a fixed seed keeps luck from changing the result.
  vi.spyOn(Math, 'random').mockImplementation(() => dice(1_000_000) / 1_000_000)
  const test = await startTestServer()
  control(test.server, { clock: { now: BEGIN, speed: 0 }, calendar: true })
  const game = await playIn(test)
  const regular = new Regular(game)
  const { i } = game.player
  const levels: number[] = []
  for (let day = 0; day < 4; day++) {
    // Day 2 begins at BEGIN + 2 * DAY, however much time the day before took.
    test.server.clock.set({ now: BEGIN + day * DAY })
    await game.comeBack()
    await regular.live()
    levels.push(i.lv)
    expect(i.fp / usual(i.lv).fp, `power at level ${i.lv}`).toBeGreaterThan(0.82)
  }
  await game.close()
  expect(levels[0]).toBeGreaterThan(15)
  expect(levels[3]).toBeGreaterThan(38)
  expect(levels[3]).toBeLessThan(53)
})
