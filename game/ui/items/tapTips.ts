import { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import type { Disposable } from '../../../framework/runtime/disposable'
import { RewardTipView, type Tip, type TipContent } from './rewardTipView'

/** What explains each part that is explained. */
const TapTipRegistry = new WeakMap<DisplayObject, { tip: Tip; release(): void }>()

/**
 * Explains a part whenever it is tapped. A part that is explained already gets the new explanation and no second handle;
 * with null it loses the one it has.
 */
export function addTapTip(
  target: DisplayObject,
  content: TipContent | null,
  autoPosition = false,
  direction = 'up',
  offset?: Tip['offset'],
): Disposable | undefined {
  const known = TapTipRegistry.get(target)
  if (content === null) {
    known?.release()
    return undefined
  }
  const tip: Tip = { target, content, autoPosition, direction, offset }
  if (known) {
    known.tip = tip
    return undefined
  }
  const binding = { tip, release }
  function show(): void {
    const { content, autoPosition, direction, offset } = binding.tip
    RewardTipView.show(target, content, autoPosition, direction, offset)
  }
  function release(): void {
    target.removeEventListener(TouchEvent.TAP, show)
    // The part may have been explained anew since.
    if (TapTipRegistry.get(target) === binding) TapTipRegistry.delete(target)
  }
  TapTipRegistry.set(target, binding)
  if (content instanceof DisplayObject && content.parent) content.visible = false
  target.addEventListener(TouchEvent.TAP, show)
  return { dispose: release }
}
