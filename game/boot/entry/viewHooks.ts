import type { DisplayObject } from '../../../engine/display/displayObject'
import { put } from '../../../framework/runtime/events'
import type { UIHook } from '../../../framework/runtime/hooks'
import { UI } from '../../../framework/ui/ui'
import { ComponentType } from '../../../framework/ui/uiComponent'
import { adaptCommonBg, stretchBackground } from '../../core/util/backgrounds'
import { applySafeArea } from '../../core/util/safeArea'
import type { FittedView } from './screenFit'

const largeTypes = new Set([ComponentType.Box, ComponentType.Panel, ComponentType.Scene])

/** Gives the backgrounds of every opened view their size, and two of them the tap that closes it. */
export const viewHooks: UIHook = {
  onAdd(view: FittedView) {
    if (largeTypes.has(view.componentType)) view.runOnSkinLoad(() => fitBackgrounds(view))
    tellBoxChange(view)
  },
  onRemove: tellBoxChange,
}

function fitBackgrounds(view: FittedView): void {
  // Its skin may have come after it was closed.
  if (!view.stage) return
  adaptCommonBg(view)
  applySafeArea(view.commonBg)
  const { rect, rect1, rect2 } = view
  for (const part of [rect2, rect1, rect]) if (part) stretchBackground(part)
  for (const part of [rect2, rect]) if (part) closeOnTap(view, part)
}

function closeOnTap(view: FittedView, part: DisplayObject): void {
  view.tap(part, () => UI.remove(view))
}

/** Whoever waits for the player to be free looks again. */
function tellBoxChange(view: FittedView): void {
  if (view.componentType === ComponentType.Box) put('reward_motion_check')
}
