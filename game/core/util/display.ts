import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Point } from '../../../engine/display/geometry'

const point = new Point()

/** Moves the child to another parent, as its last child, without moving it on the screen. */
export function reparentKeepPosition(child: DisplayObject, parent: DisplayContainer): void {
  child.toGlobal(child.anchorOffsetX, child.anchorOffsetY, point)
  parent.toLocal(point.x, point.y, point)
  child.x = point.x
  child.y = point.y
  parent.addChild(child)
}
