/*
 * Sends the code the player typed and, if a proper reply comes, closes the box and shows the
 * rewards in it. The box also goes away by itself when the exchange is shut while it is open.
 */
import type { TextInput } from '../../../../engine/ui/controls/textInput'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { funOpen } from '../../../core/gates/funOpen'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'

/** Turns a code into what it is worth. */
export class ExchangeCodeBox extends UIComponent {
  declare txt_code: TextInput
  declare btn_exchange: Button

  constructor() {
    super()
    this.skinName = 'PanelDuihuanSkin'
  }

  override onReady(): void {
    this.tap(this.btn_exchange, this.exchange)
    const follow = (isOpen: boolean) => {
      if (!isOpen) UI.remove(this)
    }
    this.disposeArr.push(funOpen.watch('exchange', follow))
  }

  private readonly exchange = singly(async () => {
    const reply = await paidRequest('code.a', { code: this.txt_code.text })
    // On a failed request the box stays open with the code still in the field, so it can be
    // corrected and sent again.
    if (!isReply(reply)) return
    UI.remove(this)
    CommonRewardPanel.show(reply.awds)
  })
}
