/*
 * Checks that a guild formation strengthens mates only while they share a map, by comparing a
 * fighter's current atk and maxHp with his body's own values.
 */
import { expect, test } from 'vitest'
import { guildOf, joinGuild } from '../features/guilds'
import { mapOf } from './maps'
import { TestFights } from './testing'

test('mates who stand on a map together are stronger, as long as they do', () => {
  const game = new TestFights()
  const [one, two, stranger] = [game.player(20), game.player(20), game.player(20)]
  for (const mate of [one, two]) joinGuild(game.world, mate, '青竹帮')
  const guild = guildOf(game.world, one)!
  guild.tactics = { 1: 10, 2: 5 }
  const map = mapOf(201, 1)
  for (const player of [one, stranger]) game.fights.enter(player, map)
  const fighter = (player = one) => game.fights.find(map.key)!.get(player.i.uId)!
  const { atk, hp } = fighter().own.body
  const strength = () => {
    // Formations are worked out in the step of the fights, so time must pass before a change
    // shows.
    game.pass(0.25)
    const { own, maxHp } = fighter()
    return [own.strength.atk / atk, maxHp / hp].map((factor) => Math.round(factor * 1000) / 1000)
  }
  for (const { i } of [one, two]) i.tactics = 1
  // One mate alone gains nothing, though his tactic is chosen.
  expect(strength()).toEqual([1, 1])
  game.fights.enter(two, map)
  // Tactic 1 stands at 10 and gives 2% atk; tactic 2 at 5 gives 1% hp below.
  expect(strength()).toEqual([1.02, 1])
  for (const { i } of [one, two]) i.tactics = 2
  expect(strength()).toEqual([1, 1.01])
  expect(fighter(stranger).own.changes.size).toBe(0)
  game.fights.leave(two)
  expect(strength()).toEqual([1, 1])
})
