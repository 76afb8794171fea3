import { ActivityManager } from '../../../core/activity/activityManager'
import { getActivityGiftDetail } from '../../../core/activity/activityTables'
import { getGiftDetails } from '../../../models/offers/giftDetails'
import type { GiftPack } from '../../../models/rushTop/gifts'
import type { PackSeller } from '../../../shared/offers/rows/packs'
import { packsLeft } from '../../../ui/shop/packOffer'

/** A pack's place in the shop. */
interface PackPlace {
  id: number
  /** Of those with the same one only one shows. */
  sort: number
  number: number
  icon?: number | string
  /** Its title comes with the details. */
  desc?: unknown
}

export interface ShownPack extends PackPlace {
  act: PackSeller
  pack: GiftPack & { desc?: string }
  buyNum: number
}

/** What a page shows now: of each chain the first that still can be had, else the last; sold ones stand behind. */
export function shownPacks(act: PackSeller): { packs: ShownPack[]; isComplete: boolean } {
  const bought = ActivityManager.getActivity(act)?.l ?? []
  const entryOf = (place: PackPlace) => bought.find(({ id }) => id === place.id)
  // What the server does not list is not on sale.
  const places = (getActivityGiftDetail(act) as PackPlace[]).filter(entryOf)
  const chains = new Map<number, PackPlace[]>()
  for (const place of places) chains.set(place.sort, [...(chains.get(place.sort) ?? []), place])
  const packs: ShownPack[] = []
  let isComplete = true
  for (const [, chain] of [...chains].sort(([a], [b]) => a - b)) {
    const links = chain.sort((a, b) => a.number - b.number)
    const place = links.find((each) => (entryOf(each)?.leftNum ?? 0) > 0) ?? links.at(-1)!
    const pack = getGiftDetails()?.find(({ id }) => id === place.id)
    if (pack) packs.push({ ...place, act, pack, buyNum: entryOf(place)?.buyNum ?? 0 })
    else isComplete = false
  }
  const isLeft = ({ pack, buyNum }: ShownPack) => packsLeft(pack, buyNum) > 0
  return { packs: [...packs.filter(isLeft), ...packs.filter((each) => !isLeft(each))], isComplete }
}
