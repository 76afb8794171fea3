/*
 * Offers an outing with one chosen partner, paid with diamonds or with a single ticket. Both costs
 * are shown as owned against needed and follow changes of the two items while the box is open. A
 * tap first checks that there is enough, then sends the request, and the first outing of the reply
 * is told as a story.
 */
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { setStatusColor } from '../../../core/view/format'
import { PartnerModel } from '../../../models/partner/partnerModel'
import { PropId } from '../../../shared/propIds'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { lockTouchBriefly } from '../../../ui/views/touchLock'
import { UIOpen } from '../../../ui/views/uiOpen'
import { tellOuting } from './tell'

/** How an outing with a partner of the player's choice is paid. */
enum Pays {
  /**
   * These numbers are sent as the request's type, so they must keep their values. They run against
   * the buttons: btn_1 pays with diamonds (2), btn_2 with a ticket (1).
   */
  ticket = 1,
  diamonds = 2,
}

export class PartnerInviteChoose extends UIComponent {
  declare btn_1: Button
  declare lbl_cost_1: Label
  declare btn_2: Button
  declare lbl_cost_2: Label

  static show(cId: number): PartnerInviteChoose {
    return UIOpen.openBox(new PartnerInviteChoose(cId))
  }

  constructor(private readonly cId: number) {
    super()
    this.name = 'PartnerInviteChoose'
    this.skinName = 'PanelChooseInviteSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  /**
   * Looked up at each use and not kept, so the label and the check before paying both go by the
   * present inviteCost.
   */
  private get price(): number {
    return PartnerModel.get(this.cId)?.inviteCost ?? 0
  }

  override onReady(): void {
    this.showCosts()
    for (const id of [PropId.gc, PropId.inviteUseItem])
      this.disposeArr.push(PropModel.watchNum(id, this.showCosts, this))
    this.tap(this.btn_1, () => this.choose(Pays.diamonds))
    this.tap(this.btn_2, () => this.choose(Pays.ticket))
  }

  private showCosts(): void {
    const show = (label: Label, id: number, cost: number) => {
      const owned = PropModel.getNum(id)
      // Only the owned number is shortened; the cost is written in full, so 3 tickets read as
      // "3/1".
      label.text = `${formatBigNumber(owned)}/${cost}`
      setStatusColor(label, owned >= cost, true)
    }
    show(this.lbl_cost_1, PropId.gc, this.price)
    show(this.lbl_cost_2, PropId.inviteUseItem, 1)
  }

  private choose(type: Pays): void {
    lockTouchBriefly()
    const [id, cost] = type === Pays.ticket ? [PropId.inviteUseItem, 1] : [PropId.gc, this.price]
    if (PropModel.hasEnough(id, cost, true)) this.invite(type)
  }

  private readonly invite = singly(async (type: Pays) => {
    const reply = await paidRequest('nfa.j', { cId: this.cId, type })
    // A failed reply, or one without an outing, tells nothing and leaves the box open for another
    // try.
    if (isReply(reply) && reply.npcs?.[0]) tellOuting(reply.npcs[0], true)
  })
}
