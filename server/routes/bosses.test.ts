/*
 * Asks the reminder route over a thousand times through one logged-in player and checks its cap
 * and its cleanup.
 */
import { afterEach, expect, test } from 'vitest'
import { enterGame, type GrowthTest } from '../testing/growth'

let game: GrowthTest
afterEach(() => game.close())

test('there are no more reminders than bosses, and none leaves anything behind', async () => {
  game = await enterGame()
  // Nine kinds, so the cap of 1000 is counted across them together: 1010 requests leave 10
  // refused.
  const kindOf = (bId: number) => `kind${'x'.repeat(bId % 9)}`
  const remind = async (bId: number, isCheck: number) =>
    (await game.ask('u.sns', { type: kindOf(bId), bId, isCheck })).s
  const answers = await Promise.all(Array.from({ length: 1010 }, (_, bId) => remind(bId, 1)))
  expect(answers.filter((status) => status)).toHaveLength(10)
  await Promise.all(answers.map((_, bId) => remind(bId, 0)))
  expect(game.player.reminders).toEqual({})
})
