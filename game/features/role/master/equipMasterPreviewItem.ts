/*
 * Draws one tier of the equipment mastery: the life bar it brings, its two conditions with the
 * player's progress, and its prize. showTask, which writes such a condition line, is shared with
 * the preview of the gem mastery.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getUserField } from '../../../core/player/userField'
import { colorHtml, getStatusColor } from '../../../core/view/format'
import { setHtmlText } from '../../../core/view/richText'
import { getEquipMasterLv } from '../../../models/role/equipMaster'
import { EquipSlot } from '../../../models/role/equipSlot'
import type { EquipMasterRow } from '../../../shared/growth/rows/equipMaster'
import { parsePrizes } from '../../../shared/prizes'
import { MasterTierItem } from '../../../ui/growth/masterTierItem'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { type MasterBar, showMasterBar } from './masterBar'

export class EquipMasterPreviewItem extends MasterTierItem {
  declare comp_hp: MasterBar
  declare lbl_level: Label
  declare g_normal: DisplayObject
  declare item_awd: PropItemComp
  declare g_sp: DisplayObject

  override onDataUpdate(tier: EquipMasterRow | null): void {
    if (!tier) return
    this.showTier(tier, getEquipMasterLv(), tier.lv)
    showMasterBar(this.comp_hp, tier.lv)
    // The order of the tasks in the table matters: the first is measured by the count of pieces
    // that qualify, the second by the player's level.
    const [pieces, level] = tier.task
    showTask(this.lbl_tiaojian, pieces.desc, EquipSlot.masterCount, EquipSlot.MaxPos)
    showTask(this.lbl_level, level.desc, getUserField('lv'), Math.trunc(Number(level.value)))
    // Just the first prize is shown. A tier without one switches from the normal group to the
    // special group, so exactly one of the two is visible.
    const [prize] = tier.award ? parsePrizes(tier.award) : []
    this.g_normal.visible = !!prize
    this.g_sp.visible = !prize
    if (prize) this.item_awd.setProp({ ...prize })
  }
}

/** How far the player has come with it. */
export function showTask(label: Label, desc: string, done: number, need: number): void {
  // Reaching the need exactly counts as done. With 3 of 8 the text ends in "(3/8)" in the colour
  // for unmet, and with 8 of 8 in the colour for met.
  const { text: colour } = getStatusColor(done >= need, true)
  label.text = ''
  setHtmlText(label, `${tr(desc)}${colorHtml(`(${done}/${need})`, colour)}`)
}
