import { guard } from '../../engine/events/failures'

/** Anything that holds something until it is told to let go: listeners, timers, tweens, requests. */
export interface Disposable {
  dispose(): void
}

/**
 * Releases a whole list; callers store the empty result back in its place. What fails is reported, and the others are
 * released too.
 */
export function dispose<T extends Disposable>(list: readonly T[] | null | undefined): T[] {
  for (const item of list ?? []) guard(() => item.dispose())
  return []
}
