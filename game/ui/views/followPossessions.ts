import { callLater } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import type { BusEvents } from '../../../framework/runtime/events'
import type { UIComponent } from '../../../framework/ui/uiComponent'

/**
 * For boxes that show what the player owns: draws them again, once a frame, when one of the blocks or what an event tells
 * of has changed, whoever changed it, and after a lost connection.
 */
export function followPossessions(
  box: UIComponent,
  refresh: () => void,
  blocks: readonly string[],
  ...events: (keyof BusEvents)[]
): void {
  let isOutdated = false
  const draw = () => {
    isOutdated = false
    if (box.isEnter) refresh.call(box)
  }
  const later = () => {
    if (isOutdated) return
    isOutdated = true
    callLater(draw, box)
  }
  for (const block of blocks) {
    cache.onChange(block, later, null, box.disposeArr)
    cache.onCache(block, later, null, box.disposeArr)
  }
  for (const event of [...events, 'socket_connected'] as const) box.on(event, later, box)
}
