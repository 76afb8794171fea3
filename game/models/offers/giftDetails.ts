import { getLocaleType } from '../../../framework/data/locale'
import { on } from '../../../framework/runtime/events'
import { ActivityManager } from '../../core/activity/activityManager'
import { isReply, mergedRequest } from '../../core/net/requests'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { isOver } from '../../core/time/gameDay'
import { packSellers } from '../../shared/packLimit'
import type { GiftPack } from '../rushTop/gifts'

interface GiftDetails {
  conf: GiftPack[]
  /** Server seconds until which prices hold. */
  ext?: number
}

let held: (GiftDetails & { asked: string }) | null = null

const forget = () => {
  held = null
}
onSessionEnd(forget)
// Else the same answer would be found wrong for ever.
on('gift_data_wrong', forget)

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** A pack is on sale of which the server has told nothing. */
    gift_data_wrong: true
  }
}

/** The packs on sale, as far as the server has told of them. */
export const getGiftDetails = (): GiftPack[] | undefined => held?.conf

/** Asks for the packs of the day, the week and the month, if any are sold. What is held stands until the answer. */
export function requestGiftDetails(): Promise<GiftDetails> | undefined {
  const running = packSellers.flatMap((id) => ActivityManager.isInActivity(id) ?? [])
  if (!running.length) return undefined
  return load(running.flatMap(({ l = [] }) => l.map(({ id }) => id)))
}

/** Badges ask often, so packs are asked for again only when they are others, or old. */
async function load(ids: number[]): Promise<GiftDetails> {
  const asked = ids.join()
  if (held?.asked === asked && !(held.ext && isOver(held.ext))) return held
  const reply = await mergedRequest('ac.z', { ids, locate: getLocaleType() })
  if (isReply(reply)) held = { ...reply, asked }
  return held ?? { conf: [] }
}
