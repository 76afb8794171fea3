/*
 * A server starts on a copy of an older saved world, and the tests check that its people keep what
 * they had and gain what came later. All share that server. Two of them restore an altered JSON
 * copy of its state into a second `World`, so the shared players stay as they are.
 */
import { copyFile, mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { ModuleSwitchId } from '../../game/shared/moduleSwitches'
import { startTestServer, type TestServer } from '../testing'
import { BareClient, type Reply } from '../testing/bareClient'
import { areaOf, residentsOf } from './areas'
import { opens } from './modules'
import { World, type WorldState } from './world'

/** A world as the game kept it before friends, letters, tasks and the house came. */
const saved = join(import.meta.dirname, '../testing/savedWorld.json')
let folder: string
let game: TestServer

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'world-'))
  // Whatever the server writes to its state file lands in the copy, and the fixture stays as it
  // was.
  const stateFile = join(folder, 'state.json')
  await copyFile(saved, stateFile)
  game = await startTestServer({ stateFile })
})
afterAll(async () => {
  await game.close()
  await rm(folder, { recursive: true })
})

test('those who lived in an area before stay, and join in what is new', () => {
  const { world } = game.server
  const residents = residentsOf(world, 3)
  expect(residents.map(({ i }) => i.uId)).toEqual([2, 3, 4, 5, 6, 7, 8, 9].map((n) => 100000 + n))
  expect(residents.map(({ i }) => i.kill).slice(-2)).toEqual([150, 700])
  const guilds = Object.values(areaOf(world, 3).guilds)
  expect(guilds.map(({ members }) => Object.keys(members).length)).toEqual([1, 2, 2])
})

/**
 * Switches are read from the end of the string: id 0 is the last character, id 2 the third from
 * last. '1' means off.
 */
const isOff = ({ i }: Reply, name: keyof typeof ModuleSwitchId) => i.moduleOff.at(-1 - ModuleSwitchId[name])

test('who has paid before keeps his rank, now that experience is counted in yuan', () => {
  const { clock, world } = game.server
  // Without this field the state counts as one with ten points for each yuan, so 1280 becomes 1280
  // / 10 = 128. Only the experience is divided; the rank of 3 stays.
  const { vipExpOfYuan: _, ...state } = JSON.parse(JSON.stringify(world.state())) as WorldState
  Object.assign(state.players[0]!.i, { vip: 3, vipExp: 1280 })
  const again = new World(clock)
  again.restore(state)
  expect(again.players.get(state.players[0]!.i.uId)!.i).toMatchObject({ vip: 3, vipExp: 128 })
  expect(again.state().vipExpOfYuan).toBe(1)
})

test('a keepsake that lay in a bag before it meant anything brings its partner along', () => {
  const { clock, world } = game.server
  const state = JSON.parse(JSON.stringify(world.state())) as WorldState
  // Restoring first gives the player a record of each unmet partner with `af` and `lv` at 0, then
  // uses up the keepsake, which leaves the bag empty and raises partner 1001.
  state.players[0]!.props = [{ cId: 508, num: 1 }]
  const again = new World(clock)
  again.restore(state)
  const { props, partner } = again.players.get(state.players[0]!.i.uId)!
  expect([props, partner.find(({ cId }) => cId === 1001)]).toEqual([[], { cId: 1001, af: 10, lv: 1 }])
})

test('who has played before misses nothing that comes later', async () => {
  const before = await (await BareClient.enter(game.url, 'lin', 3)).request('u.b')
  expect(before.i).toMatchObject({ uId: 100001, lv: 12, firstRecharge: 0, preGroup: 0, groupTime: { ts: 0 } })
  expect(before.sevenDaySign).toEqual({ in: 0, days: 0 })
  expect(before.partner).toHaveLength(6)
  expect([isOff(before, 'bag'), isOff(before, 'partnerRes'), isOff(before, 'question')]).toEqual([
    '0',
    '1',
    '1',
  ])

  // The client enters anew because `moduleOff` is reckoned when a player comes.
  opens('partnerRes', 'question')
  const after = await (await BareClient.enter(game.url, 'lin', 3)).request('u.b')
  // Questions are asked of publishers' players alone.
  expect([isOff(after, 'partnerRes'), isOff(after, 'question')]).toEqual(['0', '1'])
})
