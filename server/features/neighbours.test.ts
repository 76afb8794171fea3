/*
 * Plays through what residents do for a player: friendship, answers and talk in the area. Each
 * test asks through the game's routes, lets agenda time pass, then counts lines or applications.
 * The waits are chosen to outlast the random delays of the features.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { control } from '../control'
import { passTime } from '../testing'
import { enterGame, type GrowthTest } from '../testing/growth'
import { areaOf, residentsOf } from '../world/areas'

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame(8)
  control(game.test.server, { talkative: true })
})
afterEach(() => game.close())

/** Everything that is due in these seconds. */
const pass = (seconds: number) => passTime(game.test, seconds, 10)

const resident = () => residentsOf(game.test.server.world, 1)[0]!
const said = () => areaOf(game.test.server.world, 1).chat.world.length

test('a resident who is asked becomes a friend, greets, and answers once until he is blocked', async () => {
  const { player } = game
  const { uId } = resident().i
  const lines = () => (player.talks[uId] ?? []).length
  for (let time = 0; time < 3; time++) await game.ask('f.e', { fId: uId })
  const answers = game.test.server.world.agenda.entries.filter(({ kind }) => kind === 'neighbourAccepts')
  // Three requests leave one entry, because each new one cancels the one before. Nobody is a
  // friend until it falls due.
  expect([player.friends, answers.length]).toEqual([[], 1])
  pass(10)
  expect([player.friends, lines()]).toEqual([[uId], 1])
  for (let time = 0; time < 2; time++) {
    await game.ask('c.d', { fId: uId, msg: '在吗' })
    player.nextChat = 0
  }
  pass(20)
  // The greeting, his two messages and a single reply: 1 + 2 + 1 = 4.
  expect(lines()).toBe(4)
  await game.ask('c.d', { fId: uId, msg: '在吗' })
  await game.ask('f.h', { fId: uId })
  pass(20)
  // Only his own third message is added; the reply falls due but finds no friendship.
  expect(lines()).toBe(5)
})

test('residents talk while somebody is there, and one of them asks a grown player for his friendship', async () => {
  const { player, test: running } = game
  game.grow(8)
  // Who came before they were talkative is counted at his next login.
  await game.loseAnswer('u.q')
  const before = said()
  // Talk falls due after 180 to 360 seconds, so at least one sentence comes.
  pass(360)
  expect(said()).toBeGreaterThan(before)
  expect(player.applications).toHaveLength(1)
  pass(360)
  // One courtship a day: further talk brings no second application.
  expect(player.applications).toHaveLength(1)
  // They do not run out of words, also when he never says any.
  pass(7200)
  const late = said()
  pass(720)
  expect(said()).toBeGreaterThan(late)
  // Another day, while he has few friends.
  running.server.clock.advance(86_400_000)
  await game.loseAnswer('u.q')
  expect(player.applications).toHaveLength(2)
})
