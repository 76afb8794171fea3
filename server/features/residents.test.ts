/*
 * Checks which residents fill an area, how they follow its strongest player, and how they spread
 * over sects and guilds. Each test builds a world on a clock that it moves by hand, and runs the
 * agenda after each move, since residents change there. Levels are compared in the order
 * residentsOf gives, with newcomers at the end.
 */
import { expect, test } from 'vitest'
import { sectsFor } from '../../game/shared/world/sects'
import { ServerClock } from '../clock'
import type { Game } from '../routes/route'
import { areaOf, playersOf, residentsOf } from '../world/areas'
import { World } from '../world/world'
import { grow } from './grow'
import { guildOf } from './guilds'

const HOUR = 3_600_000

function start() {
  const clock = new ServerClock()
  clock.set({ now: 1_000_000, speed: 0 })
  const world = new World(clock)
  const player = world.enter(world.accounts.foreign('vandok', 'lin'), 3)
  const pass = (ms: number) => {
    clock.advance(ms)
    world.agenda.run({ world, clock } as Game)
  }
  pass(0)
  return { clock, world, player, pass }
}

const levels = (world: World, sId = 3) => residentsOf(world, sId).map(({ i }) => i.lv)
const first = [3, 5, 8, 10, 13, 15, 18, 20]

test('an area has its residents once, also after a restart', () => {
  const { clock, world } = start()
  const residents = residentsOf(world, 3)
  expect(levels(world)).toEqual(first)
  expect(residents.every(({ i }) => i.uNa && sectsFor(i.sex).some(({ id }) => id === i.group))).toBe(true)
  expect(new Set(residents.map(({ i }) => String(i.skin))).size).toBe(residents.length)
  expect(residents.flatMap(({ i }) => i.kill || [])).toEqual([150, 700])
  expect(playersOf(world, 4).some((player) => residents.includes(player))).toBe(false)
  const guilds = Object.values(areaOf(world, 3).guilds)
  expect(guilds.map(({ open, members }) => [open, Object.values(members)])).toEqual([
    [1, [7, 1]],
    [3, [7, 1]],
  ])

  const again = new World(clock)
  // The trip through JSON leaves only what a saved state can hold, and no objects shared with the
  // first world.
  again.restore(JSON.parse(JSON.stringify(world.state())))
  expect(residentsOf(again, 3).map(({ i }) => i.uId)).toEqual(residents.map(({ i }) => i.uId))
})

test('others come along with the strongest player, and stay where the next ones come', () => {
  const { world, player, pass } = start()
  const now = (lv: number, ms: number) => {
    player.i.lv = lv
    pass(ms)
    // Drops the eight first residents, whose levels are checked in the test above.
    return levels(world).slice(first.length)
  }
  expect(now(19, HOUR)).toEqual([])
  // Four newcomers span the player's level from two below to one above: 20 gives 18 to 21.
  expect(now(20, HOUR / 60)).toEqual([18, 19, 20, 21])
  // A minute is too short for them to follow to 23; after the hour below they stand at 21 to 24.
  expect(now(23, HOUR / 60)).toEqual([18, 19, 20, 21])
  expect(now(23, HOUR)).toEqual([21, 22, 23, 24])
  // At 31 the earlier four stop at 28 to 31, and a second four arrive at 29 to 32. The next line
  // shows that nobody gets weaker when the player's level falls.
  expect(now(31, HOUR / 60)).toEqual([28, 29, 30, 31, 29, 30, 31, 32])
  expect(now(25, HOUR)).toEqual([28, 29, 30, 31, 29, 30, 31, 32])
  // Where nobody plays they are as strong as those of the world.
  player.i.lv = 31
  expect(levels(world, 5)).toEqual(levels(world))
})

test('whoever joins a sect or a guild meets mates and rivals of his strength', () => {
  const { world, player, pass } = start()
  grow(player, 31)
  player.i.group = player.i.sex === 1 ? 1 : 3
  residentsOf(world, 3)
  pass(HOUR)
  // The last four are the latest to come, those matched to the player's level.
  const equals = residentsOf(world, 3).slice(-4)
  expect(equals.filter(({ i }) => i.group === player.i.group)).toHaveLength(2)
  const guilds = Object.values(areaOf(world, 3).guilds)
  expect(guilds).toHaveLength(3)
  for (const guild of guilds) {
    const members = residentsOf(world, 3).filter((one) => guildOf(world, one) === guild)
    // On equal fp the earlier member stays best. Role 1 must be his, and nobody else's in that
    // guild.
    const best = members.reduce((a, b) => (a.i.fp >= b.i.fp ? a : b))
    expect(guild.members[best.i.uId]).toBe(1)
    expect(Object.values(guild.members).filter((role) => role === 1)).toHaveLength(1)
  }
})
