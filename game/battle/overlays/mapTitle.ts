/*
 * Shows a map's name with its background for a moment, then removes itself, or sooner when the
 * player leaves the fight.
 */
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'

const step = 500

/** Rewards may fly over it, and know it by its name. */
class MapTitle extends UIComponent {
  declare lbl_title: Label
  declare img_bg: Image

  constructor() {
    super()
    this.name = 'MapShowEffectView'
    this.touchEnabled = this.touchChildren = false
    this.skinName = 'CommonMapTitleShowSkin'
  }

  override onReady(title: string): void {
    this.on('leave_fight_scene', () => UI.remove(this))
    this.lbl_title.text = title
    for (const part of [this.lbl_title, this.img_bg]) {
      part.alpha = 0
      tween(part).to({ alpha: 1 }, step).wait(step).to({ alpha: 0 }, step)
    }
    // Fading in, staying and fading out take 500 ms each, 1500 in all; a change to the tweens has
    // to be matched here.
    void this.delayFun(() => UI.remove(this), 3 * step)
  }

  override onExit(): void {
    // On an early leave the tweens are still running and must be stopped.
    for (const part of [this.lbl_title, this.img_bg]) if (part) removeTweens(part)
  }
}

/** The name of a map, while the clouds open over it. */
export function showMapTitle(name: string): void {
  UI.openBox(new MapTitle(), name)
}
