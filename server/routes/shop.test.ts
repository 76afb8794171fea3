/*
 * Buys from the shops as a bare client would and compares the replies with the server's own player
 * object. Each test starts a new server with a standing clock and one player, whose money and
 * traits are put in place with set just before they matter. The tests cover stock and daily
 * refilling, rising prices, buying everything, goods by sex and sect, stamina and coins.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { FashionType } from '../../game/shared/growth/kinds'
import { fashion, isMadeFor } from '../../game/shared/growth/rows/fashion'
import { item } from '../../game/shared/growth/rows/item'
import { ItemEffectType } from '../../game/shared/itemKinds'
import { type ShopRow, shops } from '../../game/shared/shops'
import type { UserRecord } from '../../game/shared/userRecord'
import { control } from '../control'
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
  // This is the live object in the server's world, so later checks see changes without asking for
  // them.
  player = game.server.world.players.get(i.uId)!
  await client.request('u.c')
})
afterEach(() => game.close())

const set = (change: Partial<UserRecord>) =>
  control(game.server, { player: { uId: player.i.uId, set: change } })
const buy = (type: string, id: number, num: number) => client.request('shop.me', { type, id, num })
const rowOf = ({ l }: any, id: number) => l.find((row: any) => row.id === id)
/**
 * An item that is not in the bag counts as 0.
 */
const inBag = (id: number) => player.props.find(({ cId }) => cId === id)?.num ?? 0

test('a shop sells as much as it has, for its price, and is full again the next day', async () => {
  set({ gc: 1000 })
  const shop = await client.request('shop.md', { type: 'normal' })
  expect(shop).toMatchObject({ i: { ext: player.i.nextDayTime, ref: 0, refYb: 0 } })
  expect(rowOf(shop, 1)).toMatchObject({ itemId: 175, num: 50, cost: 20, dl: 5, tl: -1, dayBuyNum: 0 })

  const stones = inBag(175)
  const { awds, c } = await buy('normal', 1, 3)
  expect(awds).toMatchObject([{ propId: 175, num: 150 }])
  // Three purchases at 20 leave 940 of 1000, and each brings 50 stones.
  expect([player.i.gc, inBag(175) - stones]).toEqual([940, 150])
  // The goods that the client shows change with what it pays.
  expect(c['normalShop.getList'].l['@f_id_@1']).toEqual({ '@s.dl': 2, '@s.dayBuyNum': 3 })

  // Only two of the five are left, so three more are refused, and so is a purchase of none. No
  // refusal here may cost anything, as the check after the loop shows.
  for (const [id, num] of [
    [1, 3],
    [1, 0],
    [99, 1],
    [7, 1],
  ] as const)
    expect((await buy('normal', id, num)).s).not.toBe(0)
  expect(player.i.gc).toBe(940)

  await buy('normal', 8, 1)
  game.server.clock.advance(86_400_000)
  const next = await client.request('shop.md', { type: 'normal' })
  // The daily stock dl is back at 5, while the limit tl of row 8 stays used up after the night.
  expect([rowOf(next, 1).dl, rowOf(next, 8).tl]).toEqual([5, 0])
})

test('the first restocking of a day is free, the next ones cost ever more', async () => {
  const restock = async () => {
    // Enough to empty row 1 at 5 * 20. The money is then set to exactly 100, so whatever is
    // missing afterwards is the price of restocking.
    set({ gc: 200 })
    await buy('normal', 1, 5)
    set({ gc: 100 })
    return client.request('shop.mf', { type: 'normal' })
  }
  const full = await restock()
  expect([full.i.ref, full.i.refYb, rowOf(full, 1).dl, player.i.gc]).toEqual([1, 0, 5, 100])
  const { i, c } = await restock()
  expect(i).toMatchObject({ ref: 1, refYb: 1 })
  // Whoever no longer waits for the answer still learns what the next time costs.
  expect(c['normalShop.getList'].i).toEqual({ '@s.refYb': 1 })
  const once = player.i.gc
  expect((await restock()).i).toMatchObject({ refYb: 2 })
  expect(player.i.gc).toBeLessThan(once)

  // Nobody pays for shelves that are full.
  expect((await client.request('shop.mf', { type: 'normal' })).s).not.toBe(0)
  // Makes a gap on the shelf first. Otherwise the next request would be refused for full shelves
  // and not for lack of money.
  await buy('normal', 1, 1)
  set({ gc: 10 })
  expect((await client.request('shop.mf', { type: 'normal' })).s).toBe(1011)
  // The refused attempts have not raised the count that sets the price.
  expect((await client.request('shop.md', { type: 'normal' })).i.refYb).toBe(2)
})

test('only the market is filled again before the day ends', async () => {
  set({ anc: 500 })
  await buy('pvp', 2, 1)
  // The request leaves the sold row at 0, unlike in the normal shop.
  expect(rowOf(await client.request('shop.mf', { type: 'pvp' }), 2).dl).toBe(0)
})

test('everything at once is all that costs diamonds, or nothing', async () => {
  const { l } = await client.request('shop.md', { type: 'normal' })
  const wares: ShopRow[] = l.filter(({ costPropId }: ShopRow) => !costPropId)
  // A row may lack a limit or carry -1 for none, so the larger of the two is its stock: dl 5 and
  // tl -1 at a cost of 20 add 100.
  const price = wares.reduce((sum, { cost, dl = 0, tl = 0 }) => sum + cost * Math.max(dl, tl), 0)
  // One diamond short must buy nothing at all, not as much as the money allows.
  set({ gc: price - 1, bc: 500 })
  const buyAll = () => client.request('shop.mh', { type: 'normal' })
  expect((await buyAll()).s).toBe(1011)
  set({ gc: price })
  expect((await buyAll()).awds).toHaveLength(wares.length)
  // The 500 bc are untouched, as goods with another currency are left out.
  expect([player.i.gc, player.i.bc]).toEqual([0, 500])
  expect((await buyAll()).s).toBe(1)
})

test.each([1, 2])(
  'somebody of sex %i finds all clothes made for him, no others, and the cloth for each',
  async (sex) => {
    set({ sex })
    const lists = await Promise.all(Object.keys(shops).map((type) => client.request('shop.md', { type })))
    const sold: number[] = lists.flatMap(({ l }) => l.map(({ itemId }: ShopRow) => itemId))
    const clothes = Object.values(fashion).filter(({ type }) => type === FashionType.CLOTHES)
    // Both sides filter the same table, so their order agrees and the lists can be compared
    // directly.
    expect(clothes.filter(({ id }) => sold.includes(id))).toEqual(
      clothes.filter((row) => isMadeFor(row, sex)),
    )
    // What remains are fashion items that are not garments themselves, the cloth. The leading
    // number of their value is the grade, and each of the four must be on sale exactly once.
    const grades = sold.flatMap((id) =>
      item[id]!.effectType === ItemEffectType.fashion && !fashion[id]
        ? Number.parseInt(String(item[id]!.value), 10)
        : [],
    )
    expect(grades.sort()).toEqual([1, 2, 3, 4])
  },
)

test('cards follow the martial art that takes them', async () => {
  set({ bc: 500, group: 2 })
  const { l } = await client.request('shop.md', { type: 'normal' })
  const card = rowOf({ l }, 101)
  expect(card).toMatchObject({ itemId: 69101, costPropId: 109, dl: 60 })
  await buy('normal', 101, 10)
  // Ten cards at 4 each take 40 from 500.
  expect([player.i.bc, player.i.cards[1]!.num]).toEqual([460, 10])
})

test('sworn brothers pay more for each further purchase, once their guild is grown', async () => {
  set({ guildContri: 200 })
  expect((await buy('brotherContract', 1, 1)).s).toBe(1)
  control(game.server, { player: { uId: player.i.uId, guild: '青城会' } })
  await buy('brotherContract', 1, 3)
  // The price climbs within a single purchase as well: 20, 25 and 30 for three. The fourth costs
  // 35 and leaves 90.
  expect(player.i.guildContri).toBe(200 - 20 - 25 - 30)
  await buy('brotherContract', 1, 1)
  expect(player.i.guildContri).toBe(90)
  expect((await buy('brotherContract', 3, 1)).s).toBe(1)
})

test('stamina is sold so often a day, and only to those who have too little', async () => {
  set({ gc: 1000, phyInfo: { ...player.i.phyInfo, phy: 10 } })
  const drink = (num: number) => client.request('u.w', { num })
  await drink(1)
  expect([player.i.phyInfo.phy, player.i.gc]).toEqual([60, 980])
  // The second tap on the same button.
  expect((await drink(1)).s).toBe(1)
  await drink(2)
  expect((await drink(3)).s).toBe(1)
  // The second purchase adds 50 again but costs 30 instead of 20.
  expect([player.i.phyInfo.phy, player.i.gc]).toEqual([110, 950])
  // Six requests, of which five count: 5 * 10 raises 110 to 160.
  for (let i = 0; i < 6; i++) await client.request('u.aa')
  expect([player.i.phyInfo.phy, player.i.phyAd]).toEqual([160, 5])

  game.server.clock.advance(86_400_000)
  set({ phyInfo: { ...player.i.phyInfo, phy: 500 } })
  expect((await client.request('u.aa')).s).toBe(1)
  // The count began anew with the day, and the refusal at 500 has not used one up.
  expect(player.i.phyAd).toBe(0)
})

test('coins come in packs, and only what has a price is sold by itself', async () => {
  set({ gc: 250, sc: 0 })
  await client.request('shop.mg', { gc: 10 })
  // 11 is no whole number of packs, so it is refused without taking the part that would fit.
  expect((await client.request('shop.mg', { gc: 11 })).s).not.toBe(0)
  expect([player.i.gc, player.i.sc]).toEqual([240, 1_000_000])
  expect((await client.request('b.e', { cId: 80103, num: 2 })).awards).toMatchObject([
    { propId: 80103, num: 2 },
  ])
  // After two of them the money left does not reach for a third.
  expect((await client.request('b.e', { cId: 80103, num: 1 })).s).toBe(1011)
  expect((await client.request('b.e', { cId: 109, num: 1 })).s).toBe(1)
})
