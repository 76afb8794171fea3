import { getLocaleType } from '../../../framework/data/locale'
import { expiringCachedRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { getSessionValue } from '../../core/session/sessionValues'
import type { RewardEntry } from '../../core/types/records'
import { type PackTiers, packLimit } from '../../shared/packLimit'
import type { RushRecord, RushRound } from './records'

/** A pack that is sold with a competition. */
export interface GiftPack {
  id: number
  tab?: number
  /** "1" takes money, "2" diamonds, "3" an advert. */
  type: string
  /** In diamonds. */
  price: number
  /** What is paid for with money: its row, and the kind that the server is told. */
  recharge_id?: number
  recharge_type?: string | number
  /** Number of the picture that tells how much is saved. */
  discount?: number
  /** Number of its own picture, if it has one. */
  icon?: number
  awards?: RewardEntry[]
  /** How often it can be had, by VIP experience. */
  limit_content?: PackTiers
}

const isFree = ({ type, price }: GiftPack) => String(type) === '2' && price <= 0
const isForAdvert = ({ type }: GiftPack) => String(type) === '3'
const tabOf = ({ tab, type, price }: GiftPack) => tab ?? (String(type) === '2' && price > 0 ? 2 : 1)

/** The packs of a round by their tabs; a tab without any has no list. */
export async function loadGifts(
  record: RushRecord,
  gifts: RushRound['gift'],
): Promise<(GiftPack[] | undefined)[]> {
  if (!gifts.length) return []
  const key = `${record.id}RankGift.getList`
  return loadPacks({ key, gifts, type: record.id, expires: record.giftsExpire, tabOf })
}

interface Packs {
  /** The block that keeps them until they expire. */
  key: string
  gifts: RushRound['gift']
  /** As whose they are bought, where they don't say it themselves. */
  type?: string
  expires: number | undefined
  tabOf(pack: GiftPack): number
}

export async function loadPacks({
  key,
  gifts,
  type,
  expires,
  tabOf,
}: Packs): Promise<(GiftPack[] | undefined)[]> {
  const ids = gifts.toSorted((a, b) => a.sort - b.sort).map(({ id }) => id)
  const fields = { ids, ...(type && { type }), locate: getLocaleType() }
  const reply = await expiringCachedRequest('ac.z', key, fields)
  reply.ext = expires
  const tabs: (GiftPack[] | undefined)[] = []
  for (const pack of reply.conf.toSorted((a, b) => ids.indexOf(a.id) - ids.indexOf(b.id)))
    (tabs[tabOf(pack) - 1] ??= []).push(pack)
  return tabs
}

/** The session value that says that the player has seen the packs for adverts. */
export const advertsSeen = (activityId: string): string => `rushtop_gift_ad_red_${activityId}`

export function isGiftDue(record: RushRecord, packs: readonly GiftPack[], withAdverts: boolean): boolean {
  const bought = ({ id }: GiftPack) => record.gifts?.[id] ?? 0
  const asks = withAdverts && !getSessionValue(advertsSeen(record.id))
  return packs.some((pack) =>
    isFree(pack) ? !bought(pack) : asks && isForAdvert(pack) && limitOf(pack) > bought(pack),
  )
}

/** How many of them the player can have in all. */
export function limitOf({ limit_content: tiers = [] }: GiftPack): number {
  return packLimit(tiers, getUserField('vipExp'))
}
