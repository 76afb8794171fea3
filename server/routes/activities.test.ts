/*
 * Checks how a client learns of activities: by asking for the list, by a push, or by asking `u.c`
 * with the version it holds. A change in the player's own part is pushed as a patch, while a
 * change of rounds only raises the version, and the client must fetch the list again. Every test
 * gets a new server and the player `hero`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { control } from '../control'
import { startTestServer, type TestServer } from '../testing'
import { BareClient } from '../testing/bareClient'

let game: TestServer
let client: BareClient
let uId: number
beforeEach(async () => {
  game = await startTestServer()
  client = await BareClient.enter(game.url, 'hero')
  uId = (await client.request('u.b')).i.uId
})
afterEach(() => game.close())

const now = () => game.server.clock.seconds
const round = (id: string, more = {}) => ({ id, idx: 1, cId: 1, start: 1, end: now() + 100, ...more })
const listed = 'Activity.getList'

test('a player hears of his own part in an activity, and fetches the list when rounds change', async () => {
  control(game.server, { activities: [round('sign'), round('fpRank')] })
  const { l, v } = await client.request('ac.a')
  expect(l).toMatchObject([{ id: 'sign' }, { id: 'fpRank', award: 0, l: [{ id: 1, award: 0 }, {}, {}, {}] }])

  control(game.server, { player: { uId, parts: { sign: { num: 3 } } } })
  const told = () => client.request('u.c', { v }).then(({ c }) => c?.[listed])
  // A push arrives on its own time, so this waits until the total number of pushes is reached and
  // then reads the last one.
  const pushed = (count: number) =>
    vi.waitFor(() => {
      expect(client.pushes).toHaveLength(count)
      return client.pushes.at(-1)!.d.c[listed]
    })
  expect(await pushed(1)).toEqual({ l: { '@f_id_@sign': { '@s.num': 3 } } })
  expect(await told()).toBeUndefined()

  control(game.server, { player: { uId, ownRounds: [round('timePushGift')] } })
  expect(await pushed(2)).toEqual({ '@s.v': v + 1 })
  // The client did not get the new list, and says so.
  expect(await told()).toEqual({ '@s.v': v + 1 })
  // The two common rounds and the one that is the player's own.
  expect((await client.request('ac.a')).l).toHaveLength(3)

  // Another round begins without what was done in the former.
  control(game.server, { activities: [round('sign', { idx: 2 })] })
  expect((await client.request('ac.a')).l[0].num).toBeUndefined()
})

test('packs are told by their ids', async () => {
  const { conf } = await client.request('ac.z', { ids: [2, 41, 999], locate: 'zh_cn' })
  // 999 matches no pack and is left out without a refusal.
  expect(conf.map(({ id }: { id: number }) => id)).toEqual([2, 41])
  expect((await client.request('ac.z', { ids: 'all' })).s).toBeGreaterThan(0)
})
