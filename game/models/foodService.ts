import { cache, getCache } from '../../framework/data/cache'
import { put } from '../../framework/runtime/events'
import { paidRequest } from '../core/net/payments'
import type { Asked } from '../core/net/replies'
import { cachedRequest, isReply } from '../core/net/requests'
import { onSessionEnd } from '../core/session/onSessionEnd'
import { serverNow } from '../core/time/serverClock'
import type { Banquet, BanquetType, EatenDish, GuestKind } from '../shared/food'
import { askFor } from './askFor'

declare module '../../framework/runtime/events' {
  interface BusEvents {
    /** Tables of the hall came or went. */
    banquet_list_change: [list: Banquet[]]
  }
}

/** Seconds for which the tables of the hall are good enough for whoever does not mind. */
const REUSE = 180

/** What a banquet is paid with. */
export enum BanquetCost {
  diamonds = 1,
  item = 2,
}

/** Requests about cooking, eating and banquets. Without an answer the player has heard why, and nothing comes of them. */
export class FoodService {
  private static reuseUntil = 0
  private static lastTables = ''

  static {
    // The next player finds other tables.
    onSessionEnd(() => {
      this.reuseUntil = 0
      this.lastTables = ''
    })
  }

  static reqOpenPick(type = 0) {
    return pay('food.a', { type })
  }

  static reqSpeedUp(id: number, propId: number, num: number) {
    return pay('food.b', { id, propId, num })
  }

  static reqGetFood(id: number) {
    return pay('food.c', { id })
  }

  static reqEatFood(id: number) {
    return pay('food.d', { id })
  }

  static async reqGetEatenList(): Promise<EatenDish[]> {
    const block = await followed(cachedRequest('food.e', 'Food.getFoodList'))
    return (block?.l ?? []) as EatenDish[]
  }

  /** With `mayBeOld` what was fetched a while ago will do. */
  static async reqGlobalBanquetList(mayBeOld = true): Promise<Banquet[]> {
    const known = getCache<Banquet[] | undefined>('Food.getGlobalInviteList', 'l')
    if (mayBeOld && known) {
      if (serverNow() < this.reuseUntil) return known
      this.reuseUntil = serverNow() + REUSE
    }
    const reply = await askFor('food.g', { type: 2 })
    if (!reply) return known ?? []
    cache.set('Food.getGlobalInviteList', { l: reply.l })
    const text = JSON.stringify(reply.l)
    if (text !== this.lastTables) {
      this.lastTables = text
      put('banquet_list_change', reply.l)
    }
    return reply.l
  }

  static async reqPersonBanquetList(): Promise<Banquet[]> {
    const block = await followed(cachedRequest('food.g', 'Food.getPersonalInviteList', null, { type: 1 }))
    return block?.l ?? []
  }

  /** Without a guest the table is for everybody. */
  static reqInviteBanquet(id: number, cost: BanquetCost, tUid?: number, tUserType?: GuestKind) {
    return pay('food.h', { id, cost, ...(tUid && { tUid, tUserType }) })
  }

  static reqGoBanquet(id: number, tId: number, cost: BanquetCost, type: BanquetType) {
    return pay('food.i', { id, tId, cost, type })
  }

  /** Gives back what the table has cost. */
  static reqCancelBanquet(id: number) {
    return pay('food.j', { id })
  }

  static reqRejectBanquet(id: number) {
    return askFor('food.k', { id })
  }

  static reqNotifyEatenFoodEnd(id: number) {
    return askFor('food.n', { id })
  }
}

async function pay<A>(route: Asked<A>, p: Record<string, unknown>) {
  const reply = await paidRequest<A>(route, p)
  return isReply(reply) ? reply : undefined
}

/** Once known, a list follows by itself. */
const followed = <Block>(block: Promise<Block>) => block.catch(() => undefined)
