import { type CacheDelta, cache } from '../data/cache'
import { reportFault } from './reportFault'

/**
 * Applies a reply's changes block by block. A listener that fails must cost neither the other blocks their change (they
 * count up, so a lost one stays wrong for the session) nor the caller its reply.
 */
export function applyDelta(delta: CacheDelta | undefined): void {
  if (typeof delta !== 'object' || delta === null) return
  for (const [key, change] of Object.entries(delta)) {
    try {
      cache.update({ [key]: change })
    } catch (error) {
      reportFault(error)
    }
  }
}
