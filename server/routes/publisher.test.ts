/*
 * Buys goods in the ways the server knows, by a publisher's till, by vouchers and by an account's
 * balance, and checks that each payment is delivered once and at its full price. One server serves
 * all tests, so every test enters under a name of its own and looks at that player only. Where a
 * request cannot reach a case, such as a restart or a flood of orders, the test works on the world
 * directly.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { PropId } from '../../game/shared/propIds'
import { findGood } from '../features/purchases'
import { Refusal, Status } from '../refusal'
import { startTestServer, type TestServer } from '../testing'
import { BareClient, get, type Reply } from '../testing/bareClient'
import { addItem, type Player, passTime } from '../world/player'
import { sells } from '../world/sales'
import { World } from '../world/world'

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
  // The price is 1999, so this is short by the smallest step; the next has the right number in the
  // wrong currency.
  expect((await paid(1998)).s).not.toBe(0)
  expect((await paid(1999, 'CNY')).s).not.toBe(0)
  const ownWord = { extension: payData.extra, money: 1999, currency: 'USD' }
  // Order and price are right here and only the sign is not. Both signs have 64 characters, but
  // the second takes 192 bytes in UTF-8, and it must be refused just as plainly.
  for (const sign of ['x'.repeat(64), '侠'.repeat(64)])
    expect(await get(game.url + payData.payback, { ...ownWord, sign })).toMatchObject({ s: 100 })
  expect(player.i.gc).toBe(before)
  expect(await paid(1999)).toEqual({ s: 0 })
  // A till that has not heard the answer asks again.
  expect(await paid(1999)).toEqual({ s: 0 })
  // An order that is done still checks the price before it answers.
  expect((await paid(1998)).s).not.toBe(0)
  expect(player.i).toMatchObject({ gc: before + 2560, vipExp: 128, vip: 3 })
  expect(await client.request('pay.c', { id: 4, channel: 'peltra', currency: 'XXX' })).toMatchObject({ s: 1 })
})

test('what is paid is delivered, also when the money comes after a restart, or too late for the offer', async () => {
  const { client, player } = await enter('patient')
  const { world, clock } = game.server
  let isOpen = true
  const sold: unknown[] = []
  const PACK = 61
  const order = (id = PACK) => client.request('pay.c', { id, channel: 'peltra', currency: 'CNY', giftId: 7 })
  expect(await order(999)).toMatchObject({ s: 1, msg: '商品不存在' })
  // `check` looks at `isOpen` when an order begins, while `deliver` only notes who got what, so
  // the test can close the offer between the two.
  sells(PACK, {
    check() {
      if (!isOpen) throw new Refusal(Status.failed, '礼包已下架')
    },
    deliver({ player: { i }, giftId }) {
      sold.push([i.uId, giftId])
    },
  })
  const { payData } = await order()
  isOpen = false
  // No new order can begin now, but the one from before stays payable.
  expect(await order()).toMatchObject({ s: 1, msg: '礼包已下架' })

  const again = new World(clock)
  // Going through JSON leaves only what a saved state can hold, so the open order must survive as
  // plain data, its `giftId` included.
  again.restore(JSON.parse(JSON.stringify(world.state())))
  again.orders.complete(again, payData.extra, 600, 'CNY')
  expect(sold).toEqual([[player.i.uId, 7]])
  again.orders.complete(again, payData.extra, 600, 'CNY')
  // The second completion of the same order adds nothing: 6 stays 6, and `sold` keeps its one
  // entry.
  expect(again.players.get(player.i.uId)!.i.vipExp).toBe(6)
  expect(sold).toHaveLength(1)
})

test('who orders without end loses his own oldest orders, and nobody else’s', async () => {
  const [payer, other] = [await enter('payer'), await enter('other')]
  const { orders } = game.server.world
  const begin = ({ player }: typeof payer) => {
    const buyer = { world: game.server.world, player, now: 0, giftId: 0 }
    return orders.begin(buyer, findGood(1, buyer), 'CNY')
  }
  // The payer's order is the oldest of all. A limit counted over all players together would drop
  // it first.
  const [own, first] = [begin(payer), begin(other)]
  // With these the other player has begun 51, enough to push out his own first.
  for (let n = 0; n < 50; n++) begin(other)
  expect([orders.open.has(own), orders.open.has(first)]).toEqual([true, false])
})

test('a proven name is rewarded once', async () => {
  const { client, player } = await enter('proven')
  await client.request('u.ca')
  expect(player.i.certification).toBe(1)
  // A value the request did not write itself, so a second grant would show by setting it back to
  // 1.
  player.i.certification = 2
  await client.request('u.ca')
  expect(player.i.certification).toBe(2)
})

const vouchers = (player: Player) => player.props.find(({ cId }) => cId === PropId.voucher)?.num ?? 0

test('vouchers come with every day, and pay for what they are enough for', async () => {
  const { client, player } = await enter('collector')
  const seen = [vouchers(player)]
  const later = (days: number) => {
    // Goes to the start of the next day and `days - 1` whole days beyond it, in one step.
    passTime(player, player.i.nextDayTime + (days - 1) * 86_400)
    seen.push(vouchers(player))
  }
  later(1)
  // Nobody played on the days between.
  later(5)
  addItem(player, PropId.voucher, 830)
  later(1)
  // Each step adds 30, the one over five days as well. The last starts from 160 + 830 = 990 and
  // ends at 1000, not 1020.
  expect(seen).toEqual([100, 130, 160, 1000])

  // The difference is negative here and leaves exactly 10, of which the purchase takes 6.
  addItem(player, PropId.voucher, 10 - vouchers(player))
  expect(await client.request('pay.b', { id: 1, gId: 0 })).toMatchObject({ s: 0 })
  expect(vouchers(player)).toBe(4)
  expect(await client.request('pay.b', { id: 1 })).toMatchObject({ s: 1, msg: '商会通宝不足' })
  // The first of a kind is doubled.
  expect(player.i.gc).toBe(420)
  // 4 + 2 is just the price of 6. This second purchase brings 60 diamonds, half of what the first
  // did, while `vipExp` grows by 6 both times.
  addItem(player, PropId.voucher, 2)
  await client.request('pay.b', { id: 1 })
  expect([player.i.gc, player.i.vipExp, player.counts.recharge, player.counts.rechargeDay]).toEqual([
    480, 12, 12, 1,
  ])
})

test('a runtime’s currency pays what it covers', async () => {
  const { client, player } = await enter('mini')
  const account = game.server.world.accounts.all.get(player.account)!
  expect(await client.request('pay.b')).toMatchObject({ balance: 0 })
  expect(await client.request('pay.c', { id: 1 })).toMatchObject({ s: 1 })
  account.balance = 8
  // The price is 6 here too, so 2 of 8 remain. The balance belongs to the account, not to the
  // player.
  expect(await client.request('pay.c', { id: 1 })).toMatchObject({ s: 0, balance: 2 })
  expect(player.i.gc).toBe(420)
})
