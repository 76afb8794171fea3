import type { Image } from '../../../engine/ui/image'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'

/** What is written beside a boss; others keep what the skin shows. */
const words: Record<number, string> = { 113: 'img_dfkb_tip_png', 209: 'img_dfkb_14_png' }
const shownMs = 2000

/** A boss loses his temper. */
export class BossViolentTip extends UIComponent {
  declare img_role: Image
  declare img_tip: Image

  constructor() {
    super()
    this.skinName = 'PanelDfkbTipSkin'
  }

  override onReady(boss = 113): void {
    if (words[boss]) {
      this.img_role.source = `role_full_${boss}_png`
      this.img_tip.source = words[boss]
    }
    setTimeout(() => UI.remove(this), null, shownMs, this.disposeArr)
  }
}
