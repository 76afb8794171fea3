/*
 * Plays a one-shot entrance: two tweens of equal length shrink the enlarged target and fade it in.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Ease, removeTweens, tween } from '../../../engine/time/tween'
import type { Disposable } from '../../../framework/runtime/disposable'

/** Drops an object onto the screen from `scale` times its size. */
export function slamIn(target: DisplayObject, { scale = 7, dur = 500 } = {}): Disposable {
  const { scaleX: base } = target
  removeTweens(target)
  target.alpha = 0
  // A scale of 0 counts as 7: an object with scaleX 2 starts at 14.
  target.scaleX = target.scaleY = base * (scale || 7)
  tween(target).to({ scaleX: base, scaleY: base }, dur || 500, Ease.cubicIn)
  tween(target).to({ alpha: 1 }, dur || 500)
  return { dispose: () => removeTweens(target) }
}
