import { cache } from '../../../framework/data/cache'
import { ActivityManager } from '../../core/activity/activityManager'
import type { CrossPlace } from '../../core/net/replies'
import { isGmMode } from '../../core/session/accountFlags'
import { askFor } from '../../models/askFor'

/** Which cross servers carry the places of an event. */
export interface PlaceServers {
  l: Record<number, CrossPlace>
  p: number
  t: string
}

/** Asks for them and keeps them under `key`. False: that could not be learnt, and the player has been told. */
export async function learnServers(activity: string, key: string): Promise<boolean> {
  const checkId = isGmMode() ? ActivityManager.getActivity(activity)?.idx : undefined
  const p = { name: activity, ...(checkId && { checkId }) }
  const reply = await askFor('cr.a', p)
  if (!reply) return false
  cache.set(key, {
    ...reply,
    l: Object.fromEntries((reply.l as CrossPlace[]).map((server) => [server.id, server])),
  })
  return true
}
