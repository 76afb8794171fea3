import { cache } from '../../../framework/data/cache'
import { ActivityManager } from '../../core/activity/activityManager'
import { isGmMode } from '../../core/session/accountFlags'
import { askFor } from '../../models/askFor'

/** Which cross server carries a place of an event. */
interface PlaceServer {
  id: number
  gId: number
  h: string
  p: string | number
}

export interface PlaceServers {
  l: Record<number, PlaceServer>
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
    l: Object.fromEntries((reply.l as PlaceServer[]).map((server) => [server.id, server])),
  })
  return true
}
