/*
 * Plays host and guest against a running test server, through the routes and partly through the
 * features beneath them. Every test but the last starts with two fresh players who own 1000 ingots
 * and have no dishes, while time moves only when a test advances it. The last one enters a game of
 * its own, with residents who act by themselves as the clock goes on. Replies are judged by s,
 * where 0 is success, and the players' own records are read to see what was really spent, eaten or
 * given back.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Banquet, BanquetInviteState, type CookedDish } from '../../../game/shared/food'
import { control } from '../../control'
import { cook } from '../../features/dishes'
import { befriend } from '../../features/relations'
import { enterGame } from '../../testing/growth'
import { type Fellow, GuildTest } from '../../testing/guild'
import { residentsOf } from '../../world/areas'
import { owned } from '../../world/holdings'
import { settle } from '../../world/settle'

const [HAN_YAN, CHARCOAL, CARD] = [1001, 940, 941]
const INGOTS = 1
const THINGS = 2

let game: GuildTest
let host: Fellow
let guest: Fellow
beforeEach(async () => {
  game = await GuildTest.start()
  // With the clock standing still, no dish gets done and no table times out before a test says so.
  game.server.clock.set({ speed: 0 })
  host = await game.enter('host')
  guest = await game.enter('guest')
  for (const { uId, player } of [host, guest]) {
    control(game.server, { player: { uId, grow: 50, set: { gc: 1000 } } })
    Object.assign(player, { cooks: [], cookeds: [], eaten: [] })
  }
})
afterEach(() => game.close())

const later = (seconds: number) => game.server.clock.advance(1000 * seconds)
const begin = (random = 0.5) => cook(game.server.host, host.player, HAN_YAN, () => random)
/** Dishes to eat, each with its kind and health. */
const have = ({ uId, player }: Fellow, ...dishes: [number, number][]): CookedDish[] => {
  control(game.server, { player: { uId, dishes } })
  // The newest dishes stand at the end, so this gives back just those added, in the order they
  // were named.
  return player.cookeds.slice(-dishes.length)
}

test('what cooks is unknown until it is done, and keeps its number on the way to the plate', async () => {
  const { player } = host
  Object.assign(player.partner[0]!, { af: 100 })
  // At a fixed roll of 0.5 the dish takes 600 seconds.
  expect(begin()).toBe(600)
  const { id } = player.cooks[0]!
  expect(player.cooks).toMatchObject([{ pos: 0, nId: HAN_YAN }])
  // The kind stays hidden while the dish cooks, and a second start yields undefined because the
  // only place is taken.
  expect([player.cooks[0]!.fId, begin()]).toEqual([undefined, undefined])
  expect((await host.ask('food.c', { id })).s).toBe(1)
  later(600)
  // What is due after an advance happens asynchronously, so the result has to be waited for.
  await vi.waitFor(() => expect(player.cooks[0]).toMatchObject({ hp: 40, favour: 100 }))
  expect((await host.ask('food.c', { id })).s).toBe(0)
  // The dish left the fire with the first call, so there is nothing more to collect.
  expect((await host.ask('food.c', { id })).s).toBe(1)
  expect([player.cooks, player.cookeds]).toMatchObject([[], [{ id, hp: 40, status: 0 }]])
  const before = player.i.attr.hp
  await host.ask('food.d', { id })
  // The attributes are settled before they are compared, so that the eaten dish can show in them.
  settle(player)
  expect(player.i.attr.hp).toBeGreaterThan(before)
  expect((await host.ask('food.e')).l).toMatchObject([{ id, hp: 40, new: 0 }])
})

test('charcoal hastens what still cooks, and ingots buy a second fire', async () => {
  const { player } = host
  begin()
  have(host, [1, 5])
  // The dish gets 3000 seconds more, so there is still something for the charcoal to shorten.
  player.cooks[0]!.finishTime += 3000
  const { id } = player.cooks[0]!
  control(game.server, { player: { uId: host.uId, items: [[CHARCOAL, 3]] } })
  const hasten = (num: number, propId = CHARCOAL) => host.ask('food.b', { id, propId, num })
  // The card is no fuel, and four pieces are more than the three owned. Both are refused, and the
  // count read last shows that nothing was burnt.
  expect([(await hasten(1, CARD)).s, (await hasten(4)).s !== 0, owned(player, CHARCOAL)]).toEqual([
    1,
    true,
    3,
  ])
  await hasten(2)
  // Two pieces were enough to finish the dish, which now has its health; the third is refused and
  // so is not wasted.
  expect([player.cooks[0]!.hp! > 0, owned(player, CHARCOAL)]).toEqual([true, 1])
  expect((await hasten(1)).s).toBe(1)

  expect((await host.ask('food.a', { type: 0 })).s).toBe(0)
  // The second place costs 100 of the 1000 ingots.
  expect([player.i.cookNum, player.i.gc]).toEqual([2, 900])
  expect(begin()).toBe(9000)
  // The finished dish was not collected and still fills place 0, so the new one goes to place 1.
  expect(player.cooks.map(({ pos }) => pos)).toEqual([0, 1])
})

test('a guest at the table does both twice as much good, and both hear of it', async () => {
  const [dish] = have(host, [2, 30])
  // Only the second dish is of the table's kind, 2; the first must be turned away.
  const [wrong, own] = have(guest, [3, 99], [2, 20])
  await host.ask('food.h', { id: dish!.id, cost: INGOTS })
  // A table of kind 2 costs 20 ingots, which leave the host at once: 1000 - 20 = 980.
  expect([host.player.i.gc, dish!.status]).toEqual([980, BanquetInviteState.PREPARING])
  // A dish that waits on a table cannot be eaten.
  expect((await host.ask('food.d', { id: dish!.id })).s).toBe(1)
  const [table] = (await guest.ask('food.g', { type: 2 })).l
  expect(table).toMatchObject({ id: dish!.id, fId: 2, hp: 30, uId: host.uId, type: 2 })
  const go = (id: number) => guest.ask('food.i', { id, tId: table.id, cost: INGOTS, type: 2 })
  expect((await go(wrong!.id)).s).toBe(1)
  // The kind is checked before the price is taken, so the wrong dish costs nothing.
  expect(guest.player.i.gc).toBe(1000)
  expect((await go(own!.id)).s).toBe(0)
  expect((await go(own!.id)).s).toBe(1)
  expect([guest.player.i.gc, host.player.cookeds, guest.player.cookeds]).toEqual([980, [], [wrong]])
  // Each dish counts double: the host's 30 becomes 60 and the guest's 20 becomes 40. tHp holds the
  // other side's doubled health, and type is 1 for the host and 0 for the guest.
  expect(host.player.eaten).toMatchObject([{ id: dish!.id, hp: 60, type: 1, new: 1, tHp: 40 }])
  expect(guest.player.eaten).toMatchObject([{ id: own!.id, hp: 40, type: 0, new: 1, tId: host.uId, tHp: 60 }])
  // The state stays 1 until the guest has acknowledged the news with food.n.
  expect((await guest.ask('u.q')).eatFood.state).toBe(1)
  await guest.ask('food.n', { id: own!.id })
  expect((await guest.ask('u.q')).eatFood.state).toBe(0)
})

test('whoever is called may refuse or stay away; then dish and price come back once', async () => {
  control(game.server, { player: { uId: host.uId, items: [[CARD, 2]] } })
  const [dish] = have(host, [1, 10])
  const call = (more: object = {}) =>
    host.ask('food.h', { id: dish!.id, cost: THINGS, tUid: guest.uId, tUserType: 1, ...more })
  // Nobody can invite himself.
  expect((await call({ tUid: host.uId })).s).toBe(1)
  await call()
  // A table laid for one person is not listed in the hall; the guest hears of it through the state
  // that u.q reports.
  expect(await guest.ask('food.g', { type: 2 })).toMatchObject({ l: [] })
  expect((await guest.ask('u.q')).food.state).toEqual({ 1: 1 })
  expect((await guest.ask('food.k', { id: dish!.id })).s).toBe(0)
  const now = () => host.player.cookeds[0]!.status
  expect(now()).toBe(BanquetInviteState.REJECT)
  expect((await host.ask('food.j', { id: dish!.id })).awds).toMatchObject([{ propId: CARD, num: 1 }])
  // The dish is DEFAULT again after the first call, so a repeat brings no second card.
  expect((await host.ask('food.j', { id: dish!.id })).s).toBe(1)
  expect([owned(host.player, CARD), now()]).toEqual([2, BanquetInviteState.DEFAULT])

  await host.ask('food.h', { id: dish!.id, cost: THINGS })
  later(4 * 3600)
  // Four hours without a guest end the table, but the card returns only when the host asks for it.
  await vi.waitFor(() => expect(now()).toBe(BanquetInviteState.TIMEOUT))
  expect((await guest.ask('food.i', { id: 0, tId: dish!.id, cost: INGOTS, type: 2 })).s).toBe(1)
  expect((await host.ask('food.j', { id: dish!.id })).awds).toMatchObject([{ propId: CARD, num: 1 }])
})

test('what a table has cost is spent only when somebody comes to it', async () => {
  const [dish] = have(host, [1, 5])
  have(guest, [1, 5])
  // The counter does not exist before the first spending, hence the zero.
  const spent = () => [host, guest].map(({ player }) => player.counts.costGc ?? 0)
  const before = host.player.i.gc
  await host.ask('food.h', { id: dish!.id, cost: INGOTS })
  const cost = before - host.player.i.gc
  await host.ask('food.j', { id: dish!.id })
  // Taking the table back restores the ingots and leaves both counters untouched: a held price is
  // not yet a spent one.
  expect([host.player.i.gc, cost > 0, ...spent()]).toEqual([before, true, 0, 0])
  await host.ask('food.h', { id: dish!.id, cost: INGOTS })
  await guest.ask('food.i', { id: guest.player.cookeds[0]!.id, tId: dish!.id, cost: INGOTS })
  // The guest's arrival makes the host's held price count as spent. Both sides paid for the same
  // kind in ingots, so the sums are equal.
  expect(spent()).toEqual([cost, cost])
})

test('residents lay tables, come to those of players, and call their friends', async () => {
  const life = await enterGame(8)
  try {
    const { player, test: other } = life
    const { clock, world } = other.server
    // A fixed roll makes the residents choose alike on each run.
    const dice = vi.spyOn(Math, 'random').mockReturnValue(0.5)
    life.grow(50, { gc: 1000 })
    control(other.server, {
      player: {
        uId: player.i.uId,
        dishes: [
          [1, 10],
          [2, 10],
          [3, 10],
        ],
      },
    })
    const [first, second] = player.cookeds as [CookedDish, CookedDish]
    const tables = async () => (await life.ask('food.g', { type: 2 })).l as Banquet[]
    // The residents have laid five tables, one of each kind from 1 to 5.
    expect((await tables()).map(({ fId }) => fId).sort()).toEqual([1, 2, 3, 4, 5])
    const table = (await tables()).find(({ fId }) => fId === 1)!
    expect((await life.ask('food.i', { id: first.id, tId: table.id, cost: 1, type: 2 })).s).toBe(0)
    // The player's visit used up one table; 200 seconds later the residents have filled the gap.
    expect(await tables()).toHaveLength(4)
    clock.advance(200_000)
    expect(await tables()).toHaveLength(5)

    await life.ask('food.h', { id: second.id, cost: 1 })
    const friend = residentsOf(world, 1)[0]!
    befriend(player, friend)
    clock.advance(700_000)
    // The first entry came from the player's own visit, the second from a resident who came to his
    // table within 700 seconds.
    await vi.waitFor(() => expect(player.eaten).toHaveLength(2))
    expect(player.eaten[1]).toMatchObject({ id: second.id, type: 1, new: 1 })
    const { l } = await life.ask('food.g', { type: 1 })
    // The friend calls him to a table of kind 3, the kind of the one dish he has left.
    expect(l).toMatchObject([{ fId: 3, uId: friend.i.uId, tUserType: 1 }])
    dice.mockRestore()
  } finally {
    await life.close()
  }
})
