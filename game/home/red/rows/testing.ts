import { vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import type { Shown } from '../testing'

/** Once a badge that has to wait for its answer has it; with fake timers. */
export async function lit(badge: Shown): Promise<boolean> {
  void badge.now
  await vi.advanceTimersByTimeAsync(0)
  return badge.now
}

/** What the player has done in an activity changes. */
export function changePart(activity: string, fields: object): void {
  cache.update({ 'Activity.getList': { l: { [`@f_id_@${activity}`]: fields } } })
}
