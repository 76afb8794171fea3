/*
 * Shows the name, flag and price of a guild about to be founded, and sends the founding request
 * once the player agrees. The settings come in with an encoded name, so the name is decoded for
 * display alone and the object itself goes on to JinLanProxy.create as it was received. The no
 * button just closes the box.
 */
import type { Image } from '../../../../engine/ui/image'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { PropModel } from '../../../core/items/propModel'
import { singly } from '../../../core/net/requests'
import { setGuildFlag } from '../../../core/view/guildFlag'
import { setForeignText } from '../../../core/view/richText'
import { type GuildSettings, JinLanProxy } from '../../../models/guild/jinLanProxy'
import { FOUNDING_COST } from '../../../shared/guild/settings'

/** The last look at a guild before it is founded and paid for. */
export class JinLanCreateConfirmView extends UIComponent {
  declare lbl_name: Label
  declare img_flag: Image
  declare lbl_cost: Label

  constructor() {
    super()
    this.skinName = 'PanelJinlanpuBuildComfirmSkin'
  }

  override onReady(settings: GuildSettings): void {
    setForeignText(this.lbl_name, decodeURIComponent(settings.name ?? ''))
    setGuildFlag(this.img_flag, settings.icon)
    this.lbl_cost.text = String(FOUNDING_COST)
    this.tap('btn_no', () => UI.remove(this))
    // The price is checked first, and a player who is short of it gets no further than
    // hasEnoughGc. Two quick taps on the button lead to one founding request, thanks to singly.
    this.tap(
      'btn_ok',
      singly(async () => PropModel.hasEnoughGc(FOUNDING_COST, true) && JinLanProxy.create(settings)),
    )
  }
}
