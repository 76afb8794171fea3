/*
 * Tells the player that a partner is cooking after an outing, with her name, the time left and her
 * pg. All of it comes from the outing given to the constructor and is written once in onReady. One
 * button closes only this box, the other also clears the partner views away and opens the kitchen.
 */
import { time as clock } from '../../../../framework/runtime/time'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { OpenModule } from '../../../core/openers/openModule'
import { ECookMainType } from '../../../core/openers/viewTypes'
import { getQualityColor } from '../../../core/view/format'
import { PartnerModel } from '../../../models/partner/partnerModel'
import type { Outing } from '../../../shared/outings'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'

/** Home again, she cooks for the player. */
export class PartnerCookingBox extends UIComponent {
  declare lbl_name: Label
  declare lbl_time: Label
  declare lbl_pg: Label
  declare btn_back: Button
  declare btn_go: Button

  static show(outing: Outing): PartnerCookingBox {
    return UIOpen.openBox(new PartnerCookingBox(outing))
  }

  constructor(private readonly outing: Outing) {
    super()
    this.name = 'PartnerCookingBox'
    this.skinName = 'PanelCookingSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    const { npc, time = 0 } = this.outing
    // The outing's npc must have a model. Its c may be missing, and the name then stays empty.
    const model = PartnerModel.get(npc)!
    this.lbl_name.text = model.c?.name ?? ''
    this.lbl_name.textColor = getQualityColor(model.quality, true)
    this.lbl_time.text = clock.leftCountdown(time, 'hh:mm:ss')
    this.lbl_pg.text = String(model.pg)
    this.tap(this.btn_back, () => UI.remove(this))
    this.tap(this.btn_go, this.goToKitchen, this)
  }

  private goToKitchen(): void {
    // Removal goes by the name a view gives itself in its constructor, so renaming PartnerMain or
    // PartnerInviteChoose there means renaming it here too.
    for (const name of ['PartnerMain', 'PartnerLvup', 'PartnerInviteChoose']) UI.remove(name)
    void OpenModule.openCook(ECookMainType.COOKING_MAIN)
    UI.remove(this)
  }
}
