/*
 * Follows carts from departure to payment, through robberies, midnight and an attack on the road.
 * The first two tests share one game and one player, so the second starts from what the first left
 * behind; the third enters a game of its own. Time is moved by hand, and `goOn` lets the server
 * handle what has come due, such as an arrival or a robber.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { ROBBERIES } from '../../game/shared/escort'
import { escortOrders, levelOfOrder, questOfOrder } from '../../game/shared/growth/rows/escort'
import { PropId } from '../../game/shared/propIds'
import { robCart } from '../features/escort'
import { cartOf } from '../fight/carts'
import { mapOf } from '../fight/maps'
import { enterGame, type GrowthTest } from '../testing/growth'
import { isCounted } from '../world/counters'

let game: GrowthTest
const order = escortOrders[4]!

beforeAll(async () => {
  game = await enterGame()
  game.grow(40)
  // The main task has to have come as far as this order asks; the order after it is refused below.
  game.player.i.mainTask.id = questOfOrder(order)
})
afterAll(() => game.close())

const status = async (route: string, params: object = {}) => (await game.ask(route, params)).s

test('a cart takes respect or a ticket, arrives in its time, and pays once', async () => {
  const { player } = game
  // One short of the price, to show that the cost is checked exactly.
  game.have(PropId.respect, order.cost - 1)
  expect(await status('m.j', { id: order.id })).not.toBe(0)
  expect(await status('m.j', { id: order.id + 1 })).not.toBe(0)
  game.have(PropId.respect, order.cost)
  expect(await status('m.j', { id: order.id })).toBe(0)
  expect(game.owned(PropId.respect)).toBe(0)
  expect(player.escortInfo.i).toMatchObject({ status: 1, carId: order.id, award: 0 })
  // While one cart is on its way no other can be sent, and there is nothing to collect yet.
  expect(await status('m.j', { id: 1 })).not.toBe(0)
  expect(await status('m.r')).not.toBe(0)
  // Advancing by the order's full time makes the arrival due, and `goOn` carries it out: the cart
  // is gone and an award waits.
  game.test.server.clock.advance(order.time * 1000)
  game.test.server.host.goOn()
  expect(player.escortInfo.i).toMatchObject({ status: 0, carId: 0, award: 1 })
  expect([isCounted('escort'), player.counts.escort]).toEqual([true, 1])
  const { awards } = await game.ask('m.r')
  expect(awards.map(({ propId }: { propId: number }) => propId)).toEqual(
    order.awards.map(({ propId }) => propId),
  )
  // The award was handed out above, so asking again must fail.
  expect(await status('m.r')).not.toBe(0)
  // With no respect left, the ticket pays for the cart, and `escortFast` brings it home at once,
  // so the award can be collected without moving the clock.
  game.have(PropId.escortCost, 1)
  game.have(PropId.escortFast, 1)
  expect(await status('m.j', { id: order.id })).toBe(0)
  expect(await status('m.o', { useGc: 0 })).toBe(0)
  expect([game.owned(PropId.escortCost), game.owned(PropId.escortFast)]).toEqual([0, 0])
  expect((await game.ask('m.r')).awards).toEqual(order.awards)
  expect((await game.ask('m.m')).l.map(({ type }: { type: number }) => type).slice(-1)).toEqual([1])
})

test('a robber takes a tenth, three times a day, and midnight leaves the cart on its way', async () => {
  const { player, test: played } = game
  const { world, clock } = played.server
  const owner = world.addPlayer('owner', player.i.sId)
  // Writes a cart straight into the owner's state, without order or payment, since only the
  // robbery matters here.
  const send = () =>
    Object.assign(owner.escortInfo.i, { status: 1, carId: order.id, escortTime: clock.seconds + 9 })
  send()
  for (let n = 0; n < ROBBERIES; n++) expect(robCart(world, owner, player, order.id).awards).not.toEqual([])
  // One try more than the day allows yields nothing, and it adds neither a loss nor an unread
  // entry for the owner.
  expect(robCart(world, owner, player, order.id)).toEqual({ isRobbed: false, awards: [] })
  expect([owner.escortLosses, owner.escortUnread]).toEqual([ROBBERIES, ROBBERIES])
  game.have(PropId.respect, order.cost)
  await game.ask('m.j', { id: order.id })
  // One second past the player's next change of day. `goOn` is not called, so the cart is not
  // brought in by this jump.
  clock.advance((player.i.nextDayTime - clock.seconds + 1) * 1000)
  // Read before `m.m` is asked, so it shows the cart still on its way after midnight; the robber's
  // count is then 0 again.
  const before = player.escortInfo.i.carId
  await game.ask('m.m')
  expect([before, player.escortInfo.i.snatchCount]).toEqual([order.id, 0])
})

test('somebody comes for a cart on the road; whoever stands beside it can stop him', async () => {
  const own = await enterGame(4)
  const { player, test: played } = own
  const { world, clock, host } = played.server
  own.grow(40)
  player.i.mainTask.id = questOfOrder(order)
  own.have(PropId.escortCost, 2)
  // Sends a cart and replaces whatever robbery was planned by one that is due now. `at` carries
  // the cart's own `escortTime`, so it has to be read after the cart has left.
  const attack = async () => {
    await own.ask('m.j', { id: order.id })
    const at = player.escortInfo.i.escortTime
    world.agenda.cancel('escortRobbed', () => true)
    world.agenda.at(clock.seconds, 'escortRobbed', { uId: player.i.uId, at })
    host.goOn()
  }
  await attack()
  expect([player.escortLosses, player.escortLog.at(-1)]).toMatchObject([1, { type: 3, carId: order.id }])
  // The first cart must be brought in and paid out, or the second could not be sent.
  await own.ask('m.o', { useGc: 1 })
  await own.ask('m.r')
  const scene = () => host.fights.find(`${player.i.sId} main_${levelOfOrder(order)}`)!
  // Puts the player into the scene of the order's level before the second attack. With the owner
  // there, the robber appears as a fighter aiming at the cart, and nothing is lost yet.
  host.fights.enter(player, mapOf(levelOfOrder(order), player.i.sId))
  await attack()
  const cart = cartOf(scene(), player)!
  expect(player.escortLosses).toBe(0)
  expect(
    scene()
      .all()
      .filter(({ target }) => target === cart.id),
  ).toHaveLength(1)
  // `afterAll` closes the shared game, so this one has to be closed here.
  await own.close()
})
