/*
 * A client first fetches its badges, then gathers the changes that come along with later requests,
 * while the test alters the player's data and the standing clock on the server.
 */
import { expect, test } from 'vitest'
import { control } from '../control'
import { startTestServer } from '../testing'
import { BareClient } from '../testing/bareClient'

test('clients hear of a badge when it comes and goes, also with time alone', async () => {
  const game = await startTestServer({ residents: 0 })
  const { server } = game
  server.clock.set({ speed: 0 })
  const client = await BareClient.enter(game.url, 'hero')
  const { i } = await client.request('u.b')
  const player = server.world.players.get(i.uId)!
  Object.assign(player.i, { mlv: 12, mainTask: { id: 30, do: 0, pg: 0 } })
  // Later changes are measured from here: escort goes from 0 to 1, cardDraw from 1 to 0.
  expect(await client.request('u.q')).toMatchObject({ escort: { state: 0 }, cardDraw: { state: 1 } })

  const told: unknown[] = []
  client.onChanges = (changes) => told.push(changes['RedDot.getInfo'])
  const soon = server.clock.seconds + 60
  player.equipDraw = { free: soon, guaranteed: 0 }
  Object.assign(player.cardDraws[0]!, { freeTimes: 0, tenFreeCd: soon + 60 })
  // `badgesOf` lays pretended values over what the features reckon.
  control(server, { player: { uId: i.uId, badges: { 'escort.state': 1 } } })
  await client.request('u.i')
  // Brings the clock exactly to `soon`; no data changes, yet equipDraw falls to 0.
  server.clock.advance(60_000)
  await client.request('u.i')
  const equipDraw = (state: number) => ({ equipDraw: { '@s.state': state } })
  expect(told.filter(Boolean)).toEqual([
    { escort: { '@s.state': 1 }, cardDraw: { '@s.state': 0 }, ...equipDraw(soon) },
    equipDraw(0),
  ])
  await game.close()
})
