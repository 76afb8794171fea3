import { serverNow } from '../../core/time/serverClock'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import type { Fighter } from '../fighter'

const pause = 30

/** Announces the best fighter of a sect, each sect at most once in half a minute. `next`: from when on, by sect. */
export function offerEntryTip(next: Map<number, number>, role: Fighter): void {
  const { group = 0 } = role
  if (FullViewBehavior.fullBoxes.length || serverNow() < (next.get(group) ?? 0)) return
  next.set(group, serverNow() + pause)
  showEntryTip(role)
}

/** One after the other. */
export function showEntryTip(_role: Fighter): void {}
