/*
 * Shows a partner with her intimacy and the list of gifts for her. Each list entry pairs an item
 * number with her cId, so a PartnerGiftItem can send a gift without knowing this box. The way back
 * is an event: the item puts partner_send_gift after a good reply, and the box reads the number
 * from the model again.
 */
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { PartnerModel } from '../../../models/partner/partnerModel'
import { PartnerGiftItemIds } from '../../../shared/growth/ids'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { fillPartnerPlate, type PartnerPlate } from '../../../ui/people/partnerPlate'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { PartnerGiftItem } from './partnerGiftItem'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /**
     * Carries no data; whoever listens reads the new state from the model.
     */
    partner_send_gift: true
  }
}

/** Small things that bring a partner closer. */
export class PartnerGiftBox extends UIComponent {
  declare role: CommonRoleComp
  declare plate: PartnerPlate
  declare lbl_pg: Label
  declare list: List

  static show(cId: number): PartnerGiftBox {
    return UIOpen.openBox(new PartnerGiftBox(cId))
  }

  constructor(private readonly cId: number) {
    super()
    this.name = 'PartnerGiftBox'
    this.skinName = 'PanelPartnerGiftSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    // Both the model and its c are taken for granted, so the box must be opened for a partner who
    // has them.
    const { c } = PartnerModel.get(this.cId)!
    this.role.setRoleData({ icon: c!.icon })
    fillPartnerPlate(this.plate, c!)
    this.showIntimacy()
    this.on('partner_send_gift', this.showIntimacy, this)
    this.list.itemRenderer = PartnerGiftItem
    setListData(
      this.list,
      PartnerGiftItemIds.map((itemId) => ({ itemId, cId: this.cId })),
    )
  }

  private showIntimacy(): void {
    // A missing model or value shows as 0.
    this.lbl_pg.text = String(PartnerModel.get(this.cId)?.pg ?? 0)
  }
}
