/*
 * Sends a player's cart off, lets robbers try for it and brings it home. Starting a cart puts its
 * arrival and up to two robberies on the agenda, and both kinds of entry carry the arrival time.
 * The handlers compare that time with the owner's escortTime, so an entry left over from an
 * earlier cart does nothing to the next one. Scenes show the cart only if they exist already; the
 * rules about carts themselves are in the escort feature.
 */
import { LOSSES } from '../../game/shared/escort'
import { FightPushType } from '../../game/shared/fight'
import { escortOrders, levelOfOrder } from '../../game/shared/growth/rows/escort'
import { cartArrives, claimCart, hurryCart, readBook, robberOf, robCart, sendCart } from '../features/escort'
import { bringCart, cartOf } from '../fight/carts'
import { mapOf } from '../fight/maps'
import { Agenda } from '../world/agenda'
import type { Player } from '../world/player'
import type { Game, Routes } from './route'

/** So often somebody tries to rob a cart on its way, at most. */
const ATTEMPTS = 2

const placeOf = ({ i }: Player, carId: number) => mapOf(levelOfOrder(escortOrders[carId]!), i.sId)

Agenda.on('escortArrives', ({ uId, at }, { world }) => {
  const player = world.players.get(uId)
  // It may have arrived by itself before, and another one be on its way.
  if (player?.escortInfo.i.escortTime === at) cartArrives(player)
})

/** Whoever stands beside his cart can still keep the robber from it. */
Agenda.on('escortRobbed', ({ uId, at }, { world, fights }) => {
  const owner = world.players.get(uId)
  const robber = owner && robberOf(world, owner)
  // The order of these tests matters to the types too: without an owner there is no robber, so
  // owner is known from here on.
  if (!robber || owner.escortInfo.i.escortTime !== at || owner.escortLosses >= LOSSES) return
  const { carId } = owner.escortInfo.i
  const place = placeOf(owner, carId)
  // With the owner on the spot, the robber is brought into the scene and set on the cart, and the
  // owner is told. If he is elsewhere, or robber or cart is not found there, the robbery is
  // settled at once by robCart.
  if (fights.where(uId) === place.sceneId) {
    fights.follow(robber, place)
    const scene = fights.find(place.key)!
    const [there, cart] = [scene.get(robber.i.uId), cartOf(scene, owner)]
    if (there && cart) {
      scene.turn(there, cart)
      world.agenda.at(world.clock.seconds, 'escortTold', { uId, name: robber.i.uNa })
      return
    }
  }
  robCart(world, owner, robber, carId)
})

Agenda.on('escortTold', ({ uId, name }, { push }) =>
  push(uId, FightPushType.notice, { type: 'escort', name }),
)

function planRobberies({ world, clock }: Game, uId: number, at: number): void {
  const now = clock.seconds
  // Three outcomes are equally likely: 0.2 gives no attempt, 0.5 gives one and 0.9 gives two.
  const attempts = Math.floor((ATTEMPTS + 1) * Math.random())
  // Each attempt falls before the arrival: with now 1000, at 1600 and a draw of 0.5 it comes at
  // 1300.
  for (let n = 0; n < attempts; n++)
    world.agenda.at(now + Math.floor((at - now) * Math.random()), 'escortRobbed', { uId, at })
}

export const escortRoutes = {
  'm.j'(call) {
    const { player, params, clock, world, fights } = call
    const id = params.int('id')
    const at = sendCart(player, id, clock.seconds)
    world.agenda.at(at, 'escortArrives', { uId: player.i.uId, at })
    planRobberies(call, player.i.uId, at)
    const scene = fights.find(placeOf(player, id).key)
    if (scene) bringCart(scene, player)
    return {}
  },
  'm.o'({ player, params, fights }) {
    // Read before hurryCart, so that the scene searched below is that of the cart which was on its
    // way.
    const { carId } = player.escortInfo.i
    hurryCart(player, params.flag('useGc'))
    const scene = fights.find(placeOf(player, carId).key)
    const cart = scene && cartOf(scene, player)
    if (cart) scene.remove(cart)
    return {}
  },
  'm.r': ({ player }) => ({ awards: claimCart(player) }),
  'm.m': ({ player }) => ({ l: readBook(player) }),
} satisfies Routes
