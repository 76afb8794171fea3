/*
 * Shows up to six chain images over a fighter, with another picture and a tap button, all driven
 * by one number. The owner writes chainCount and the setter redraws; a tap sends select_fighter
 * with the scene id that the owner has put in sceneId.
 */
import type { Image } from '../../../engine/ui/image'
import { partOf } from '../../../engine/ui/partOf'
import type { UIElement } from '../../../engine/ui/uiElement'
import { put } from '../../../framework/runtime/events'
import type { Fighter } from '../../battle/fighter'
import { FightEvents } from '../../core/fight/fightEvents'
import type { FighterId } from '../../shared/fight'
import { HeadOverlayBase } from './headOverlay'

const links = [1, 2, 3, 4, 5, 6] as const

/** The chains that hold a prisoner; a tap strikes at them. */
export class ChainsOverlay extends HeadOverlayBase {
  declare img_shizhu: Image
  declare btn_click: UIElement
  sceneId = ''
  private count = 0

  constructor(readonly role: Fighter) {
    super()
    this.anchorOffsetX = 280
    this.anchorOffsetY = 165
    this.skinName = 'ChainsSkin'
  }

  get id(): FighterId {
    return this.role.id
  }

  get chainCount(): number {
    return this.count
  }

  set chainCount(count: number) {
    this.count = count
    this.onUpDateInfo()
  }

  override onReady(): void {
    super.onReady()
    this.tap(this.btn_click, this.onTapHandler, this)
    this.onUpDateInfo()
  }

  onTapHandler(): void {
    if (this.count) put(FightEvents.select_fighter, -1, this.sceneId)
  }

  onUpDateInfo(): void {
    // The count may be set before the skin is there. It is kept, and onReady draws it later.
    if (!this.isSetSkin) return
    // A count of 4 shows links 1 to 4 and hides 5 and 6; a count above 6 looks like 6.
    for (const link of links) partOf<Image>(this, `img_chains_${link}`)!.visible = this.count >= link
    this.img_shizhu.visible = !this.count
    this.btn_click.visible = this.count > 0
  }
}
