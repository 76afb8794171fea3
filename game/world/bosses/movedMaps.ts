import { errorHandler } from '../../../framework/net/errorHandler'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { ActivityManager } from '../../core/activity/activityManager'
import { UserInfoService } from '../../core/player/userInfoService'
import { EntryRefusal } from '../../shared/fight'

const isMoved = (error: unknown) => (error as { status?: number } | null)?.status === EntryRefusal.moved

/** Shows a refusal, but for that of a map on another server: whoever asked follows it there. */
export function tellUnlessMoved(error: unknown): null {
  if (isMoved(error)) throw error
  errorHandler(error)
  return null
}

/**
 * Maps change servers by the clock and the list of rounds, and those of the player may be behind. True: he has learned
 * where the map lies now.
 */
export async function learnWhereMapsLie(error: unknown): Promise<boolean> {
  if (!isMoved(error)) return false
  await singleton(UserInfoService).doSync()
  await ActivityManager.fetchList()
  put('mission_cross_change')
  return true
}
