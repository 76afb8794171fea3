/*
 * Plays the daily, guild, event and island trials through a simulated game and checks who may
 * enter, whom the boss turns to, who is paid and what is recorded. Typically players enter a place
 * and attack, the boss's health is set to 1, and game time runs until the result push arrives. The
 * game is made anew before each test; emptying its told messages between kills keeps an old result
 * from being taken for a new one.
 */
import { beforeEach, expect, test } from 'vitest'
import { EntryRefusal, type FightOverPush } from '../../../game/shared/fight'
import { guildLevels } from '../../../game/shared/guild/levels'
import { PropId } from '../../../game/shared/propIds'
import { type Guild, guildOf, joinGuild } from '../../features/guilds'
import { areaOf } from '../../world/areas'
import { owned } from '../../world/holdings'
import { addItem, type Player } from '../../world/player'
import { coolingOf } from '../coolings'
import type { Place } from '../place'
import { TestFights } from '../testing'
import { dailyPlace } from './daily'
import { eventPlace } from './events'
import { guildPlace } from './guild'
import { islandPlace } from './island'

let game: TestFights
beforeEach(() => {
  game = new TestFights()
})

/**
 * Gives the status of the refusal an action throws, or 0 when it passes, so that both outcomes
 * compare as numbers.
 */
const status = (act: () => unknown): number => {
  try {
    act()
  } catch (error) {
    return (error as { status: number }).status
  }
  return 0
}
/**
 * Looks the boss up afresh at each call, so the scene must already exist under the place's key.
 */
const bossIn = ({ key, cId }: Place) => game.fights.find(key)!.find(cId)!
const attack = (player: Player, place: Place) => game.fights.select(player, bossIn(place).id)
/** With one more blow he falls. */
const wearDown = (player: Player, { cId }: Place) =>
  game.fights.command({ uId: player.i.uId, who: cId, set: { hp: 1 } })
const results = (player: Player): FightOverPush[] => game.heard(player, '2003')
const ranks = (player: Player) =>
  game
    .heard(player, '2002')
    .at(-1)
    .rankList.l.map(({ id, rank }: { id: number; rank: number }) => [id, rank])

test('a daily boss pays once a day, its owner with his guild a little more, and tells who has felled it', () => {
  const place = dailyPlace(61101, 1)
  const [owner, mate, other] = [game.player(40), game.player(40), game.player(40)]
  for (const player of [owner, mate]) joinGuild(game.world, player, '听雨楼')
  const kill = () => {
    for (const player of [owner, mate, other]) {
      game.fights.enter(player, place)
      attack(player, place)
      game.pass(2)
    }
    game.pass(4)
    wearDown(owner, place)
    game.until(() => results(owner).length)
    const told = [owner, mate, other].map((player) => results(player).at(-1)!)
    game.told = []
    return told
  }
  const [own, shared, rest] = kill()
  expect(rest!.awds).toContainEqual({ propId: PropId.bc, num: 30 })
  // What the owner finds is drawn once for each kill, so his guild mate gets the same things in
  // the same order.
  expect(shared!.ownerAwds!.map(({ propId }) => propId)).toEqual(own!.ownerAwds!.map(({ propId }) => propId))
  expect(own!.ownerAwds!.length).toBeGreaterThan(0)
  expect([owner.dailyFights[1]!.num, owner.counts.dailyBoss]).toEqual([0, 1])
  // The name noted is that of whoever lands the last blow, which may be any of the three.
  expect([owner, mate, other].map(({ i }) => i.uNa)).toContain(
    areaOf(game.world, 1).lastKillers.dailyFb_61101,
  )

  // One second more than the 180 the boss takes to return. The day's reward is spent by now, so
  // all three get empty awards with phyFail, and the counter stays at 1.
  game.pass(181)
  expect(kill().map(({ awds, phyFail }) => [awds, phyFail])).toEqual(Array(3).fill([[], 1]))
  expect(owner.counts.dailyBoss).toBe(1)
})

test('neighbours leave the first blow at a boss to the player who comes', () => {
  game.world.residents = 12
  const place = dailyPlace(61101, 1)
  game.fights.enter(game.player(40), place)
  const boss = bossIn(place)
  game.pass(2.5)
  expect(game.fights.find(place.key)!.players().length).toBeGreaterThan(1)
  // Others have arrived by now, yet the boss must still be unhurt.
  expect(boss.hp).toBe(boss.maxHp)
  game.until(() => boss.hp < boss.maxHp, 120)
})

test('who flees from a trial waits, and longer whom another player has felled there', () => {
  const place = dailyPlace(61101, 1)
  const [hunter, victim] = [game.player(60), game.player(30)]
  game.fights.enter(hunter, place)
  game.fights.enter(victim, place)
  attack(hunter, place)
  game.pass(1)
  game.fights.leave(hunter)
  // Fleeing costs 15 seconds, so the 16 that pass next are enough to let him in again.
  expect(coolingOf(hunter, place.sceneId)).toBe(game.clock.seconds + 15)
  game.pass(16)
  game.fights.enter(hunter, place)
  game.fights.select(hunter, victim.i.uId)
  game.until(() => coolingOf(victim, place.sceneId))
  // A fall costs 15 seconds, and 60 more from the parameter table because a player struck him
  // down: 75 together.
  expect(coolingOf(victim, place.sceneId)).toBe(game.clock.seconds + 75)
})

test('a guild’s boss turns to the best of the guild that hurts him most, and counts once for each guild', () => {
  const place = guildPlace(61501, 1)
  const [strong, weak, ally, rival] = [70, 46, 60, 60].map((lv) => game.player(lv)) as [
    ...[Player, Player, Player, Player],
  ]
  for (const player of [strong, weak]) joinGuild(game.world, player, '听雨楼')
  for (const player of [ally, rival]) joinGuild(game.world, player, '沧浪阁')
  const [first, second] = [guildOf(game.world, strong)!, guildOf(game.world, ally)!] as [Guild, Guild]
  const all = [strong, weak, ally, rival]
  for (const player of all) game.fights.enter(player, place)
  // Nobody shall fall, the boss least of all.
  const stand = () => {
    for (const { i } of all) game.fights.command({ uId: i.uId, set: { hp: 1_000_000 } })
    game.fights.command({ uId: strong.i.uId, who: place.cId, set: { hp: 10_000_000 } })
  }
  stand()
  attack(weak, place)
  // The weak one fights alone at first, so he leads his guild. The strong one then overtakes him
  // within the same guild, and the boss changes his target without the leading guild changing.
  game.until(() => bossIn(place).target === weak.i.uId)
  attack(strong, place)
  game.until(() => bossIn(place).target === strong.i.uId)
  for (const player of [ally, rival]) attack(player, place)
  // Damage is summed by guild. Once these two together pass the first guild, the boss goes for the
  // better of them, whichever that is.
  game.until(() => [ally, rival].some(({ i }) => i.uId === bossIn(place).target))
  expect(ranks(weak)).toEqual([
    [second.id, 1],
    [first.id, 2],
  ])
  // What somebody has done goes with him.
  game.fights.leave(ally)
  // Damage of a fighter who is no longer in the scene is left out of the sum, so the first guild
  // leads again. The boss turns only after a blow, hence the wait.
  game.until(() => bossIn(place).target === strong.i.uId)

  wearDown(rival, place)
  game.until(() => results(rival).length)
  expect(ranks(rival)).toEqual([
    [first.id, 1],
    [second.id, 2],
  ])
  // Ownership follows the summed damage, not the last blow. Two members of the first guild fought,
  // yet each guild has a single kill and the same 10 exp.
  expect([first, second].map(({ kills }) => kills.map(({ isOwner }) => isOwner))).toEqual([[true], [false]])
  expect([first, second].map(({ exp }) => exp)).toEqual([10, 10])
  expect(results(ally)).toEqual([])
})

test('a guild that has beaten all it may gets nothing more that day', () => {
  const place = guildPlace(61501, 1)
  const player = game.player(70)
  joinGuild(game.world, player, '听雨楼')
  // This must be the guild's own list and not a copy, since the pushes below are meant to use up
  // its limit.
  const { kills } = guildOf(game.world, player)!
  const kill = { bossId: 61502, time: 1, first: '', isOwner: true }
  while (kills.length < guildLevels[1]!.factionAtkLimit) kills.push(kill)
  game.fights.enter(player, place)
  attack(player, place)
  game.pass(2)
  wearDown(player, place)
  game.until(() => results(player).length)
  expect(results(player)).toMatchObject([{ awds: [], phyFail: 1 }])
  expect(kills).toHaveLength(guildLevels[1]!.factionAtkLimit)
})

test('trials of several servers open with their round, take a ticket, and name who holds them', () => {
  const player = game.player(80)
  // The place is built before any round runs. Only admits looks for the round, so the same place
  // refuses now and lets the player in later.
  const place = eventPlace({ world: game.world, player }, 'practice', 61102)
  const enter = () => place.admits!(player, game.clock.seconds, false)
  expect(status(enter)).toBe(EntryRefusal.notYet)
  const now = game.clock.seconds
  game.world.setActivities([{ id: 'practice', idx: 1, cId: 1, start: now - 1, end: now + 9999 }])
  expect([status(enter), place.sceneId]).toEqual([0, 'practice_61102_1'])
  joinGuild(game.world, player, '听雨楼')
  // One ticket for two wins: the first takes it and pays, the second ends with phyFail.
  addItem(player, PropId.bBticket, 1)
  for (const paid of [true, false]) {
    game.fights.enter(player, place)
    attack(player, place)
    game.pass(2)
    wearDown(player, place)
    game.until(() => results(player).length)
    expect(results(player)).toMatchObject([paid ? { phy: 1, owner: player.i.uId } : { phyFail: 1 }])
    game.told = []
    // One second more than the 600 until the boss returns; the round set above lasts long enough
    // for both kills.
    game.pass(601)
  }
  // This event names the owner's guild, not the owner himself, and the key leaves out the group
  // that ends the scene's name.
  expect([owned(player, PropId.bBticket), areaOf(game.world, 1).lastKillers.practice_61102]).toEqual([
    0,
    '听雨楼',
  ])
})

test('an island boss costs the guild that wins him a letter; without one everybody has only what he carries', () => {
  const [winner, helper] = [game.player(80), game.player(60)]
  const place = islandPlace({ world: game.world, player: winner }, 61702)
  const now = game.clock.seconds
  game.world.setActivities([{ id: 'heroLand', idx: 1, cId: 1, start: now - 1, end: now + 9999 }])
  // The round is already running, so this refusal comes from the missing guild alone.
  expect(status(() => place.admits!(winner, now, false))).toBe(EntryRefusal.notYet)
  joinGuild(game.world, winner, '听雨楼')
  joinGuild(game.world, helper, '沧浪阁')
  expect(status(() => place.admits!(winner, now, false))).toBe(0)
  const [own, other] = [winner, helper].map((player) => guildOf(game.world, player)!) as [Guild, Guild]
  own.hlToken = other.hlToken = 1
  // Each number is the length the winner's kill list should have after that round. The first kill
  // uses the only letter and is recorded; the second finds none, so the list stays at 1.
  for (const kills of [1, 1]) {
    for (const player of [helper, winner]) {
      game.fights.enter(player, place)
      attack(player, place)
      game.fights.command({ uId: player.i.uId, set: { hp: 1_000_000 } })
    }
    game.pass(8)
    wearDown(winner, place)
    game.until(() => results(winner).length && results(helper).length)
    // Island shares carry no price, so both players get their two awards in the second round as
    // well, when the letter is gone.
    expect([winner, helper].map((player) => results(player)[0]!.awds!.length)).toEqual([2, 2])
    // The helper's guild keeps its letter, because a kill is counted for the owner's guild only.
    expect([own.hlToken, own.island.kills.length, other.hlToken]).toEqual([0, kills, 1])
    game.told = []
    game.pass(601)
  }
  expect(areaOf(game.world, 1).lastKillers.heroLand_61702).toBe('听雨楼')
})
