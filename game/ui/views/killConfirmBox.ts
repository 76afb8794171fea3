/*
 * Puts a yes or no question to the player and hands the answer back as a promise. `ask` opens the
 * box and sleeps until it is closed, while the two buttons store the answer in `res` and remove
 * the box.
 */
import { escapeMarkup } from '../../../engine/text/htmlTextParser'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import { setHtmlText } from '../../core/view/richText'
import { ChaseKind } from '../../shared/fight'
import { closed } from '../growth/closed'

/** Asks before the player takes on somebody, who cannot get away for a while then. */
export class KillConfirmBox extends UIComponent {
  declare lbl_tip: Label
  declare lbl_desc: Label
  /** Empty until the player has chosen. */
  res: '' | 'yes' | 'no' = ''

  static async ask(key: string, name: string, kind?: number): Promise<KillConfirmBox['res']> {
    const box = UI.openBox(new KillConfirmBox(), key, name, kind)
    // A box that goes without a tap on either button leaves `res` empty, so callers have to expect
    // '' as well.
    await closed(box)
    return box.res
  }

  constructor() {
    super()
    this.skinName = 'PanelKillConfirmSkin'
  }

  override onReady(_key: string, name: string, kind?: number): void {
    const [rule, question] =
      kind === ChaseKind.revenge ? ['main@chase8', 'main@chase6'] : ['main@chase9', 'main@chase10']
    this.lbl_tip.text = rule!
    // The label reads its text as markup, so the name is escaped before it is put in.
    setHtmlText(this.lbl_desc, tr(question!, { name: escapeMarkup(name) }))
    this.tap('btn_yes', () => this.answer('yes'))
    this.tap('btn_no', () => this.answer('no'))
  }

  private answer(res: 'yes' | 'no'): void {
    // Has to come before the removal, which is what lets `ask` go on and read it.
    this.res = res
    UI.remove(this)
  }
}
