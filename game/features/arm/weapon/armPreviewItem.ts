/*
 * Draws one mastery tier: its weapon picture, what the player needs for it, and its first prize. A
 * data update passes the tier row to the inherited showTier, then to the picture and to showNeeds,
 * and last picks between g_normal and g_sp. The picture is kept across updates and dropped on
 * exit.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getUserField } from '../../../core/player/userField'
import { statusHtml } from '../../../core/view/format'
import { setHtmlText } from '../../../core/view/richText'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import type { WeaponMasterRow } from '../../../shared/growth/rows/shenbing'
import { parsePrizes } from '../../../shared/prizes'
import { MasterTierItem } from '../../../ui/growth/masterTierItem'
import type { ArmView } from '../../../ui/items/armView'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { WeaponPicture } from '../weaponPicture'
import { gradeRows } from './grades'

export class ArmPreviewItem extends MasterTierItem {
  declare comp_hp: ArmView
  declare lbl_level: Label
  declare g_normal: DisplayObject
  declare item_awd: PropItemComp
  declare g_sp: DisplayObject
  private readonly weapon = new WeaponPicture()

  override onDataUpdate(tier: WeaponMasterRow | null): void {
    if (!tier) return
    this.showTier(tier, ArmDataManager.Instance.curArmMaster, tier.quality)
    this.weapon.show(this.comp_hp, tier.lv)
    this.showNeeds(tier)
    // Without an award, or with none parsed from it, prize is undefined and g_sp shows instead of
    // g_normal. Prizes after the first are not shown.
    const [prize] = tier.award ? parsePrizes(tier.award) : []
    this.g_normal.visible = !!prize
    this.g_sp.visible = !prize
    if (prize) this.item_awd.setProp({ ...prize })
  }

  override onExit(): void {
    this.weapon.dispose()
  }

  private showNeeds({ lv: grade, lvLImit }: WeaponMasterRow): void {
    const rows = gradeRows()
    const now = rows[getUserField('arm')]!.showLv
    const need = rows[grade]!.showLv
    // Shown levels are compared, not grade indices: at shown level 5 with 10 needed this reads
    // 5/10, and from 10 on the fixed text takes over.
    const info = now < need ? `${now}/${need}` : tr('arm@info6')
    const level = getUserField('lv')
    for (const label of [this.lbl_tiaojian, this.lbl_level]) label.text = ''
    setHtmlText(this.lbl_tiaojian, tr('arm@info7', { need, info }))
    const progress = statusHtml(`(${level}/${lvLImit})`, level >= lvLImit, true)
    setHtmlText(this.lbl_level, `${tr('arm@info9')}${progress}`)
  }
}
