import { guard } from '../../../engine/time/frame'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'

/** Ahead of views that close and of the cache that is emptied: whoever cleans up may still read the player's data. */
const priority = 1000

const endings = new Set<() => void>()

/**
 * Whatever belongs to one player ends here: another may enter in the same page. Callers may register while their
 * module loads, since this one imports nothing of the game. The last to register ends first: it may still need the others.
 */
export function onSessionEnd(fn: () => void): Disposable {
  const ending = () => fn()
  endings.add(ending)
  return { dispose: () => endings.delete(ending) }
}

/** Slow work compares this to see whether its player is still there. */
export const sessions = { ended: 0 }

const endSession = () => {
  sessions.ended++
  for (const ending of [...endings].reverse()) guard(ending)
}

on('dispose_game', endSession, null, priority)
