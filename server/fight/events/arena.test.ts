/*
 * Checks the rules of the guild battle's arena on fights played without a network: points for
 * holding it, a lost connection, who is admitted, and the rivals and the master who come by
 * themselves. Importing the arena module is what enters its places in the registry, from which
 * battle builds them. Each test gets a fresh world whose battle starts at the current second, so
 * times can be counted from there, and moves on with pass, until or a jump of the clock.
 */
import { expect, test } from 'vitest'
import type { BattleId } from '../../../game/shared/events/guildBattle'
import { joinGuild } from '../../features/guilds'
import type { Call } from '../../routes/route'
import type { Player } from '../../world/player'
import { coolingOf } from '../coolings'
import { places } from '../place'
import { TestFights } from '../testing'
import { seatOf } from './seats'
import './arena'

const [dragon, peace] = [20000102, 20000101]

/** Members of two guilds, in a battle that has just begun. */
function battle(id: BattleId = 'guildBattle') {
  // Half an hour of battle from now on. The helpers use strong before it is declared, which works
  // because they run only after battle has returned.
  const game = new TestFights()
  const { world, fights, clock } = game
  const start = clock.seconds
  world.setActivities([{ id, idx: start, cId: 1, start, end: start + 1800, awardEnd: start + 6300 }])
  const member = (lv: number, guild: string) => {
    const player = game.player(lv)
    if (guild) joinGuild(world, player, guild)
    return player
  }
  const placeOf = (player: Player, map = dragon) => places[id]!({ world, player } as Call, map)
  const enter = (player: Player, map?: number) => fights.enter(player, placeOf(player, map))
  // Any player of the same server would do instead of strong: the key depends on battle, map and
  // server, not on who asks.
  const roleOf = ({ i }: Player) => fights.find(placeOf(strong).key)!.get(i.uId)!
  const [strong, weak] = [member(60, '青城会'), member(40, '白驼会')]
  return { game, world, fights, member, placeOf, enter, roleOf, strong, weak }
}

test('whoever holds the arena wins points for his guild, until somebody takes it from him', () => {
  const { game, fights, enter, roleOf, strong, weak } = battle()
  for (const player of [weak, strong]) enter(player)
  // Read before he takes the arena, which then makes him stronger by a fifth.
  const { atk } = roleOf(weak).own.strength
  fights.select(weak, -1)
  expect([seatOf(roleOf(weak)), roleOf(weak).timeSpot]).toEqual([1, game.clock.seconds + 5])
  expect(roleOf(weak).own.strength.atk).toBeCloseTo(1.2 * atk)
  game.pass(16)
  // Points come every 5 seconds, so 16 seconds bring three payments of 8.
  expect(weak.battle.score).toBe(24)
  fights.select(strong, weak.i.uId)
  // The fallen is taken out of the scene after two seconds, so he may be missing altogether.
  game.until(() => !roleOf(weak)?.hp, 60)
  const won = weak.battle.score
  expect(coolingOf(weak, `guildBattle_${dragon}`)).toBe(game.clock.seconds + 60)
  fights.select(strong, -1)
  // Two payments of 8 for the new holder, and none any more for the old one.
  game.pass(11)
  expect([strong.battle.score, weak.battle.score]).toEqual([16, won])
  fights.leave(strong)
  // The payment still planned finds nobody in the arena, and no other follows.
  game.pass(20)
  expect(strong.battle.score).toBe(16)
})

test('a broken connection keeps the arena for a while, and then it is free for others', () => {
  const { game, fights, enter, roleOf, strong, weak } = battle()
  for (const player of [weak, strong]) enter(player)
  fights.select(weak, -1)
  fights.lost(weak.i.uId)
  game.pass(20)
  expect(enter(weak).ps.find(({ uId }) => uId === weak.i.uId)!.status).toBe(1)
  fights.lost(weak.i.uId)
  game.pass(32)
  // More than 70 takes nine payments, or 45 seconds: he has held it for at least 25 after the
  // second break, so coming back began the wait anew.
  expect(weak.battle.score).toBeGreaterThan(70)
  fights.select(strong, -1)
  expect(seatOf(roleOf(strong))).toBe(1)
})

test('nobody enters without a guild or a battle, and nobody fights where all gather', () => {
  const { game, fights, member, placeOf, enter, strong, weak } = battle()
  // Asks the door directly, as somebody whom nothing leads past it.
  const admit = (player: Player) => placeOf(player).admits!(player, game.clock.seconds, false)
  expect(() => admit(member(40, ''))).toThrow('未加入帮会')
  admit(strong)
  for (const player of [strong, weak]) enter(player, peace)
  expect(() => fights.select(strong, weak.i.uId)).toThrow('和平地图')
  // Exactly the 1800 seconds of the battle: at its end the door is closed already.
  game.clock.advance(1_800_000)
  expect(() => admit(strong)).toThrow('活动未开启')
})

test('who is alone finds rivals of other guilds there, and in the middle of the battle a master', () => {
  const { game, world, fights, enter, placeOf, strong } = battle()
  world.residents = 12
  enter(strong)
  const scene = fights.find(placeOf(strong).key)!
  const rivals = scene.players().filter(({ player }) => player !== strong)
  expect(rivals.length).toBeGreaterThan(0)
  expect(rivals.every(({ guild }) => guild && guild !== strong.i.guildId)).toBe(true)
  game.until(() => rivals.some(({ player }) => player!.battle.score), 60)
  const masters = () => scene.all().filter(({ player }) => !player)
  // The master is due after 900 seconds. At most 60 have passed so far, so the next check falls
  // between 830 and 890, and the last one between 910 and 970.
  game.clock.advance(820_000)
  game.pass(10)
  expect(masters()).toEqual([])
  game.pass(80)
  expect(masters()).toHaveLength(1)
})
