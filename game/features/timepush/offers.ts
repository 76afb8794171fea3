import { ActivityManager } from '../../core/activity/activityManager'
import { getActivityGiftDetail } from '../../core/activity/activityTables'
import { isOver } from '../../core/time/gameDay'
import type { TimedGiftRow } from '../../shared/offers/rows/timedGifts'

export const ACTIVITY = 'timePushGift'

/** What the server offers for a while. */
export interface TimedOffer {
  /** The good that pays for it. */
  id: number
  /** Server seconds until which it can be bought. */
  ext: number
  /** How many more. */
  num: number
}

export const timedOffers = (): TimedOffer[] => ActivityManager.getActivity(ACTIVITY)?.l ?? []

const isOnSale = ({ num, ext }: TimedOffer): boolean => num !== 0 && !isOver(ext)

const rows = () => getActivityGiftDetail(ACTIVITY) as TimedGiftRow[]

export const giftOf = (offer: number): TimedGiftRow | undefined =>
  rows().find(({ rechargeId }) => rechargeId === offer)

function knownGift({ id }: TimedOffer): TimedGiftRow[] {
  const row = giftOf(id)
  if (!row) console.error(`这个礼包配置里没有:${id}`)
  return row ? [row] : []
}

/** Groups with something on sale, in the order in which they were offered. */
export const groupsOnSale = (): number[] => [
  ...new Set(
    timedOffers()
      .filter(isOnSale)
      .flatMap(knownGift)
      .map(({ Group }) => Group),
  ),
]

/** All packs of a group. Those that are no longer offered show as sold out. */
export function offersOf(group: number): TimedOffer[] {
  const held = timedOffers().filter((offer) => knownGift(offer).some(({ Group }) => Group === group))
  const ext = held[0]?.ext ?? 0
  const packs = rows().filter(({ Group }) => Group === group)
  return packs
    .map(({ rechargeId: id }) => held.find((offer) => offer.id === id) ?? { id, ext, num: 0 })
    .sort((a, b) => a.id - b.id)
}
