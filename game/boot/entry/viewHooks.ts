import { put } from '../../../framework/runtime/events'
import type { UIHook } from '../../../framework/runtime/hooks'
import { UI } from '../../../framework/ui/ui'
import { ComponentType } from '../../../framework/ui/uiComponent'
import { type FittedView, fitBackgrounds } from './screenFit'

const largeTypes = new Set([ComponentType.Box, ComponentType.Panel, ComponentType.Scene])

/** Gives the backgrounds of every opened view their size, and two of them the tap that closes it. */
export const viewHooks: UIHook = {
  onAdd(view: FittedView) {
    if (largeTypes.has(view.componentType)) view.runOnSkinLoad(() => prepare(view))
    tellBoxChange(view)
  },
  onRemove: tellBoxChange,
}

function prepare(view: FittedView): void {
  // Its skin may have come after it was closed.
  if (!view.stage) return
  fitBackgrounds(view)
  for (const part of [view.rect2, view.rect]) if (part) view.tap(part, () => UI.remove(view))
}

/** Whoever waits for the player to be free looks again. */
function tellBoxChange(view: FittedView): void {
  if (view.componentType === ComponentType.Box) put('reward_motion_check')
}
