import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, expect, test } from 'vitest'
import { EntryRefusal } from '../../game/shared/fight'
import { control } from '../control'
import { startTestServer, type TestServer } from '../testing'
import { BareClient } from '../testing/bareClient'
import { count } from '../world/counters'
import { guildOf } from '../world/guilds'

const MINUTE = 60_000
const at = (day: number, hour: number) => Date.UTC(2027, 0, day, hour - 8)
const BOSS = 61701

let folder: string
let game: TestServer
afterEach(async () => {
  await game.close()
  await rm(folder, { recursive: true })
})

const open = async (now: number) => {
  game = await startTestServer({ residents: 4, stateFile: join(folder, 'state.json') })
  game.server.clock.set({ now, speed: 0 })
  control(game.server, { calendar: true })
  const client = await BareClient.enter(game.url, 'hero')
  return { client, player: game.server.world.players.get((await client.request('u.b')).i.uId)! }
}
const pass = (minutes: number) => {
  control(game.server, { clock: { advance: minutes * MINUTE } })
  game.server.host.goOn()
}

/** On the boss's own server, which has its own connection. */
async function visit(client: BareClient) {
  const { l, t } = await client.request('cr.a', { name: 'heroLand', id: [BOSS] })
  const cross = await BareClient.open(`ws://${l[BOSS].h}/${l[BOSS].p}`)
  await cross.request('ctr.enter', { token: t, ver: '1.1.5', locate: 'zh_cn' })
  const place = { type: 6, cId: BOSS, gId: l[BOSS].gId, name: 'heroLand' }
  return { cross, place, entry: await cross.request('ctr.a', place) }
}

test('a Tuesday on the island, with a broken connection, a new start of the server, and awards until the next morning', async () => {
  folder = await mkdtemp(join(tmpdir(), 'island-'))
  let { client, player } = await open(at(5, 9))
  const { uId } = player.i
  control(game.server, { player: { uId, grow: 70, guild: '听雨楼' } })
  expect((await client.request('cr.a', { name: 'heroLand' })).msg).toBe('活动已结束')
  pass(61)
  count(player, 'costPhy', 100)
  pass(2)
  const guild = () => guildOf(game.server.world, player)!
  expect(guild().hlToken).toBe(2)

  const first = await visit(client)
  expect(first.entry).toMatchObject({ s: 0, scene: `heroLand_${BOSS}_1` })
  control(game.server, { dropSockets: 'cross' })
  await first.cross.closed()
  const { entry, cross, place } = await visit(client)
  const [boss] = entry.ms
  const { fights } = game.server.host
  fights.command({ uId, attack: boss.id, blows: 2 })
  fights.command({ uId, who: boss.id, set: { hp: 1 } })
  fights.command({ uId, attack: boss.id, blows: 2 })
  expect([guild().hlToken, guild().island.kills.length]).toEqual([1, 1])
  expect((await cross.request('ctr.b', place)).s).toBe(0)

  await game.close()
  ;({ client, player } = await open(at(5, 21)))
  const { gInfo, l } = await client.request('cr.a', { name: 'heroLand' })
  expect([gInfo.length, guild().hlToken, l[BOSS].guild]).toEqual([1, 1, '听雨楼'])
  pass(61)
  expect((await visit(client)).entry.s).toBe(EntryRefusal.notYet)
  pass(11 * 60)
  expect((await client.request('ac.au', gInfo[0])).s).toBe(0)
  pass(61)
  expect((await client.request('ac.au', gInfo[0])).msg).toBe('活动已结束')
})
