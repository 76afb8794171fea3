/*
 * Shows the player's head, name, level, power and two amounts, and keeps them current. onReady
 * picks the head and fills the labels, then leaves the rest to events: a change of the player's
 * values runs refresh, and a change of module runs makeRoom, which hides the whole view under some
 * modules.
 */
import type { Label } from '../../engine/text/label'
import type { Image } from '../../engine/ui/image'
import { tr } from '../../framework/data/locale'
import { singleton } from '../../framework/runtime/singleton'
import { UIComponent } from '../../framework/ui/uiComponent'
import { getUserField } from '../core/player/userField'
import { UserInfoService } from '../core/player/userInfoService'
import { ModuleBehavior } from '../ui/views/moduleBehavior'

const busy = new Set(['wb', 'equip', 'skill', 'arm', 'dailyBossPanel', 'myHome'])
const looks = { man: 2, woman: 4 }

/** Who the player is and what they own, at the top of the screen. */
export class ProfileView extends UIComponent {
  declare img_head: Image
  declare lbl_name: Label
  declare lbl_lv: Label
  declare lbl_power: Label
  declare lbl_sc: Label
  declare lbl_gc: Label

  constructor() {
    super()
    this.touchEnabled = false
    this.skinName = 'ProfileViewSkin'
  }

  override onReady(): void {
    const isMan = getUserField('sex') === 1
    // Sex 1 gives role_head_2_png, any other value role_head_4_png. No event repeats this choice.
    this.img_head.source = `role_head_${isMan ? looks.man : looks.woman}_png`
    for (const event of ['user_lv_change', 'user_sc_change', 'user_gc_change', 'user_fp_change'])
      this.on(event, this.refresh, this)
    this.refresh()
    // The event tells only of later changes, so makeRoom is also called once by hand for the
    // module that stands already.
    this.on('cur_module_change', this.makeRoom, this)
    this.makeRoom()
  }

  /** Fights have a bar of their own there, and great panels need the whole screen. */
  private makeRoom(): void {
    this.visible = !busy.has(ModuleBehavior.getCurModule())
  }

  private refresh(): void {
    const user = singleton(UserInfoService)
    this.lbl_name.text = user.name
    this.lbl_lv.text = tr('common@lv', { lv: getUserField('lv') })
    this.lbl_power.text = String(getUserField('fp'))
    this.lbl_sc.text = user.formatSc
    this.lbl_gc.text = user.formatGc
  }
}
