/*
 * Tests how a guest gets into a guild by swearing brotherhood in a room of the host. The host
 * calls, the guest enters with lg.nb, and the clock is moved past the ceremony so that the agenda
 * settles who is taken in. Server and players serve all the tests, while the guild is gathered
 * anew before each, with the host as its leader.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { LEADER } from '../../../game/shared/guild/roles'
import type { Guild } from '../../features/guilds'
import { callToRoom } from '../../features/rooms'
import { type Fellow, GuildTest } from '../../testing/guild'

let game: GuildTest
let host: Fellow
let guest: Fellow
let stranger: Fellow
let guild: Guild
beforeAll(async () => {
  game = await GuildTest.start()
  host = await game.enter('host')
  guest = await game.enter('guest')
  stranger = await game.enter('stranger')
})
beforeEach(async () => {
  game.clear()
  guild = game.gather('听雨楼', [[host, LEADER]])
  await guest.forget()
})
afterAll(() => game.close())

const status = async (fellow: Fellow, route: string, params?: object) => (await fellow.ask(route, params)).s
const call = () => callToRoom(game.server.host, host.player, guest.player)
const come = (isJoin = 1) => status(guest, 'lg.nb', { cId: host.uId, isJoin })
/** The ceremony is over by then. */
const wait = () => {
  // Moving the clock settles nothing by itself: the agenda has to run afterwards, at the new time,
  // for the end of the ceremony to happen.
  game.server.clock.advance(7000)
  game.server.host.act(() => game.server.world.agenda.run(game.server.host))
}

test('who has come to swear brotherhood belongs to the guild in the end', async () => {
  // Without a call there is no room to enter, so the same request fails here and succeeds two
  // lines later.
  expect(await come()).not.toBe(0)
  call()
  expect(await come()).toBe(0)
  await vi.waitFor(() => expect(guest.heard('upush.ug').at(-1)?.l).toMatchObject([{ uId: guest.uId }]))
  expect(guest.heard('upush.uf')).toEqual([{ cId: host.uId, name: host.player.i.uNa }])
  expect(game.guildOf(guest)).toBeUndefined()
  wait()
  expect(game.guildOf(guest)).toBe(guild)
  await vi.waitFor(() => expect(guest.heard('upush.ua')).toHaveLength(1))
})

test('who has left before has sworn nothing, and so has whom the host has sent away', async () => {
  call()
  await come()
  expect(await come(0)).toBe(0)
  wait()
  expect(game.guildOf(guest)).toBeUndefined()
  await come()
  const away = { cId: host.uId, kickId: guest.uId }
  // The stranger names the host's number as cId, but lg.ne compares it with whoever asks, so he
  // gets 1 and the host gets 0.
  expect([await status(stranger, 'lg.ne', away), await status(host, 'lg.ne', away)]).toEqual([1, 0])
  wait()
  expect(game.guildOf(guest)).toBeUndefined()
  await vi.waitFor(() => expect(guest.heard('upush.uh')).toHaveLength(1))
})

test('no room leads into a guild that wants more experienced players', async () => {
  call()
  // One level above the guest's own, the smallest limit that keeps him out.
  guild.limitLv = guest.player.i.lv + 1
  await come()
  wait()
  expect(game.guildOf(guest)).toBeUndefined()
})

test('a guild that is gone meanwhile takes nobody in', async () => {
  call()
  await come()
  await host.ask('lg.t')
  wait()
  expect(game.guildOf(guest)).toBeUndefined()
  await vi.waitFor(() => expect(guest.heard('upush.uk')).toHaveLength(1))
})
