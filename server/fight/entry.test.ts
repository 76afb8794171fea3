/*
 * Plays entry and leaving through a running test server, with clients that send their requests
 * over sockets as a game would. Players come in through join, get level, quests and enemies from
 * control, and are then let in or refused by the checks in checkEntry. The clock stands still, so
 * cool-downs, door passes and fights move on only through pass. Each test has its own server, but
 * the registry of places belongs to the module, so a test has to take out what it adds there.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { EntryRefusal, FightHeadType, type FightRole } from '../../game/shared/fight'
import { PropId } from '../../game/shared/propIds'
import { quests } from '../../game/shared/world/quests'
import { control } from '../control'
import { passTime, places, startTestServer, type TestServer } from '../testing'
import { BareClient, type Reply } from '../testing/bareClient'
import { mapOf } from './maps'

/**
 * With this as his main task a player is past the quest check of the doors, so only a door's own
 * condition or a cool-down can still refuse him.
 */
const lastQuest = quests.at(-1)!.id

let game: TestServer
beforeEach(async () => {
  // No residents, so nobody but the test's own players comes to the maps.
  game = await startTestServer({ residents: 0 })
  // Fights go on only when the test says so.
  game.server.clock.set({ speed: 0 })
})
afterEach(() => game.close())

/**
 * The client connects first, because control finds the player by the uId that comes with his first
 * reply.
 */
async function join(name: string, lv: number): Promise<{ client: BareClient; uId: number }> {
  const client = await BareClient.enter(game.url, name)
  const { i } = await client.request('u.b')
  const items: [number, number][] = [[PropId.zhuibuLing, 5]]
  control(game.server, { player: { uId: i.uId, grow: lv, items } })
  return { client, uId: i.uId }
}

const pass = (seconds: number) => passTime(game, seconds)

/**
 * Takes the first monster from the reply to an entry. The second that passes is needed: with the
 * clock standing, no blow would fall.
 */
async function attackSomebody(client: BareClient, { ms }: Reply): Promise<void> {
  const { id } = ms.find(({ type }: FightRole) => type === FightHeadType.Monster)
  await client.request('m.d', { id })
  pass(1)
}

/** Other servers carry all maps from now on, or no longer. */
function host(isOn: boolean): void {
  // A start 100 seconds ago makes the round open at once, and it lasts another 8900. An empty list
  // ends it.
  const start = game.server.clock.seconds - 100
  const round = { id: 'mission', idx: 1, cId: 1, start, end: start + 9000 }
  const hosting = Object.assign(round, { range: [1, 210], mapType: [1, 2, 3, 4] })
  control(game.server, { activities: isOn ? [hosting] : [] })
}

/**
 * The home server tells address and token, and the token is handed over on a second socket. The
 * first one stays open, so both servers can be asked in turn.
 */
async function cross(client: BareClient): Promise<{ socket: BareClient; place: object }> {
  const { l, t } = await client.request('cr.a', { name: 'mission', id: [301] })
  const socket = await BareClient.open(`ws://${l[301].h}/${l[301].p}`)
  await socket.request('ctr.enter', { token: t, ver: '1.1.5', locate: 'zh_cn' })
  return { socket, place: { cId: 301, gId: l[301].gId, name: 'mission' } }
}

test('a chase leads past doors and cool-downs, and nowhere that the player has not reached', async () => {
  const [hunted, hunter, newcomer] = [
    await join('hunted', 80),
    await join('hunter', 80),
    await join('new', 1),
  ]
  // With fUid the entry is a chase; the same request without it is an ordinary visit.
  const enter = ({ client }: typeof hunter, cId: number) =>
    client.request('m.a', { cId, fUid: hunted.uId, btype: 1 })
  for (const { uId } of [hunted, hunter])
    control(game.server, { player: { uId, set: { mainTask: { id: lastQuest, do: 0 } } } })
  // The newcomer has the same enemy as the hunter, so only his quests can make the difference.
  for (const { uId } of [hunter, newcomer]) control(game.server, { player: { uId, enemies: [hunted.uId] } })
  const { i } = game.server.world.players.get(hunted.uId)!
  // Put there by the server itself, as the door of 2302 would refuse his request like the hunter's
  // below.
  game.server.host.fights.enter(game.server.world.players.get(hunted.uId)!, mapOf(2302, i.sId))
  // The door looks at quests before it asks whether somebody is led, so a chase does not help
  // here.
  expect(await enter(newcomer, 2302)).toMatchObject({ s: EntryRefusal.notYet })
  expect(await hunter.client.request('m.a', { cId: 2302 })).toMatchObject({ s: EntryRefusal.closed })
  expect(await enter(hunter, 2301)).toMatchObject({ s: EntryRefusal.noTarget })
  expect(await enter(hunter, 2302)).toMatchObject({ s: 0, scene: 'main_2302' })
  pass(1)
  expect((await hunter.client.request('m.b', { cId: 2302 })).cd).toBeGreaterThan(0)
  // Leaving has also opened the door for 30 seconds, but checkEntry asks for the cool-down of 15
  // first.
  expect(await hunter.client.request('m.a', { cId: 2302 })).toMatchObject({ s: EntryRefusal.cooling })
  expect(await enter(hunter, 2302)).toMatchObject({ s: 0 })
})

test('who fights on a map that goes over to another server goes along, and back again', async () => {
  const { client } = await join('traveller', 30)
  await attackSomebody(client, await client.request('m.a', { cId: 301 }))
  host(true)
  pass(3)
  expect(await client.request('m.a', { cId: 301 })).toMatchObject({ s: EntryRefusal.moved })
  const { socket, place } = await cross(client)
  const arrival = await socket.request('ctr.a', place)
  expect(arrival).toMatchObject({ s: 0, scene: 'mission_301_1' })
  // The old place's farewell comes late, and is not meant for this one.
  await client.request('m.b', { cId: 301 })
  const { id } = arrival.ms.find(({ type }: FightRole) => type === FightHeadType.Monster)
  expect(await socket.request('ctr.d', { id, name: 'mission' })).toMatchObject({ s: 0 })
  pass(1)
  host(false)
  // Whoever is already on the map skips cool-down and door, which matters as he was fighting a
  // moment ago.
  expect(await client.request('m.a', { cId: 301 })).toMatchObject({ s: 0, scene: 'main_301' })
})

test('places of different kinds may have the same number: each is left by its name', async () => {
  const { client, uId } = await join('visitor', 30)
  // The hall borrows map 201 and keeps its number; only key and scene differ.
  places.hall = (_call, cId) => Object.assign(mapOf(201, 1), { key: 'hall', sceneId: `hall_${cId}`, cId })
  await client.request('m.a', { name: 'hall', cId: 201 })
  // Without a name this means the ordinary map 201, so he has to stay in the hall.
  await client.request('m.b', { cId: 201 })
  expect(game.server.host.fights.where(uId)).toBe('hall_201')
  await client.request('m.b', { name: 'hall', cId: 201 })
  expect(game.server.host.fights.where(uId)).toBe('')
  delete places.hall
})
