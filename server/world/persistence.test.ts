import { expect, test } from 'vitest'
import { startTestServer } from '../testing'
import { BareClient, login } from '../testing/bareClient'

test('no account makes the saved game larger than its hero is worth, or impossible to write', async () => {
  const game = await startTestServer()
  const { world } = game.server
  const size = () => JSON.stringify(world.state()).length
  const client = await BareClient.enter(game.url, 'hostile')
  await client.request('u.b')
  const before = size()
  const nested = JSON.parse(`${'{"a":'.repeat(400)}1${'}'.repeat(400)}`) as object
  for (const gameData of [{ a: 'x'.repeat(1e6) }, { a: '侠'.repeat(7000) }, nested])
    expect(await client.request('g.info', { gameData })).toMatchObject({ s: 100 })
  expect(await client.request('g.info', { gameData: { a: 'x'.repeat(19_000) } })).toMatchObject({ s: 0 })
  for (let once = 0; once < 64; once++) await client.request('u.b', { once })
  for (let n = 0; n < 50; n++) await login(game.url, 'hostile')
  expect(size() - before).toBeLessThan(30_000)
  await game.close()
})
