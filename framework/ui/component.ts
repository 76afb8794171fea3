import type { Skin } from '../../engine/ui/skin'
import { SkinComponent } from '../../engine/ui/skinComponent'
import { display } from '../runtime/display'
import { setTimeout } from '../runtime/timers'
import { withLifecycle } from './componentMembers'

/** A part of a screen with a skin and a life of its own: head pictures, floating tips, tab hosts. */
export class Component extends withLifecycle(SkinComponent) {
  protected override onSkinSet(skin: Skin): void {
    super.onSkinSet(skin)
    this.skinStep()
  }

  /** Neither the call nor the promise comes when the view leaves the stage first. */
  delayFun(fn: () => unknown, ms: number): Promise<void> {
    return delayIn(this, fn, ms)
  }
}

export function delayIn(view: Pick<Component, 'disposeArr'>, fn: () => unknown, ms: number): Promise<void> {
  return new Promise((resolve) => {
    const run = () => {
      fn()
      resolve()
    }
    setTimeout(run, null, ms, view.disposeArr)
  })
}

display.kinds.Component = Component
