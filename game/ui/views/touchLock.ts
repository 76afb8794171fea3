import { Shape } from '../../../engine/display/shape'
import { display } from '../../../framework/runtime/display'
import { setTimeout } from '../../../framework/runtime/timers'

/** Lies over everything and swallows all touches. */
let shape: Shape | null = null
let locks = 0

/** Gives the function that takes the lock away again. */
export function lockTouch(): () => void {
  const { stage, stageW, stageH } = display
  shape ??= new Shape()
  // The stage may have another height by now, and other things on top.
  shape.clear().rect(0, 0, stageW, stageH).fill(0, 0)
  stage.addChild(shape)
  shape.visible = true
  locks++
  return unlockTouch
}

export function unlockTouch(): void {
  locks--
  if (locks <= 0 && shape) shape.visible = false
}

/** Keeps a second finger from tapping what is just about to change. */
export function lockTouchBriefly(): void {
  lockTouchFor(200)
}

export function lockTouchFor(ms = 1000): void {
  setTimeout(lockTouch(), null, ms)
}
