/*
 * Shows a pulsing warning that leaves after four seconds or at a tap, whichever comes first. Both
 * ways go through `removeMe`, and `onExit` then stops the pulse and gives up the background
 * picture.
 */
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { isReleaseEnabled, releaseFeatureRes } from '../memory/resourceRelease'

/** Warns a player who has killed enough to be hunted. */
export class RedNamePanel extends UIComponent {
  declare g_tip: Group
  declare g_tip_fight_back: Group
  declare rect_1: Image

  constructor() {
    super()
    this.skinName = 'KillerUpSkin'
  }

  override onReady(): void {
    this.g_tip.visible = true
    this.g_tip_fight_back.visible = false
    this.tap(this, this.removeMe, this)
    removeTweens(this.rect_1)
    // Fades out and in again, two seconds a round. The loop has no end of its own, so `onExit` has
    // to remove it.
    tween(this.rect_1, { loop: true }).to({ alpha: 0 }, 1000).to({ alpha: 1 }, 1000)
    void this.delayFun(() => this.removeMe(), 4000)
  }

  override onExit(): void {
    removeTweens(this.rect_1)
    // Unless memory is short, the picture rests for a while before it is freed, so a warning that
    // soon returns can find it still loaded.
    if (isReleaseEnabled()) releaseFeatureRes('', ['bg_kill_1_png'])
  }

  removeMe(): void {
    UI.remove(this)
  }
}
