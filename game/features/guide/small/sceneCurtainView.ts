/*
 * Lays a dark view over the screen, fades it out and takes it away again. Its exit is what
 * announces scene_switch_done, so listeners hear of it even when the view is removed before the
 * fade is through.
 */
import { tween } from '../../../../engine/time/tween'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    scene_switch_done: true
  }
}

/** Darkness from which a scene comes forth. */
export class SceneCurtainView extends UIComponent {
  readonly __fullui = 1
  declare rect1: UIElement

  static show(): SceneCurtainView {
    return UI.addTooltip(new SceneCurtainView())
  }

  constructor() {
    super()
    this.skinName = 'CommonZhuanchangSkin'
  }

  override onReady(): void {
    // Removal comes after 300 ms of waiting and 700 ms of fading, about a second in all.
    const motion = tween(this.rect1)
      .wait(300)
      .to({ alpha: 0 }, 700)
      .call(() => UI.remove(this))
    this.disposeArr.push({ dispose: () => motion.stop() })
  }

  override onExit(): void {
    put('scene_switch_done')
  }
}
