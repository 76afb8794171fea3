import type { Disposable } from '../../../framework/runtime/disposable'
import { RedPointView } from '../../../framework/ui/redPointView'
import { registerGlobal } from '../../core/util/registerGlobal'
import { disposeNull } from '../../core/view/delays'
import { floatBob } from '../../ui/widgets/tweenEffects'

/** A badge that hovers, for places on a wide map. It rests while nobody sees it. */
export class TweenRedPointView extends RedPointView {
  private bob: Disposable | null = null

  override onExit(): void {
    super.onExit()
    this.bob = disposeNull(this.bob)
  }

  protected override update(): void {
    super.update()
    if (!this.visible) this.bob = disposeNull(this.bob)
    else if (this.stage) this.bob ??= floatBob(this, { offsetY: -20, duration: 1000 })
  }
}
registerGlobal('TweenRedPointView', TweenRedPointView)
