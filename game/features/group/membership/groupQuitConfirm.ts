import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { closeTalk } from '../../../ui/talk/talkPanel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'

/** Asks whether the player really wants to leave his sect, and what that costs him. */
export class GroupQuitConfirm extends UIComponent {
  declare rect: UIComponent
  declare btn_yes: Button
  declare btn_no: Button

  static show(): GroupQuitConfirm {
    return UIOpen.openBox(new GroupQuitConfirm())
  }

  constructor() {
    super()
    this.skinName = 'PanelQuitSkin'
  }

  override onReady(): void {
    for (const exit of [this.rect, this.btn_no]) this.tap(exit, () => UI.remove(this))
    this.tap(this.btn_yes, () => this.quit())
    // Also where the answer was lost, or the player has left in another window.
    this.on('user_group_change', () => UI.remove(this))
  }

  private readonly quit = singly(async () => {
    if (!isReply(await socketRequest('gp.c', { gId: getUserField('group') }))) return
    tellSuccess('group@LeaveGroupSuccess')
    UI.remove(this)
    closeTalk()
  })
}
