/*
 * Plays robberies of escort carts through whole fights: owners get an escort by hand, a robber
 * enters the map of that order, and the game clock is driven until carts fall, return or arrive.
 * Each test starts with a new game, as the counts of robberies and losses live on its players.
 */
import { beforeEach, expect, test } from 'vitest'
import { LOSSES, ROBBERIES } from '../../game/shared/escort'
import { FightHeadType, type FightLogPush } from '../../game/shared/fight'
import { escortOrders, levelOfOrder } from '../../game/shared/growth/rows/escort'
import type { Player } from '../world/player'
import { cartOf } from './carts'
import { mapOf } from './maps'
import { TestFights } from './testing'

const order = escortOrders[4]!
const level = levelOfOrder(order)
let game: TestFights
beforeEach(() => {
  game = new TestFights()
})

const enter = (player: Player) => game.fights.enter(player, mapOf(level, 1))
const scene = () => game.fights.find(`1 main_${level}`)!

/** Somebody whose cart is on the way there. */
function owner(): Player {
  const player = game.player(30)
  const escortTime = game.clock.seconds + order.time
  // A cart is only placed for a `status` other than 0, on the map whose level belongs to `carId`.
  Object.assign(player.escortInfo.i, { status: 1, carId: order.id, escortTime })
  return player
}

test('a cart stands on its map until it arrives; whoever fells it takes a tenth, three times a day', () => {
  const [sender, robber] = [owner(), game.player(40)]
  const cart = enter(robber).ms.find(({ type }) => type === FightHeadType.Biaoche)!
  expect(cart).toMatchObject({ cId: sender.i.uId, carId: order.id, beSnatchCount: 0 })
  const won = () =>
    game.heard(robber, '2002').flatMap(({ logs }: FightLogPush) => logs.flatMap(({ awds }) => awds ?? []))
  for (let n = 1; n <= ROBBERIES; n++) {
    // A felled cart has no health until it drives on three seconds later, so each round waits for
    // it to stand again.
    game.until(() => cartOf(scene(), sender)?.hp)
    game.fights.select(robber, cartOf(scene(), sender)!.id)
    game.until(() => robber.escortInfo.i.snatchCount === n)
    game.pass(4)
  }
  expect(won().filter(({ propId }) => propId === order.awards[2]!.propId)).toHaveLength(0)
  expect(won().filter(({ propId }) => propId === order.awards[1]!.propId)).toHaveLength(ROBBERIES)
  expect(cartOf(scene(), sender)).toMatchObject({ beSnatchCount: ROBBERIES })
  // Arrival was set at `order.time` from the start, and the robberies have used up some of that,
  // so this surely passes it.
  game.pass(order.time)
  expect(cartOf(scene(), sender)).toBeUndefined()
})

test('after five robberies a cart is safe', () => {
  const sender = owner()
  // One short of the limit, so a single robbery takes the cart off the map.
  sender.escortLosses = LOSSES - 1
  const robber = game.player(40)
  enter(robber)
  game.fights.select(robber, cartOf(scene(), sender)!.id)
  game.until(() => game.heard(robber, '2012').some(({ type }) => type === 'finishEscort'))
  expect(cartOf(scene(), sender)).toBeUndefined()
  enter(robber)
  expect(cartOf(scene(), sender)).toBeUndefined()
})

test('robbers whom nobody here has seen count too', () => {
  const [sender, robber] = [owner(), game.player(40)]
  enter(robber)
  // Raised only after the cart was placed, which still shows the old count. When it falls the
  // higher of both counts holds, so it goes although this robber gets nothing.
  sender.escortLosses = LOSSES
  game.fights.select(robber, cartOf(scene(), sender)!.id)
  game.until(() => !cartOf(scene(), sender))
  expect([sender.escortLosses, robber.escortInfo.i.snatchCount]).toEqual([LOSSES, 0])
})

test("who knows the way meets a stranger's cart there", () => {
  game.world.residents = 4
  const player = game.player(40, { mainTask: { id: 99, do: 0, pg: 0 } })
  const last = Object.values(escortOrders).at(-1)!
  const there = (id: number) => game.fights.enter(player, mapOf(id, 1)).ms.filter(({ carId }) => carId)
  // Strangers' carts are brought only to the last two ways a player knows; the fifth order's map
  // is not among them.
  expect([there(levelOfOrder(last)).length, there(level).length]).toEqual([1, 0])
})
