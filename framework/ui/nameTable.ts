import type { DisplayObject } from '../../engine/display/displayObject'

/** Views that can be found by name while they are on the stage. */
export const nameTable = new Map<string, DisplayObject>()

/** A newer view may have taken the name meanwhile; it stays. */
export function forgetName(view: DisplayObject): void {
  if (nameTable.get(view.name) === view) nameTable.delete(view.name)
}
