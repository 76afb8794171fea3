/*
 * Asks for a new name and sends it to the server. `rename` runs the typed text through one check
 * after another, and the first that fails ends it with the box still open. Payment is dealt with
 * after the name has passed, and the box closes only upon a proper reply.
 */
import type { Label } from '../../../../engine/text/label'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { TextInput } from '../../../../framework/ui/widgets/textInput'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { screens } from '../../../core/session/screens'
import { RENAME_MAX } from '../../../shared/names'
import { PropId } from '../../../shared/propIds'
import { UIOpen } from '../../../ui/views/uiOpen'
import { checkInputText, cleanInputText, encodeText, getNameError } from '../../../ui/widgets/inputCheck'
import { paysForName } from '../../../ui/widgets/nameEntry'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'

/** Gives the player another name, for a card or for ingots. */
export class RenameBox extends UIComponent {
  declare input: TextInput
  declare lbl_num: Label

  static show(): RenameBox {
    return UIOpen.openBox(new RenameBox())
  }

  constructor() {
    super()
    this.skinName = 'PanelRenameSkin'
  }

  override onReady(): void {
    // Cards held against the one needed: with three of them it reads 3/1.
    this.lbl_num.text = `${PropModel.getNum(PropId.gaiming)}/1`
    this.tap(
      'btn_ok',
      singly(() => this.rename()),
    )
  }

  private async rename(): Promise<void> {
    const typed = this.input.text.trim()
    if (!checkInputText(typed)) return
    // The name's rules are applied to the cleaned text, since that is what gets encoded and sent,
    // not what was typed.
    const text = cleanInputText(typed, true)
    const error = getNameError(text, RENAME_MAX)
    if (error) {
      screens.tooltip(error)
      return
    }
    const name = encodeText(text)
    // A text of which the encoding leaves nothing is refused here, before payment comes up.
    if (!name) {
      tooltipTR('main@rename3')
      return
    }
    // Asked last, so that a name that can't be used never leads to a payment.
    if (!(await paysForName())) return
    if (!isReply(await paidRequest('u.e', { name }))) return
    tellSuccess('main@rename1')
    UI.remove(this)
  }
}
