import type { Disposable } from '../../../framework/runtime/disposable'
import { UI } from '../../../framework/ui/ui'
import { ComponentType } from '../../../framework/ui/uiComponent'
import { UIEvent } from '../../../framework/ui/uiEvent'

/** Waits until the player has no box before them. */
export class NoBoxRunner implements Disposable {
  constructor(
    private readonly callback?: (() => unknown) | null,
    private readonly context?: unknown,
  ) {}

  execute(): this {
    if (UI.hasUIComponent(ComponentType.Box)) return this.wait()
    this.dispose()
    this.callback?.call(this.context)
    return this
  }

  /** The same where a box is just about to open. */
  wait(): this {
    UI.instance.addEventListener(UIEvent.REMOVE, this.execute, this)
    return this
  }

  dispose(): void {
    UI.instance.removeEventListener(UIEvent.REMOVE, this.execute, this)
  }
}
