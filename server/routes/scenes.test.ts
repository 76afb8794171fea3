/*
 * Tests scenes from the client's side: entering, fighting, leaving, reconnecting and waiting for a
 * boss. Clients talk to a real test server whose clock stands still, so fights move only when pass
 * is called and times can be compared exactly. Requests bring about what a player could do, while
 * control reaches into the server for levels and a boss's health. Pushes collect on each client
 * and are read after a further request.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { FightHeadType, type FightRole } from '../../game/shared/fight'
import { control } from '../control'
import { passTime, startTestServer, type TestServer } from '../testing'
import { BareClient, type Reply } from '../testing/bareClient'

let game: TestServer
beforeEach(async () => {
  game = await startTestServer({ residents: 0 })
  // Fights go on only when the test says so.
  game.server.clock.set({ speed: 0 })
})
afterEach(() => game.close())

/**
 * Enters as a new client, learns its uId from u.b and has control raise the player to lv, so that
 * a test can start at the level it needs.
 */
async function join(name: string, lv = 10): Promise<{ client: BareClient; uId: number }> {
  const client = await BareClient.enter(game.url, name)
  const { i } = await client.request('u.b')
  control(game.server, { player: { uId: i.uId, grow: lv } })
  return { client, uId: i.uId }
}

const pass = (seconds: number) => passTime(game, seconds)

const monsterOf = ({ ms }: Reply): FightRole =>
  ms.find(({ type }: FightRole) => type === FightHeadType.Monster)

test('a player enters, kills and is paid, and another one watches', async () => {
  const [killer, watcher] = [await join('killer'), await join('watcher')]
  const snapshot = await killer.client.request('m.a', { cId: 201 })
  expect(snapshot).toMatchObject({ s: 0, scene: 'main_201', ps: [{ uId: killer.uId }] })
  expect((await watcher.client.request('m.a', { cId: 201 })).ps).toHaveLength(2)
  await killer.client.request('m.d', { cId: 201, id: monsterOf(snapshot).id })
  pass(10)
  // The answer to this request follows the pushes sent before it on the same connection, so they
  // have arrived once it is here.
  await killer.client.request('u.c')
  const types = killer.client.pushes.map(({ t }) => t)
  const paid = killer.client.pushes.findIndex(({ d }) => d.c?.['User.getInfo']?.i?.sc > 0)
  const won = killer.client.pushes.findIndex(({ d }) => d.logs?.some(({ awds }: Reply) => awds))
  expect(types[won]).toBe('2002')
  // The log of the victory has to reach the client before the coins do. Had either push been
  // absent, its index of -1 would fail this check or the one before.
  expect(paid).toBeGreaterThan(won)
  expect(watcher.client.pushes.filter(({ t }) => t === '2002').length).toBeGreaterThan(0)
})

test('refusals tell why, and change nothing', async () => {
  const { client } = await join('newcomer', 1)
  const status = async (route: string, params: object) => (await client.request(route, params)).s
  expect(await status('m.a', { cId: 4201 })).toBe(1013)
  expect(await status('m.a', { cId: 999 })).toBe(1)
  // An inherited property of the table of places must not pass for a place; __proto__ below tests
  // the same for settings.
  expect(await status('m.a', { cId: 1, name: 'constructor' })).toBe(1)
  expect(await status('m.a', { cId: 202 })).toBe(1016)
  // Without a scene the answer is 1; inside one, an unknown id gives 20004 further down.
  expect(await status('m.d', { cId: 201, id: 1 })).toBe(1)
  expect(await status('m.sk', { skill: 7 })).toBe(100)
  expect(await status('u.x', { set: '__proto__', val: 1 })).toBe(100)
  expect(await client.request('m.b', { cId: 201 })).toMatchObject({ s: 0, cd: 0 })

  const snapshot = await client.request('m.a', { cId: 201 })
  expect(await status('m.d', { cId: 201, id: 555 })).toBe(20004)
  await client.request('m.d', { cId: 201, id: monsterOf(snapshot).id })
  pass(1)
  const { cd } = await client.request('m.b', { cId: 201 })
  expect(cd).toBe(game.server.clock.seconds + 15)
  // Leaving again returns the same end of the wait instead of starting another 15 seconds, and
  // until then entering is refused with 1015.
  expect(await client.request('m.b', { cId: 201 })).toMatchObject({ cd })
  expect(await status('m.a', { cId: 201 })).toBe(1015)
})

test('the same scene stands there after a broken connection', async () => {
  const { client, uId } = await join('unlucky')
  const snapshot = await client.request('m.a', { cId: 201 })
  await client.request('u.x', { set: 'auto', val: 1, scene: 'main_201' })
  pass(2)
  client.socket.terminate()
  await client.closed()
  // The server notices the cut connection in its own time, so the test waits for the player to be
  // offline before time moves on.
  await expect.poll(() => game.server.world.online.has(uId)).toBe(false)
  pass(3)
  const again = await BareClient.enter(game.url, 'unlucky')
  await again.request('u.y')
  const back = await again.request('m.a', { cId: 201 })
  // Equal ids show that the monsters are the same ones and that the scene was not built anew.
  expect(back.ms.map(({ id }: FightRole) => id)).toEqual(snapshot.ms.map(({ id }: FightRole) => id))
  expect(back.ps[0].target).toBeGreaterThan(0)
  pass(3)
  await again.request('u.c')
  expect(again.pushes.some(({ t }) => t === '2002')).toBe(true)
})

test('who waits for a boss hears of him in time, wherever he is', async () => {
  const [killer, waiting] = [await join('killer'), await join('waiting', 1)]
  await waiting.client.request('u.sns', { type: 'main', bId: 137, isCheck: 1 })
  await killer.client.request('m.a', { cId: 201 })
  control(game.server, { fight: { uId: killer.uId, who: 137, set: { hp: 0 } } })
  await killer.client.request('m.b', { cId: 201 })
  // Returns every such push so far, not just new ones, so the last check also proves that the boss
  // was announced only once.
  const heard = async () => {
    await waiting.client.request('u.c', { v: 1 })
    return waiting.client.pushes.filter(({ t }) => t === '2101').map(({ d }) => d)
  }
  pass(47)
  expect(await heard()).toEqual([])
  pass(1)
  // The notice comes 48 seconds after the kill and names a time 12 seconds ahead, which puts the
  // boss's return at 60.
  const nextTime = game.server.clock.seconds + 12
  expect(await heard()).toEqual([{ type: 'main', bId: 137, cId: 201, nextTime }])
})
