import {
  type EscortEntry,
  EscortNews,
  type EscortRecord,
  LOSS,
  LOSSES,
  ROBBERIES,
} from '../../game/shared/escort'
import { FunKey } from '../../game/shared/funKey'
import { escortOrders, questOfOrder } from '../../game/shared/growth/rows/escort'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import { Refusal, Status } from '../refusal'
import { isResident, residentsOf } from '../world/areas'
import { hasBadges } from '../world/badges'
import { count, counts } from '../world/counters'
import { hasFunction, needFunction } from '../world/functions'
import { give, owned, take } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'

declare module '../world/player' {
  interface Player {
    escortInfo: { i: EscortRecord }
    /** What the cart that has arrived brought. */
    escortWon: AwardRow[]
    /** How often the cart on the road was robbed. */
    escortLosses: number
    /** The office's books, the latest last; those that the player has not read yet. */
    escortLog: EscortEntry[]
    escortUnread: number
  }
}

declare module '../world/agenda' {
  interface Due {
    escortArrives: { uId: number; at: number }
    /** Somebody comes for a cart on the road. */
    escortRobbed: { uId: number; at: number }
    /** Its owner hears of it, wherever he is. */
    escortTold: { uId: number; name: string }
  }
}

const BOOK = 20
const idle: EscortRecord = { status: 0, carId: 0, escortTime: 0, award: 0, snatchCount: 0 }

counts('escort')
playerHas(
  () => ({
    escortInfo: { i: { ...idle } },
    escortWon: [],
    escortLosses: 0,
    escortLog: [],
    escortUnread: 0,
  }),
  // The whole record: a field begins anew as it is, and the cart stays on its way.
  { day: ({ escortInfo }) => ({ escortInfo: { i: { ...escortInfo.i, snatchCount: 0 } } }) },
)
hasBadges((_world, { escortUnread }) => ({ escort: { state: Number(escortUnread > 0) } }))

export const canEscort = (player: Player): boolean => hasFunction(player, FunKey.escort)

const write = (player: Player, entry: EscortEntry) => {
  player.escortLog = [...player.escortLog, entry].slice(-BOOK)
  player.escortUnread++
}

/** Sends a cart out; answers when it arrives. */
export function sendCart(player: Player, id: number, now: number): number {
  needFunction(player, FunKey.escort)
  const order = escortOrders[id]
  const { i } = player.escortInfo
  if (!order || player.i.mainTask.id < questOfOrder(order)) throw new Refusal(Status.failed, '此镖尚未开放')
  if (i.status) throw new Refusal(Status.failed, '已有镖车在途')
  if (i.award) throw new Refusal(Status.failed, '请先领取押镖奖励')
  const hasTicket = owned(player, PropId.escortCost) > 0
  if (hasTicket) take(player, PropId.escortCost, 1)
  else take(player, PropId.respect, order.cost)
  const escortTime = now + order.time
  Object.assign(i, { status: 1, carId: id, escortTime })
  player.escortLosses = 0
  return escortTime
}

/** What the order still brings after all robberies. */
const restOf = (awards: readonly AwardRow[], losses: number): AwardRow[] =>
  awards.map(({ propId, num }) => ({ propId, num: Math.floor(num * (1 - losses * LOSS)) }))

const shareOf = (awards: readonly AwardRow[]): AwardRow[] =>
  awards.map(({ propId, num }) => ({ propId, num: Math.floor(num * LOSS) })).filter(({ num }) => num > 0)

export function cartArrives(player: Player): void {
  const { i } = player.escortInfo
  if (!i.status) return
  const { carId } = i
  player.escortWon = restOf(escortOrders[carId]!.awards, player.escortLosses)
  Object.assign(i, { status: 0, carId: 0, escortTime: 0, award: 1 })
  write(player, { type: EscortNews.arrived, carId, aname: '', num: 0, award: player.escortWon })
  count(player, 'escort')
}

/** Without waiting for the cart any longer. */
export function hurryCart(player: Player, useGc: boolean): void {
  const { status, carId } = player.escortInfo.i
  if (!status) throw new Refusal(Status.failed, '没有在途的镖车')
  if (useGc) take(player, PropId.gc, escortOrders[carId]!.gcCost)
  else take(player, PropId.escortFast, 1)
  cartArrives(player)
}

export function claimCart(player: Player): AwardRow[] {
  const { i } = player.escortInfo
  if (!i.award) throw new Refusal(Status.failed, '没有可领取的奖励')
  i.award = 0
  const awards = give(player, player.escortWon)
  player.escortWon = []
  return awards
}

export function readBook(player: Player): EscortEntry[] {
  player.escortUnread = 0
  return player.escortLog
}

const lookOf = ({ i }: Player) => {
  const { uId, sex, skin, lv, group, pos, cardEso, cShow, kill, vip } = i
  return { uId, sex, skin: [...skin], lv, group, pos, cardEso, cShow, kill, vip }
}

interface Robbery {
  /** Whoever has robbed enough today takes nothing from anybody, and nobody from who was robbed enough. */
  isRobbed: boolean
  awards: AwardRow[]
}

/** The robber takes his share and the owner goes without it. Residents keep no books. */
export function robCart(world: World, owner: Player, robber: Player, carId: number): Robbery {
  const { i } = robber.escortInfo
  if (!isResident(robber) && i.snatchCount >= ROBBERIES) return { isRobbed: false, awards: [] }
  const isOnTheWay = !isResident(owner) && owner.escortInfo.i.carId === carId
  if (isOnTheWay && owner.escortLosses >= LOSSES) return { isRobbed: false, awards: [] }
  const award = shareOf(escortOrders[carId]!.awards)
  if (isOnTheWay) {
    owner.escortLosses++
    const entry = { type: EscortNews.wasRobbed, carId, aname: robber.i.uNa, num: owner.escortLosses, award }
    write(owner, { ...lookOf(robber), ...entry })
    world.agenda.at(world.clock.seconds, 'escortTold', { uId: owner.i.uId, name: robber.i.uNa })
  }
  if (isResident(robber)) return { isRobbed: true, awards: [] }
  i.snatchCount++
  write(robber, { type: EscortNews.robbed, carId, aname: owner.i.uNa, num: i.snatchCount, award })
  return { isRobbed: true, awards: give(robber, award) }
}

/** Somebody of the area who would do it: the nearest in strength. */
export function robberOf(world: World, { i }: Player): Player | undefined {
  const distance = (player: Player) => Math.abs(player.i.lv - i.lv)
  return residentsOf(world, i.sId).sort((a, b) => distance(a) - distance(b))[0]
}
