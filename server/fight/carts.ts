import { oneOf } from '../../game/shared/chance'
import { type EscortOrder, LOSSES } from '../../game/shared/escort'
import { FightHeadType, type FightLog } from '../../game/shared/fight'
import { escortOrders, levelOfOrder, questOfOrder } from '../../game/shared/growth/rows/escort'
import { usual } from '../../game/shared/growth/usual'
import { canEscort, robCart } from '../features/escort'
import { playersOf, residentsOf } from '../world/areas'
import type { Player } from '../world/player'
import { rise } from './deaths'
import { newFighter } from './fighters'
import type { Body, Fighter } from './place'
import type { Scene } from './scene'

/** It drives on when everybody has seen what fell from it. */
const BACK = 3000
/** Strangers' carts pass by within these seconds. */
const [SOON, LATE] = [300, 1200]
/** There are some on so many of the furthest ways that a player knows. */
const FURTHEST = 2

export const isCart = ({ type }: Pick<Fighter, 'type'>): boolean => type === FightHeadType.Biaoche

export const cartOf = (scene: Scene, { i }: Player): Fighter | undefined =>
  scene.all().find((one) => isCart(one) && one.cId === i.uId)

/** The carts on the way to this map stand where players can see them, and a stranger's for whoever might rob it. */
export function bringCarts(scene: Scene, { player }: Fighter): void {
  const { world, place } = scene
  const { missionId, sId } = place
  const order = Object.values(escortOrders).find((each) => levelOfOrder(each) === missionId)
  if (!order || !world || !sId) return
  for (const owner of playersOf(world, sId)) bringCart(scene, owner)
  if (!isFarOut(player!, order) || scene.all().some((one) => isCart(one) && one.cId !== player!.i.uId)) return
  const residents = residentsOf(world, sId)
  if (!residents.length) return
  const escortTime = scene.now + SOON + Math.floor((LATE - SOON) * scene.random())
  stand(scene, oneOf(residents, scene.random), order.id, escortTime)
}

function isFarOut(player: Player, order: EscortOrder): boolean {
  const known = Object.values(escortOrders).filter(
    (each) => canEscort(player) && questOfOrder(each) <= player.i.mainTask.id,
  )
  return known.slice(-FURTHEST).includes(order)
}

/** If he has one on the way to this place. */
export function bringCart(scene: Scene, owner: Player): void {
  const { status, carId, escortTime } = owner.escortInfo.i
  if (!status || levelOfOrder(escortOrders[carId]!) !== scene.place.missionId) return
  if (owner.escortLosses < LOSSES && !cartOf(scene, owner)) stand(scene, owner, carId, escortTime)
}

function stand(scene: Scene, owner: Player, carId: number, escortTime: number): void {
  const { uId: cId, uNa: name } = owner.i
  const look = { id: 0, type: FightHeadType.Biaoche, cId, name, carId, escortTime }
  const cart = newFighter({ ...look, beSnatchCount: owner.escortLosses }, usual(scene.place.lv).total)
  scene.add(cart)
  awaitArrival(scene, cart)
}

function awaitArrival(scene: Scene, cart: Fighter): void {
  scene.line.plan((cart.escortTime ?? 0) * 1000, cart.id, 'arrives', () => scene.remove(cart))
}

/** Whoever struck last takes his share; then it drives on, until it has been robbed too often. */
export function cartFell(scene: Scene, cart: Body, by: Fighter | null, log: FightLog): void {
  const { world } = scene
  const owner = world?.players.get(cart.cId ?? 0)
  if (!world || !owner || !by?.player) return
  const { isRobbed, awards } = robCart(world, owner, by.player, cart.carId!)
  if (awards.length) scene.news.addOwn(by, log, { awds: awards })
  // Some came for it while nobody was here to see them.
  cart.beSnatchCount = Math.max((cart.beSnatchCount ?? 0) + Number(isRobbed), owner.escortLosses)
  cart.target = 0
  scene.line.plan(scene.ms + BACK, cart.id, 'return', () => driveOn(scene, cart))
}

function driveOn(scene: Scene, cart: Body): void {
  if ((cart.beSnatchCount ?? 0) < LOSSES) {
    rise(scene, cart)
    awaitArrival(scene, cart)
    return
  }
  scene.remove(cart, true)
  scene.notice('finishEscort', { mapId: escortOrders[cart.carId!]!.mapid })
}
