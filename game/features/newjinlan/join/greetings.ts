/*
 * Opens a box of welcome after a guild was founded or joined, and runs a follow-up once it closes.
 * The two panels differ in skin state and text alone; name and flag come from guildHome when the
 * box is ready. Callers go through greet, which keeps a second welcome from opening over the
 * first.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { UI } from '../../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { inSession } from '../../../core/session/onSessionEnd'
import { setGuildFlag } from '../../../core/view/guildFlag'
import { escapeMarkup, setHtmlText } from '../../../core/view/richText'
import { guildHome } from '../../../models/guild/guildHome'
import { UIOpen } from '../../../ui/views/uiOpen'

/** Welcomes the player to his guild. A tap leads on to its hall. */
class Greeting extends UIComponent {
  declare img_flag: Image
  declare lbl_desc: Label

  constructor(
    private readonly occasion: 'chenggong' | 'jiaru',
    private readonly words: string,
  ) {
    super()
    this.skinName = 'PanelJinlanChenggongSkin'
  }

  override onReady(): void {
    const { name = '', icon } = guildHome()
    this.setState(this.occasion)
    setGuildFlag(this.img_flag, icon)
    // The text is set as HTML, so the name is escaped before it goes into the sentence.
    setHtmlText(this.lbl_desc, tr(this.words, { name: escapeMarkup(name) }))
    this.tap(this, () => UI.remove(this))
  }
}

export class JinLanCreatedPanel extends Greeting {
  constructor() {
    super('chenggong', 'jinlan@popupDesc3')
  }
}

export class JinLanJoinedPanel extends Greeting {
  constructor() {
    super('jiaru', 'jinlan@popupDesc4')
  }
}

/** Once, though several ways may lead in at the same time. */
export function greet(greeting: Greeting, then: () => void): void {
  // Testing for the base class lets either panel block the other. The later call is dropped
  // together with its follow-up; the one already open keeps its own.
  if (UI.getUIComponentAll(ComponentType.Box).some((box) => box instanceof Greeting)) return
  UIOpen.openBox(greeting).exit(inSession(then))
}
