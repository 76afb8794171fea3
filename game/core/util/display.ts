import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Point } from '../../../engine/display/geometry'

const point = new Point()

/** Skins may lack the part. */
export function show(part: { visible: boolean } | null | undefined, visible: unknown): void {
  if (part) part.visible = !!visible
}

/**
 * Moves the child to another parent, as its last child, without moving it on the screen. What has no parent yet comes to
 * where it would be in `from`.
 */
export function reparentKeepPosition(
  child: DisplayObject,
  parent: DisplayContainer,
  from: DisplayContainer | null = child.parent,
): void {
  if (from) from.toGlobal(child.x, child.y, point)
  else point.setTo(child.x, child.y)
  parent.toLocal(point.x, point.y, point)
  child.x = point.x
  child.y = point.y
  parent.addChild(child)
}
