/*
 * Shows a yes/no question directly on the display stage and keeps the answer on the box itself.
 * The buttons write closeStr and then take the box off the stage; the static field open points to
 * the box that became ready last, until that one leaves.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import { tr } from '../../../framework/data/locale'
import { display } from '../../../framework/runtime/display'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { setHtmlText } from '../../core/view/richText'

/** A question that stands on the stage itself, above every layer and the guides' touch mask. */
export class TopConfirm extends UIComponent {
  /** The one that shows now. */
  static open: TopConfirm | null = null

  /**
   * With declare no field is initialised here, which could otherwise reset to undefined, after
   * super(), what was already assigned.
   */
  declare yesBtn: DisplayObject
  declare noBtn: DisplayObject
  declare textLabel?: Label | null
  /** How it was closed; empty when it was only taken away. */
  closeStr: '' | 'yes' | 'no' = ''

  constructor(
    private readonly _text: string,
    private readonly _showNo = true,
    private readonly _btnInfo = { yes: tr('common@ok'), no: tr('common@no') },
  ) {
    super()
    this.skinName = 'GameConfirmSkin'
    this.full()
  }

  override onReady(): void {
    TopConfirm.open = this
    this.setData({
      ...this._btnInfo,
      title: tr('common@tip'),
      text: this._text,
      showClose: false,
      showYes: true,
      showNo: this._showNo,
      showButtonGroup: true,
    })
    this.tap('yesBtn', this.onYes, this)
    this.tap('noBtn', this.onNo, this)
    if (this.textLabel && this._text) setHtmlText(this.textLabel, tr(this._text))
  }

  onYes(): void {
    this.close('yes')
  }

  onNo(): void {
    this.close('no')
  }

  override onExit(): void {
    // A second box may have taken over the field meanwhile; the first one leaving must not clear
    // it.
    if (TopConfirm.open === this) TopConfirm.open = null
  }

  private close(answer: 'yes' | 'no'): void {
    // Set before the removal, so that whatever runs on removal already finds the answer.
    this.closeStr = answer
    display.removeFromParent(this)
  }
}

export function showTopConfirm(text: string): TopConfirm {
  return display.stage.addChild(new TopConfirm(text))
}
