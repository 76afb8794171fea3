/*
 * Plays through places on the map with real clients against a server that has residents: bosses,
 * the city, invitations, a quest step and the way to a cross server. A test joins with one or more
 * clients, sends requests, and lets time pass by hand between them. Pushes are gathered by the
 * client, so the tests look through that list after a further request.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { control } from '../control'
import { passTime, startTestServer, type TestServer } from '../testing'
import { BareClient } from '../testing/bareClient'
import { residentsOf } from '../world/areas'

let game: TestServer
beforeEach(async () => {
  game = await startTestServer({ residents: 2 })
  // The clock stands still unless a test moves it, so fights and waiting times don't depend on how
  // fast the machine runs.
  game.server.clock.set({ speed: 0 })
})
afterEach(() => game.close())

/**
 * Enters with a new account and raises the player to level 30 through the control, so that tests
 * don't have to play up to the maps they visit.
 */
async function join(name: string): Promise<{ client: BareClient; uId: number }> {
  const client = await BareClient.enter(game.url, name)
  const { i } = await client.request('u.b')
  control(game.server, { player: { uId: i.uId, grow: 30 } })
  return { client, uId: i.uId }
}

const pass = (seconds: number) => passTime(game, seconds)

test('the list of bosses tells how they really are, and where the player may not come back yet', async () => {
  const { client, uId } = await join('scout')
  const all = await client.request('m.e')
  expect(Object.keys(all.l).length).toBeGreaterThan(70)
  expect(all.l).not.toHaveProperty('1102')
  const [before] = all.l[301].ms
  expect(before).toMatchObject({ cId: 5030, nextTime: 0 })
  // Nobody has fought him yet, so his health is full and he is not waiting to come back.
  expect(before.hp).toBe(before.maxHp)

  const { ms } = await client.request('m.a', { cId: 301 })
  // The id of the boss within the scene differs from his cId, so it is looked up in what the scene
  // answered.
  await client.request('m.d', { cId: 301, id: ms.find(({ cId }: any) => cId === 5030).id })
  pass(3)
  // By himself he may have missed him each time.
  control(game.server, { fight: { uId, who: 5030, set: { hp: 900 } } })
  // Leaving starts a waiting time, and the list below has to report the very same cd.
  const { cd } = await client.request('m.b', { cId: 301 })
  const now = await client.request('m.e', { mId: [301, 999] })
  // An unknown place such as 999 is left out without failing the request; a value that is no list
  // is refused with 100.
  expect(Object.keys(now.l)).toEqual(['301'])
  expect(now.l[301]).toMatchObject({ id: 301, cd, onNum: 0 })
  expect(now.l[301].ms[0].hp).toBeLessThan(before.maxHp)
  expect(await client.request('m.e', { mId: 'all' })).toMatchObject({ s: 100 })
})

// The city shows other players but no fight: 20 seconds bring no push 2002, and leaving it costs
// no waiting time.
test('whom nothing holds stands in the city, among people who fight nobody', async () => {
  const { client } = await join('idler')
  const { scene, ms, ps } = await client.request('m.a', { cId: 200_003 })
  expect(scene).toBe('main_200003')
  expect(ms.map(({ cId }: any) => cId)).toEqual([29, 30, 234])
  expect(ps.length).toBeGreaterThan(0)
  pass(20)
  await client.request('u.c')
  expect(client.pushes.filter(({ t }) => t === '2002')).toEqual([])
  expect(await client.request('m.b', { cId: 200_003 })).toMatchObject({ s: 0, cd: 0 })
})

test('friends hear of an invitation, residents follow it', async () => {
  const [host, friend] = [await join('host'), await join('friend')]
  // The host is not in that scene yet, so his invitation is refused.
  expect((await host.client.request('f.p', { fIds: [friend.uId], scene: 'main_201' })).s).not.toBe(0)
  await host.client.request('m.a', { cId: 201 })
  const { sId } = game.server.world.players.get(host.uId)!.i
  // Residents are players without an account. One from the host's own server is taken.
  const resident = [...game.server.world.players.values()].find(
    ({ account, i }) => !account && i.sId === sId,
  )!
  const invite = () => host.client.request('f.p', { fIds: [friend.uId, resident.i.uId], scene: 'main_201' })
  await invite()
  await invite()
  await friend.client.request('u.c')
  const invitations = friend.client.pushes.filter(({ t }) => t === 'push.is')
  // Two invitations were sent, but the friend must get one push.
  expect(invitations.map(({ d }) => d.scene)).toEqual(['main_201'])
  // A few seconds are enough for the resident to follow and stand in the scene.
  pass(4)
  const { ps } = await host.client.request('m.a', { cId: 201 })
  expect(ps.map(({ uId }: any) => uId)).toContain(resident.i.uId)
})

test('once a day a friend among the residents asks the player along, and is there when he comes', async () => {
  const { client, uId } = await join('loner')
  const { world } = game.server
  const [friend] = residentsOf(world, world.players.get(uId)!.i.sId)
  control(game.server, { talkative: true, player: { uId, grow: 30, friends: [friend!.i.uId] } })
  const calls = async () => {
    await client.request('u.c')
    return client.pushes.filter(({ t }) => t === 'push.is').map(({ d }) => d)
  }
  // Waits in steps of ten seconds, at most 1000 in all, and stops as soon as the friend has
  // called.
  for (let left = 100; left && !(await calls()).length; left--) pass(10)
  const [call] = await calls()
  expect(call).toMatchObject({ name: friend!.i.uNa, scene: expect.stringMatching(/^main_\d+01$/) })
  // Cuts off 'main_' to get the number of the place, so main_201 gives 201.
  const cId = Number(call.scene.slice(5))
  await client.request('m.a', { cId })
  pass(21)
  const { ps } = await client.request('m.a', { cId })
  expect(ps.map(({ uId }: any) => uId)).toContain(friend!.i.uId)
  await client.request('m.b', { cId })
  // More than half an hour later there must still be no second call.
  pass(2000)
  expect(await calls()).toHaveLength(1)
})

test("the weapon's check counts only for the quest that asks for it", async () => {
  const { client, uId } = await join('smith')
  // Sets the main quest directly, with nothing done yet, so that the same request can be tried
  // under two quests.
  const quest = (id: number) => control(game.server, { player: { uId, set: { mainTask: { id, do: 0 } } } })
  quest(13)
  expect((await client.request('ach.c')).s).not.toBe(0)
  quest(14)
  const { c } = await client.request('ach.c')
  // The answer carries the change for the client's cache, and it touches nothing but the progress
  // of the quest.
  expect(c['User.getInfo'].i).toEqual({ mainTask: { '@s.do': 1 } })
})

test('the list of cross servers leads to the map, also in a game that lies under a path', async () => {
  const base = '/test/games/hosting'
  const client = await BareClient.enter(`${game.url}${base}`, 'rambler')
  const { i } = await client.request('u.b')
  // The round began 100 seconds ago and runs for 9000 in all, so it is open during the test.
  const start = i.nowTime - 100
  const hosting = { range: [1, 99], mapType: [1, 2, 3, 4] }
  const round = { id: 'mission', idx: 1, cId: 1, start, end: start + 9000, ...hosting }
  const command = { player: { uId: i.uId, grow: 30 }, activities: [round] }
  // Sent over HTTP below the path, so that the command reaches the game that lies there and not
  // the one at the root.
  await fetch(`${game.url}${base}/test/faults`, { method: 'POST', body: JSON.stringify(command) })
  const { l, p, t } = await client.request('cr.a', { name: 'mission', id: [301, 302] })
  expect([Object.keys(l), p, l[301].h]).toEqual([['301', '302'], 1, `127.0.0.1:${game.port}`])
  // Opens a second connection with the host and path from the list. The token from the same answer
  // lets the player in there.
  const cross = await BareClient.open(`ws://${l[301].h}/${l[301].p}`)
  const entry = await cross.request('ctr.enter', { token: t, ver: '1.1.5', locate: 'zh_cn' })
  expect(entry.s).toBe(0)
  // The group id from the list decides which copy of the map he enters; the scene's name is made
  // of mission, the place and a number.
  const place = { type: 0, cId: 301, gId: l[301].gId, name: 'mission' }
  expect(await cross.request('ctr.a', place)).toMatchObject({ s: 0, scene: 'mission_301_1' })
  expect(await client.request('cr.a', { name: 'else' })).toMatchObject({ s: 1 })
})
