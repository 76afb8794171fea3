/*
 * Offers to turn common experience into a partner's own, no more than she lacks and no more than
 * there is. The amount is worked out once, when the box becomes ready, and the same number is
 * shown and later sent. Confirming closes the box at once; the request runs in a function outside
 * the class, and a good reply opens the reward panel.
 */
import { tr } from '../../../../framework/data/locale'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { colorHtml, getStatusColor } from '../../../core/view/format'
import { setHtmlText } from '../../../core/view/richText'
import { PartnerModel } from '../../../models/partner/partnerModel'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'

const coloured = (text: string | number, isGood: boolean) =>
  colorHtml(text, getStatusColor(isGood, true).text)

/** Notes about people of her kind become what she learns by, as many as her next level lacks. */
export class PartnerExchangeBox extends UIComponent {
  declare item_common: PropItemComp
  declare item_own: PropItemComp
  declare lbl_common: Label
  declare lbl_own: Label
  declare lbl_des1: Label
  declare lbl_des2: Label
  declare btn_cancel: Button
  declare btn_confirm: Button

  static show(cId: number): PartnerExchangeBox {
    return UIOpen.openBox(new PartnerExchangeBox(cId))
  }

  constructor(private readonly cId: number) {
    super()
    this.name = 'PartnerExchangeBox'
    this.skinName = 'PanelExchangePartnerSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    // The partner must be known to PartnerModel, since a missing one would throw here.
    const { exp, commonExp, expCostId, commonExpCostId = 0, lvConf } = PartnerModel.get(this.cId)!
    // Without a row for her level nothing is wanted, which makes both need and num 0.
    const wanted = lvConf?.exp ?? 0
    const need = Math.max(0, wanted - exp)
    // If the level wants 100 and she has 70, need is 30: with 50 common experience num is 30, with
    // 20 it is 20. Experience beyond the wanted amount counts as a need of 0, not a negative one.
    const num = Math.min(need, commonExp)
    this.item_common.setProp({ propId: commonExpCostId })
    this.item_own.setProp({ propId: expCostId })
    const own = tr('main@own')
    // The colours tell the two sides apart: what is taken away has the colour of a bad status,
    // what she gains that of a good one. They are markup, hence setHtmlText.
    setHtmlText(this.lbl_common, `${own}: ${commonExp}${coloured(`-${num}`, false)}`)
    setHtmlText(this.lbl_own, `${own}: ${exp}${coloured(`+${num}`, true)}`)
    const numbers = { num1: coloured(wanted, true), num2: coloured(need, false) }
    setHtmlText(this.lbl_des1, tr('main@partnerExchangeDesc1', numbers))
    const name = PropModel.getQualityName(commonExpCostId)
    setHtmlText(this.lbl_des2, tr('main@partnerExchangeDesc2', { num: coloured(num, true), name }))
    this.tap(this.btn_cancel, () => UI.remove(this))
    this.tap(this.btn_confirm, () => {
      UI.remove(this)
      exchange(commonExpCostId, expCostId, num)
    })
  }
}

/**
 * Made once for the module, so the guard against a second exchange during a running one holds
 * across boxes, even if another is opened in the meantime.
 */
const exchange = singly(async (id: number, tId: number, num: number) => {
  const reply = await paidRequest('nfa.n', { id, tId, num })
  if (isReply(reply)) CommonRewardPanel.show(reply.awds)
})
