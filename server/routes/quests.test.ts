/*
 * Plays the quest routes through a bare client against a test server that is started anew for each
 * test, with no residents and a stopped clock. `set` puts the player's record into a wanted state
 * past the routes, a request then acts on it, and `player`, the record in the server's own world,
 * shows the effect. The lookup of `player` needs the id from 'u.b', so the client has to enter and
 * ask that first. One test calls `hearLine` directly, with a made-up row.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { firstGroupTasks, groupTask } from '../../game/shared/growth/rows/groupTask'
import { groupTrainroom } from '../../game/shared/growth/rows/groupTrainroom'
import type { UserRecord } from '../../game/shared/userRecord'
import { quests } from '../../game/shared/world/quests'
import type { QuestRow } from '../../game/shared/world/rows'
import { control } from '../control'
import { hearLine } from '../features/quests'
import { startTestServer, type TestServer } from '../testing'
import { BareClient } from '../testing/bareClient'
import type { Player } from '../world/player'

let game: TestServer
let client: BareClient
let player: Player
beforeEach(async () => {
  game = await startTestServer({ residents: 0 })
  game.server.clock.set({ speed: 0 })
  client = await BareClient.enter(game.url, 'hero')
  const { i } = await client.request('u.b')
  player = game.server.world.players.get(i.uId)!
})
afterEach(() => game.close())

const set = (change: Partial<UserRecord>) =>
  control(game.server, { player: { uId: player.i.uId, set: change } })

test('a quest pays once it is done, and the next one begins', async () => {
  expect(await client.request('tk.f', { cId: 1 })).toMatchObject({ s: 1, msg: '任务尚未完成' })
  // Three is enough for the first quest, so the claim that was refused a moment ago now goes
  // through.
  set({ mainTask: { id: 1, do: 3 } })
  const coins = player.i.sc
  const { awds } = await client.request('tk.f', { cId: 1 })
  expect(awds).toEqual(quests[0]!.awards)
  // The id goes from 1 to 2, and both the progress and the line last heard start again at 0.
  expect([player.i.sc - coins, player.i.mainTask]).toEqual([300, { id: 2, do: 0, pg: 0 }])
  // A second tap comes too late.
  expect(await client.request('tk.f', { cId: 1 })).toMatchObject({ s: 1, msg: '任务已变更' })
  // After the last quest the id still moves on, to one past the list, and a claim for that id is
  // refused.
  set({ mainTask: { id: quests.length, do: 1 } })
  await client.request('tk.f', { cId: quests.length })
  expect(player.i.mainTask.id).toBe(quests.length + 1)
  expect((await client.request('tk.f', { cId: quests.length + 1 })).s).toBe(1)
})

test('clients tell only of what the game cannot see, and from where it can happen', async () => {
  set({ mainTask: { id: 2, do: 0 } })
  // This quest can be told of only on its own map, so the same report fails before 'm.a' and
  // succeeds after it.
  expect((await client.request('tk.e', { cId: 2 })).s).toBe(1)
  await client.request('m.a', { cId: 201 })
  expect((await client.request('tk.e', { cId: 2 })).s).toBe(0)
  expect(player.i.mainTask.do).toBe(1)
  // One report has already reached the goal, and `report` refuses whatever goes beyond it.
  expect((await client.request('tk.e', { cId: 2 })).s).toBe(1)
  set({ mainTask: { id: 1, do: 0 } })
  expect((await client.request('tk.e', { cId: 1 })).s).toBe(1)
})

test('the skin of the bone sword is at hand as soon as it is taken', async () => {
  set({ mainTask: { id: 11, do: 0 } })
  await client.request('m.a', { cId: 302 })
  expect((await client.request('tk.e', { cId: 11 })).s).toBe(0)
  // `report` itself hands over the skin; no claim with 'tk.f' comes in between.
  expect(player.armSkins).toEqual([{ id: 80110, du: 100 }])
  expect((await client.request('arm.b', { id: 80110 })).s).toBe(0)
})

test('a line of a dialogue gives what it has once, however often it is heard', () => {
  const awards = [{ propId: 101, num: 5 }]
  const plot = [{ pid: 3, nextPid: 0, awards }]
  const heard = [3, 3, 4].map((pid) => hearLine(player, 'main', { plot } as unknown as QuestRow, pid))
  expect(heard).toEqual([awards, [], []])
  expect(player.i.mainTask.pg).toBe(3)
})

test('a sect gives ten chains a day; the halves and a patron get more', async () => {
  const [, second] = firstGroupTasks
  expect(player.i.groupTask).toMatchObject({ index: 0, cId: firstGroupTasks[0] })
  set({ group: 2, pos: 1, vip: 5, groupTask: { index: 5, num: 5, cId: second! } })
  expect(await client.request('gp.tb', { cId: second })).toMatchObject({ s: 0, awds: [] })
  const last = player.i.groupTask.cId
  // A step inside a chain gives no awards and only leads to its `nextId`; the awards come with the
  // last step.
  expect(last).toBe(groupTask[second!]!.nextId)
  set({ groupTask: { index: 5, num: 1, cId: last } })
  const { awds } = await client.request('gp.tb', { cId: last })
  // 20 of the second row, and ten percent; an hour of the first room.
  expect(awds[0]).toEqual({ propId: 144, num: 22 })
  expect(awds.at(-1)).toEqual({ propId: 105, num: Math.floor(60 * groupTrainroom[1]!.exp * 1.1) })
  expect(player.i.groupTask).toMatchObject({ index: 6, num: 0, cId: firstGroupTasks[2] })
  set({ groupTask: { index: 10, num: 5, cId: firstGroupTasks[0]! } })
  await client.request('gp.tb', { cId: firstGroupTasks[0] })
  // At index 10 the day is used up: the index stays, and 999 takes the place of a further task.
  expect(player.i.groupTask).toMatchObject({ index: 10, cId: 999 })
  game.server.clock.advance(86_400_000)
  await client.request('u.c')
  expect(player.i.groupTask).toMatchObject({ index: 0, cId: firstGroupTasks[0] })
  // Five was enough for this same task above, so it is the missing sect that makes the claim fail.
  set({ group: 0, groupTask: { index: 1, num: 5, cId: firstGroupTasks[0]! } })
  expect((await client.request('gp.tb', { cId: firstGroupTasks[0] })).s).toBe(1)
})
