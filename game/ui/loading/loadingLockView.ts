/*
 * Keeps one shared view that blocks input from the first `show` and draws its parts either at once
 * or when a delay ends. The touch lock and the drawing are separate: `unlock` tells whether the
 * lock is held, while `pending` holds the timer that will reveal the parts. `hide` releases the
 * lock and makes the view invisible but leaves it on its parent, so the next `show` can use it
 * again.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Group } from '../../../engine/ui/group'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../framework/runtime/disposable'
import { singleton } from '../../../framework/runtime/singleton'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { lockTouch } from '../views/touchLock'
import { turnLoadingWheel } from './loadingWheel'

/** Takes all input while the client waits for the server, and turns a wheel meanwhile. */
export class LoadingLockView extends UIComponent {
  declare rect1: DisplayObject | null
  declare shapeGroup: Group | null
  private unlock: (() => void) | null = null
  private movie: MoviePlayer | null = null
  private pending: Disposable | null = null

  /** Locks at once and shows itself after the delay. One `hide` ends any number of shows. */
  static show(delay = 0): void {
    const view = singleton(LoadingLockView)
    if (!view.parent) UI.addTooltip(view)
    view.visible = true
    view.appear(delay)
    // A second `show` must not lock again: it would overwrite the only function that releases the
    // first lock.
    if (view.unlock) return
    console.warn('锁屏')
    view.unlock = lockTouch()
  }

  static hide(): void {
    const view = singleton(LoadingLockView)
    view.visible = false
    if (!view.unlock) return
    console.warn('解开锁屏')
    view.unlock()
    view.unlock = null
  }

  constructor() {
    super()
    this.skinName = 'LoadingLockSkin'
  }

  override onReady(): void {
    this.movie ??= turnLoadingWheel(this.shapeGroup!)
  }

  override onExit(): void {
    this.setPartsShown(true)
  }

  private appear(delay: number): void {
    // The latest delay counts. After `show(500)` and another `show(500)` 300 ms later, the parts
    // are due at 800 ms, not at 500.
    this.pending?.dispose()
    this.pending = delay ? setTimeout(() => this.setPartsShown(true), null, delay, this.disposeArr) : null
    this.runOnSkinLoad(() => this.setPartsShown(!delay))
  }

  private setPartsShown(shown: boolean): void {
    for (const part of [this.rect1, this.shapeGroup]) if (part) part.visible = shown
  }
}
