/*
 * Lets the guild's notice be rewritten, starting from the present one. save cleans the text,
 * checks it and sends it encoded through JinLanProxy.guildSet, whose callback closes the box; a
 * text that was turned down stays in the field to be mended.
 */
import { singleton } from '../../../../framework/runtime/singleton'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { TextInput } from '../../../../framework/ui/widgets/textInput'
import { singly } from '../../../core/net/requests'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { JinLanProxy } from '../../../models/guild/jinLanProxy'
import { guildTexts } from '../../../shared/guild/settings'
import { cleanInputText, encodeText } from '../../../ui/widgets/inputCheck'

/** What members read in their hall. */
export class JinLanNoticeEditBox extends UIComponent {
  declare input_2: TextInput
  declare btn_ok: Button

  constructor() {
    super()
    this.skinName = 'PanelJinlanpuModilyNoticeSkin'
  }

  override onReady(): void {
    this.input_2.text = singleton(JinLanModel).p.notice ?? ''
    this.tap(
      this.btn_ok,
      singly(() => this.save()),
    )
  }

  private async save(): Promise<void> {
    const text = cleanInputText(this.input_2.text)
    const notice = encodeText(text)
    // The first check that fails gives the only message. Length is measured on the cleaned text
    // and not on the encoded one, where a single Chinese character takes nine, as in %E5%AD%97. An
    // empty result of encodeText counts as invalid text.
    if (!text.trim()) tooltipTR('main@chatTip1')
    else if (text.length > guildTexts.notice) tooltipTR('jinlan@notice1Limit', { num: guildTexts.notice })
    else if (!notice) tooltipTR('main@chatInvalid')
    else await JinLanProxy.guildSet({ notice, encode: 1 }, () => UI.remove(this))
  }
}
