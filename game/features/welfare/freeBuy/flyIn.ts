import { Ease, removeTweens, tween } from '../../../../engine/time/tween'
import type { UIElement } from '../../../../engine/ui/uiElement'
import type { Disposable } from '../../../../framework/runtime/disposable'

type Placement = 'horizontalCenter' | 'right' | 'left' | 'x'

/** Where those that are still on their way belong. */
const targets = new WeakMap<UIElement, number>()

/** Slides an element in from `-offsetX` beside its place. With `needReset` the next slide begins from the same place. */
export function flyIn(
  element: UIElement,
  { needReset = false, offsetX = -15, duration = 1500 } = {},
): Disposable {
  const rules: Placement[] = ['horizontalCenter', 'right', 'left']
  const placement = rules.find((rule) => !Number.isNaN(element[rule])) ?? 'x'
  removeTweens(element)
  const place = targets.get(element) ?? element[placement]
  targets.delete(element)
  if (needReset) targets.set(element, place)
  element[placement] = place - offsetX
  tween(element).to({ [placement]: place }, duration, Ease.backOut)
  return {
    dispose() {
      targets.delete(element)
      removeTweens(element)
      element[placement] = place
    },
  }
}
