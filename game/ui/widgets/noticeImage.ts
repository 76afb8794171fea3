/*
 * While it is on the stage, the image turns a tap into a bus event named by `notice`, sent with
 * its data, itself and its owner, and then runs the button hook. Without a notice neither happens.
 * The tap listener comes and goes with the stage.
 */
import { TouchEvent } from '../../../engine/display/touch'
import { Image } from '../../../engine/ui/image'
import { put } from '../../../framework/runtime/events'
import { hooks, invokeHook } from '../../../framework/runtime/hooks'
import { forgetName } from '../../../framework/ui/nameTable'
import { dataOf, ownerOf } from '../../../framework/ui/widgets/notice'
import { registerGlobal } from '../../core/util/registerGlobal'

/** A picture that puts a bus event when it is tapped. */
export class NoticeImage extends Image {
  notice: string | null = null

  /** Overridable: it has left the stage. */
  onExit(): void {}

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.addEventListener(TouchEvent.TAP, this.tapped, this)
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    this.removeEventListener(TouchEvent.TAP, this.tapped, this)
    // By now taps no longer arrive, but the name has not been forgotten yet.
    this.onExit()
    forgetName(this)
  }

  private tapped(): void {
    if (!this.notice) return
    put(this.notice, dataOf(this), this, ownerOf(this))
    invokeHook(hooks.button, 'onClick', this)
  }
}
registerGlobal('NoticeImage', NoticeImage)
