/*
 * Asks the player into a guild room and, if he accepts, joins it through the guild model before
 * announcing on the event bus where he should go. The room number is stored when the box becomes
 * ready, because the tap that uses it comes later. The box removes itself at the end of go(),
 * except after a failed join, which returns early.
 */
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { singly } from '../../../core/net/requests'
import { getSessionValue } from '../../../core/session/sessionValues'
import { setForeignText } from '../../../core/view/richText'
import { joinRoom } from '../../../models/guild/guildRoom'
import { FunKey } from '../../../shared/funKey'
import { UIOpen } from '../../../ui/views/uiOpen'

export interface Invitation {
  /** The room. */
  cId: number
  /** Who asks the player to come. */
  name: string
}

/** Somebody wants the player for a brother. */
export class JinLanRoomInviteBox extends UIComponent {
  declare lbl_name: Label
  private room = 0

  static show(invitation: Invitation): void {
    UIOpen.openBox(new JinLanRoomInviteBox(), invitation)
  }

  constructor() {
    super()
    this.skinName = 'PanelJinlanYaoqingSkin'
  }

  override onReady({ cId, name }: Invitation): void {
    this.room = cId
    setForeignText(this.lbl_name, name)
    this.tap(
      'btn_go',
      singly(() => this.go()),
    )
  }

  /** It stays open when there is no place for him, or no room any more. */
  private async go(): Promise<void> {
    // With the guild feature still locked, nothing is joined or announced, yet the box closes.
    const isOpen = FunUnlockManager.i.isOpen(FunKey.guild, true)
    if (isOpen && !(await joinRoom(this.room))) return
    // With this session value set, a change of state is enough; otherwise the guild module is
    // opened with the same 'join' and room number.
    if (isOpen && getSessionValue('in_taoyuan')) put('change_taoyuan_state', 'join', this.room)
    else if (isOpen) put('goto_module', 'guild', true, 'join', this.room)
    UI.remove(this)
  }
}
