/*
 * Puts a question and leaves the reply in `canEnter`, which the opener reads once the box has
 * closed. Ticking the box saves the setting and agrees in one go.
 */
import { Event } from '../../../engine/events/event'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { CheckBox } from '../../../framework/ui/widgets/toggles'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { addDisposableListener } from '../../core/util/disposables'

const setting = 'warn_ignore'

/** Asks before the player goes where others may attack him. */
export class PkWarningBox extends UIComponent {
  /** The player agreed. */
  canEnter = false
  declare check_invite: CheckBox

  /** Once ticked, nobody asks any more. */
  static get isIgnored(): boolean {
    return getGameSetValue(setting) === 1
  }

  constructor() {
    super()
    this.skinName = 'PanelWarningSkin'
  }

  override onReady(): void {
    this.tap('btn_yes', this.onYes, this)
    this.tap('btn_no', this.onNo, this)
    this.disposeArr.push(addDisposableListener(this.check_invite, Event.CHANGE, this.checkChange, this))
  }

  onYes(): void {
    // Set before the removal, since the opener reads it on exit.
    this.canEnter = true
    UI.remove(this)
  }

  onNo(): void {
    // `canEnter` stays false, which is the refusal.
    UI.remove(this)
  }

  checkChange(): void {
    // Taking the tick away neither agrees nor changes the saved setting.
    if (!this.check_invite.selected) return
    setGameSetValue(setting, 1)
    this.onYes()
  }
}
