/*
 * Plays out what residents and a player do for each other's guilds, on a clock that moves only
 * when told to. Requests and passing time go in; the outcome is read from guild records or from
 * what is pushed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ELDER, LEADER, MEMBER } from '../../game/shared/guild/roles'
import { control } from '../control'
import { passTime } from '../testing'
import { enterGame, type GrowthTest } from '../testing/growth'
import { isResident } from '../world/areas'
import { type Guild, guildOf, guildsOf, joinGuild, matesOf } from './guilds'

let game: GrowthTest
/** Shortly before noon in the game. */
const morning = Date.UTC(2027, 0, 4, 3, 30)
beforeEach(async () => {
  game = await enterGame(8)
  // Unless the world is talkative, residents neither answer applications, seek guilds nor call
  // players.
  control(game.test.server, { talkative: true, clock: { now: morning, speed: 0 } })
  game.grow(22)
  game.player.i.gc = 1000
  pass(60)
})
afterEach(() => {
  vi.restoreAllMocks()
  return game.close()
})

/** Everything that is due in these seconds. */
const pass = (seconds: number) => passTime(game.test, seconds, 10)

const world = () => game.test.server.world
const own = () => guildOf(world(), game.player)
const guilds = () => guildsOf(world(), 1)
const residentsIn = (guild: Guild) => matesOf(world(), guild).filter(isResident)

test('who asks a guild of residents is taken in soon, and helps to run it once he has given something', async () => {
  const guild = guilds().find(({ open }) => open === 3)!
  await game.ask('lg.q', { gId: guild.id })
  expect(own()).toBeUndefined()
  // The answer is due 3 to 8 seconds after the request, so ten are enough.
  pass(10)
  expect(own()).toBe(guild)
  expect(guild.members[game.player.i.uId]).toBe(MEMBER)
  await game.ask('lg.h', { id: 2 })
  expect(guild.members[game.player.i.uId]).toBe(ELDER)
})

test('residents come to a guild that a player has founded: at once, or as he lets them', async () => {
  await game.ask('lg.a', { name: '新月盟', open: 3 })
  // The first resident comes 20 seconds after the founding and the next at least 120 later, so
  // exactly one application waits here.
  pass(20)
  const guild = own()!
  expect([guild.applications.length, residentsIn(guild)]).toEqual([1, []])
  await game.ask('lg.o', { ac: 1, tId: guild.applications[0]!.uId })
  await game.ask('lg.n', { open: 1 })
  // Searches are at most 300 seconds apart and stop after five seekers. The one let in by hand
  // counts, so four more enter by themselves.
  pass(7200)
  expect([residentsIn(guild).length, guild.members[game.player.i.uId]]).toEqual([5, LEADER])
})

test('who takes long over the list of guilds is called by one of them, once a day', async () => {
  const calls = vi.spyOn(game.test.server.host, 'push')
  const called = () => calls.mock.calls.filter(([, type]) => type === 'upush.uf').length
  await game.ask('lg.al')
  pass(10)
  expect(called()).toBe(0)
  pass(10)
  expect(called()).toBe(1)
  // He has been called today, so reading the list again plans nothing.
  await game.ask('lg.al')
  pass(30)
  expect(called()).toBe(1)
})

test('by day residents give to their guild, and fight its boss when a player can see it', () => {
  vi.spyOn(Math, 'random').mockReturnValue(0.2)
  const [guild, other] = guilds()
  joinGuild(world(), game.player, guild!.name)
  const funds = other!.wealth
  pass(1800)
  const { isOpen, hurt } = guild!.bosses[1]!
  // Keys that are whole numbers are listed in ascending order, so these lists match whoever acted
  // first.
  const uIds = residentsIn(guild!).map(({ i }) => String(i.uId))
  expect([Object.keys(guild!.donations), isOpen, Object.keys(hurt)]).toEqual([uIds, 1, uIds])
  expect([other!.wealth > funds, other!.bosses[1]!.isOpen]).toEqual([true, 0])
})

test('residents fight the boss again on the next day', () => {
  vi.spyOn(Math, 'random').mockReturnValue(0.2)
  const [guild] = guilds()
  joinGuild(world(), game.player, guild!.name)
  guild!.wealth = 10_000
  const fightersAfter = (hours: number) => {
    for (let hour = 0; hour < hours; hour++) {
      game.test.server.clock.advance(3_600_000)
      game.test.server.host.goOn()
    }
    return Object.keys(guild!.bosses[1]!.hurt).length
  }
  // Eight hours lead from about 11:30 to 19:30, and 24 more to the same time on the next day, so
  // both counts are comparable.
  const first = fightersAfter(8)
  expect([first > 0, fightersAfter(24)]).toEqual([true, first])
})
