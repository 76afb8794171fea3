import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'

/** Where an effect goes that plays over a part, also one that a layout has placed. */
export function centreOf(part: DisplayObject, host: DisplayContainer): { x: number; y: number } {
  const { x, y } = part.toGlobal(part.width / 2, part.height / 2)
  const place = host.toLocal(x, y)
  return { x: place.x, y: place.y }
}
