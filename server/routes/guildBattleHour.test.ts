/*
 * Follows one battle from the hour before it to the claiming of its awards, through a lost
 * connection and a new start of the server. What matters is that the score carries on from step to
 * step: 16, then 24, then 32.
 */
import { afterEach, expect, test } from 'vitest'
import { arenaIds } from '../../game/shared/events/guildBattle'
import { control } from '../control'
import { EventDay, timeOf } from '../testing/eventDay'

const day = new EventDay()
afterEach(() => day.close())

const ask = (route: string, params: object = {}) => day.client.request(route, params)
const place = { name: 'guildBattle', cId: arenaIds[0] }
const own = async () => (await ask('ac.k', { type: 'guildBattle', max: 20 })).self

test('a battle of guilds, with a broken connection, a new start of the server, and awards once it is over', async () => {
  // Nobody else wants the arena.
  await day.start(timeOf(1, 9), 0)
  control(day.game.server, { player: { uId: day.player.i.uId, grow: 60, guild: '听雨楼' } })
  // It is nine on a Monday and the first battle starts at ten, so the arena is shut; 61 minutes
  // later it is open.
  expect((await ask('m.a', place)).s).toBeGreaterThan(0)
  day.pass(61)

  const take = async () => {
    expect((await ask('m.a', place)).s).toBe(0)
    expect((await ask('m.d', { ...place, id: -1 })).s).toBe(0)
  }
  await take()
  day.fight(11)
  expect((await own()).score).toBe(16)
  await day.reconnect()
  const { ps } = await ask('m.a', place)
  expect(ps.filter(({ status }: { status?: number }) => status)).toMatchObject([{ uId: day.player.i.uId }])
  expect((await ask('ac.at')).l[place.cId!]).toBe('听雨楼')
  day.fight(5)
  expect((await own()).score).toBe(24)

  // Starting the same day again at the present time must bring back the 24 points. The arena has
  // to be taken anew, whereas after the reconnection entering was enough.
  await day.start(day.game.server.clock.now(), 0)
  expect((await own()).score).toBe(24)
  await take()
  day.fight(6)
  expect((await own()).score).toBe(32)

  // A battle lasts half an hour, so this goes past its end.
  day.pass(30)
  await ask('m.b', place)
  expect((await ask('m.a', place)).s).toBeGreaterThan(0)
  const claim = () => ask('ac.l', { type: 'guildBattle' })
  expect((await claim()).awards.length).toBeGreaterThan(0)
  expect((await claim()).s).toBeGreaterThan(0)
})
