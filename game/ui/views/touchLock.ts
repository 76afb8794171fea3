import { Shape } from '../../../engine/display/shape'
import { display } from '../../../framework/runtime/display'
import { setTimeout } from '../../../framework/runtime/timers'
import { onSessionEnd } from '../../core/session/onSessionEnd'

/** Lies over everything and swallows all touches. */
let shape: Shape | null = null
/** By the functions that take them away. */
const locks = new Set<() => void>()

// Who would have taken a lock away may have stopped with its player.
onSessionEnd(() => {
  for (const unlock of locks) unlock()
})

/** Gives the function that takes the lock away again. */
export function lockTouch(): () => void {
  const { stage, stageW, stageH } = display
  shape ??= new Shape()
  // The stage may have another height by now, and other things on top.
  shape.clear().rect(0, 0, stageW, stageH).fill(0, 0)
  stage.addChild(shape)
  shape.visible = true
  const unlock = () => {
    locks.delete(unlock)
    if (!locks.size) shape!.visible = false
  }
  locks.add(unlock)
  return unlock
}

export const isTouchLocked = (): boolean => locks.size > 0

/** The oldest one. */
export function unlockTouch(): void {
  const [first] = locks
  first?.()
}

/** Keeps a second finger from tapping what is just about to change. */
export function lockTouchBriefly(): void {
  lockTouchFor(200)
}

export function lockTouchFor(ms = 1000): void {
  setTimeout(lockTouch(), null, ms)
}
