/*
 * Blinks a warning over the fight and takes it away after 900 ms. The open view is kept in
 * panel._atkTip, so further calls do nothing until its disposal clears the field; the next call
 * then opens a new one.
 */
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { isReleaseEnabled, releaseFeatureRes } from '../../ui/memory/resourceRelease'
import type { FightPanel } from '../panel/fightPanel'

const shownMs = 900

/** Others are striking at the player. */
class AttackedFlash extends UIComponent {
  declare rect_1: Image
  declare g_tip: Group
  declare g_tip_fight_back: Group

  constructor() {
    super()
    this.touchEnabled = this.touchChildren = false
    this.skinName = 'KillerUpSkin'
  }

  override onReady(): void {
    this.g_tip.visible = this.g_tip_fight_back.visible = false
    // One blink takes 400 ms, so a little over two fit into the 900 ms.
    tween(this.rect_1, { loop: true }).to({ alpha: 0.3 }, 200).to({ alpha: 1 }, 200)
    void this.delayFun(() => UI.remove(this), shownMs)
  }

  override onExit(): void {
    // The blink loops without end and has to be stopped by hand.
    removeTweens(this.rect_1)
    if (isReleaseEnabled()) releaseFeatureRes('', ['bg_kill_1_png'])
  }
}

/** One at a time, and anew as long as it goes on. */
export function openAttackedFlash(panel: FightPanel): void {
  if (panel._atkTip) return
  const flash = UI.openBox(new AttackedFlash())
  panel._atkTip = flash
  flash.disposeArr.push({
    dispose() {
      if (panel._atkTip === flash) panel._atkTip = null
    },
  })
}
