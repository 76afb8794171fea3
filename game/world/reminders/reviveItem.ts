/*
 * Draws one row of the revive list and turns its announcement on or off. A tap goes through the
 * boss's own subscribe, so the row need not know which kind of boss it shows. The mark changes
 * only after the server agreed, and an event then tells the others.
 */
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { Item } from '../../../framework/ui/widgets/item'
import { getRoleImage } from '../../core/view/heads'
import { BossReviveRemindPanel } from './bossReviveRemindPanel'
import type { RemindedBoss } from './reviveKinds'

/** A boss, and whether his return is to be announced. */
export class ReviveItem extends Item {
  declare img_bg: Image
  declare img_head: Image
  declare lbl_name: Label
  declare lbl_place: Label
  declare img_check: Image
  declare img_limit: Image

  override onReady(): void {
    // Both pictures lead to the same handler, for just one of them shows at a time: tellOutgrown
    // decides which.
    this.tap('img_check', this.onClick, this)
    this.tap('img_limit', this.onClick, this)
  }

  override onDataUpdate(boss: RemindedBoss | null): void {
    if (!boss) return
    const { name, lv, place, icon, cShow, isSign, tellOutgrown } = boss
    this.lbl_place.text = place
    this.lbl_name.text = `${name}(${tr('main@lv', { lv })})`
    this.img_head.source = getRoleImage(icon, 'head')!
    this.img_bg.source = `head_bg_player_${cShow}_png`
    this.img_check.source = isSign ? 'checkbtn_bag_over_png' : 'checkbtn_bag_png'
    this.img_check.visible = !tellOutgrown
    this.img_limit.visible = !!tellOutgrown
  }

  async onClick(): Promise<void> {
    // Kept in a variable because the row's data can change while the server is asked.
    const boss: RemindedBoss | null = this.data
    if (!boss) return
    if (boss.tellOutgrown) {
      boss.tellOutgrown()
      return
    }
    // The wish is not written to the boss yet: after a refusal the old mark is still right.
    const isOn = !boss.isSign
    if (!(await boss.subscribe(isOn))) return
    boss.isSign = isOn
    // The row may have gone on to another boss.
    if (this.data === boss) this.onDataUpdate(boss)
    put('boss_revive_select_change', BossReviveRemindPanel.kind)
  }
}
