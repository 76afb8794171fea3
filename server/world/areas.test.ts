/*
 * Registers daily fields for areas and guilds, then moves a standing clock past midnight, once
 * with the world running and once across a restart. `state` reads visits, total and builds; `use`
 * sets each to 5, so a 0 shows what began anew.
 */
import { expect, test } from 'vitest'
import { DAY } from '../../game/shared/time'
import { ServerClock } from '../clock'
import { type Guild, guildHas, guildHome, guildOf, joinGuild } from '../features/guilds'
import type { Game } from '../routes/route'
import { type AreaState, areaHas, areaOf } from './areas'
import { World } from './world'

const restored = (former: World, clock: ServerClock) => {
  const world = new World(clock)
  // The trip through JSON leaves the new world no object in common with the former one, and only
  // what can be saved.
  world.restore(JSON.parse(JSON.stringify(former.state())))
  return world
}

test('what areas and guilds have of a day begins anew at midnight, though nobody plays or the server rests', () => {
  const clock = new ServerClock()
  clock.set({ now: Date.UTC(2027, 0, 1, 4), speed: 0 })
  let world = new World(clock)
  const player = world.enter(world.accounts.foreign('vandok', 'lin'), 3)
  joinGuild(world, player, '青云会')

  // These features come later than the guild.
  areaHas(() => ({ visits: 0, total: 0 }) as Partial<AreaState>, {
    // `total` is left out here, so it keeps its 5 when `visits` falls to 0.
    day: () => ({ visits: 0 }) as Partial<AreaState>,
  })
  guildHas(() => ({ builds: 0 }) as Partial<Guild>, { day: () => ({ builds: 0 }) as Partial<Guild> })
  world = restored(world, clock)
  const state = () => {
    const [area, guild] = [areaOf(world, 3), guildOf(world, player)]
    const { visits, total } = area as unknown as Record<string, number>
    return [visits, total, (guild as unknown as Record<string, number>).builds]
  }
  const pass = (seconds: number) => {
    clock.advance(seconds * 1000)
    world.agenda.run({ world, clock } as Game)
  }
  // Nothing is due yet, but this run plans the entry for the coming midnight. Without it, the
  // first run after midnight would only plan the next one.
  pass(0)
  expect(state()).toEqual([0, 0, 0])
  const use = () => {
    Object.assign(areaOf(world, 3), { visits: 5, total: 5 })
    Object.assign(guildOf(world, player)!, { builds: 5 })
  }
  use()
  pass(DAY / 4)
  expect(state()).toEqual([5, 5, 5])
  pass(DAY / 2)
  expect(state()).toEqual([0, 5, 0])
  use()
  // Three midnights pass, but the saved agenda holds a single entry, so the reset happens once.
  // The 5s still there a minute later show that it does not repeat.
  clock.advance(3 * DAY * 1000)
  world = restored(world, clock)
  pass(0)
  expect(state()).toEqual([0, 5, 0])
  use()
  pass(60)
  expect(state()).toEqual([5, 5, 5])
  // Members hear nothing of what only the server keeps.
  expect(guildHome(world, player)).toMatchObject({ name: '青云会', role: 1 })
  expect(guildHome(world, player)).not.toHaveProperty('builds')
})
