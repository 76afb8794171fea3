/*
 * Plays the newcomer's lesson through real fights: entering brings him a ruffian of his own,
 * leaving takes that one away, and beating him is noted in `guide`.
 */
import { expect, test } from 'vitest'
import { CITY, cityOf } from './city'
import { TestFights } from './testing'

test('in the city a new player has somebody to learn on, whom nobody else may strike and who goes with him', () => {
  const game = new TestFights()
  const { fights } = game
  const [newcomer, old] = [game.player(1, { guide: 127 }), game.player(30)]
  const enter = (player = newcomer) => fights.enter(player, cityOf(1))
  const ruffians = () =>
    fights
      .find(cityOf(1).key)!
      .all()
      .filter(({ cId }) => cId === 30_004)
  enter(old)
  expect(ruffians()).toEqual([])
  enter()
  // He enters a second time on purpose: the ruffian of the first visit must be gone, or two would
  // stand there.
  const [own] = enter().ms.filter(({ cId }) => cId === 30_004)
  expect(ruffians()).toHaveLength(1)
  expect(() => fights.select(old, own!.id as number)).toThrow()
  expect(fights.select(newcomer, own!.id as number)).toEqual({})
  fights.leave(newcomer, `main_${CITY}`)
  expect(ruffians()).toEqual([])
})

test('who has beaten him need not learn it again', () => {
  const game = new TestFights()
  const { fights } = game
  const newcomer = game.player(5, { guide: 127 })
  const [ruffian] = fights.enter(newcomer, cityOf(1)).ms.filter(({ cId }) => cId === 30_004)
  fights.select(newcomer, ruffian!.id as number)
  // 127 lacks the bit for this fight, which his fall adds: 127 + 128 = 255.
  game.until(() => newcomer.i.guide === 255)
})
