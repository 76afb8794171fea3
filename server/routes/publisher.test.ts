import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestServer, type TestServer } from '../testing'
import { BareClient, get, type Reply } from '../testing/bareClient'
import { addItem } from '../world/player'

let game: TestServer
beforeAll(async () => {
  game = await startTestServer()
})
afterAll(() => game.close())

async function enter(name: string) {
  const client = await BareClient.enter(game.url, name)
  const { i } = await client.request('u.b')
  return { client, player: game.server.world.players.get(i.uId)! }
}

test('a publisher delivers once, and only for the whole price', async () => {
  const { client, player } = await enter('buyer')
  const before = player.i.gc
  const { payData } = await client.request('pay.c', { id: 4, channel: 'peltra', currency: 'USD' })
  const paid = (money: number, currency = 'USD'): Promise<Reply> =>
    get(`${game.url}/hosts/publisher/till`, { extension: payData.extra, money, currency })
  expect((await paid(1998)).s).not.toBe(0)
  expect((await paid(1999, 'CNY')).s).not.toBe(0)
  const ownWord = { extension: payData.extra, money: 1999, currency: 'USD', sign: 'x'.repeat(64) }
  expect((await get(game.url + payData.payback, ownWord)).s).not.toBe(0)
  expect(player.i.gc).toBe(before)
  expect(await paid(1999)).toEqual({ s: 0 })
  expect((await paid(1999)).s).not.toBe(0)
  expect(player.i).toMatchObject({ gc: before + 1280, vipExp: 1280 })
  expect(await client.request('pay.c', { id: 4, channel: 'peltra', currency: 'XXX' })).toMatchObject({ s: 1 })
})

test('vouchers pay for what they are enough for', async () => {
  const { client, player } = await enter('collector')
  addItem(player, 1000, 70)
  expect(await client.request('pay.b', { id: 1, gId: 0 })).toMatchObject({ s: 0 })
  expect(player.props.find(({ cId }) => cId === 1000)?.num).toBe(10)
  expect(await client.request('pay.b', { id: 1 })).toMatchObject({ s: 1, msg: '商会通宝不足' })
  expect(player.i.gc).toBe(360)
})

test('a runtime’s currency pays what it covers', async () => {
  const { client, player } = await enter('mini')
  const account = game.server.world.accounts.all.get(player.account)!
  expect(await client.request('pay.b')).toMatchObject({ balance: 0 })
  expect(await client.request('pay.c', { id: 1 })).toMatchObject({ s: 1 })
  account.balance = 8
  expect(await client.request('pay.c', { id: 1 })).toMatchObject({ s: 0, balance: 2 })
  expect(player.i.gc).toBe(360)
})
