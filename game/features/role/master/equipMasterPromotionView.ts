/*
 * Announces a new tier of the equipment mastery with a movie that turns the old life bar into the
 * new one. onReady draws the previous tier's bar, fills the texts and gains while their group is
 * hidden, and starts the movie through promote. reveal then swaps the bar and uncovers the group.
 * The equipment level must have risen before the view is created.
 */
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { setQualityColor } from '../../../core/view/format'
import { toChineseNumber } from '../../../core/view/wording'
import { getEquipMasterLv } from '../../../models/role/equipMaster'
import { tableRows } from '../../../models/tableRows'
import { risenRows } from '../../../ui/growth/masterRows'
import { PromotionBox } from '../../../ui/growth/promotionBox'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { type MasterBar, showMasterBar } from './masterBar'

/** A new tier of the equipment mastery. */
export class EquipMasterPromotionView extends PromotionBox {
  declare g_1: Group
  declare comp_hp: MasterBar
  declare lbl_jiangli: Label
  declare property: List
  /**
   * Read once at creation, so that onReady and reveal speak of the same tier even if the level
   * changes while the movie plays.
   */
  private readonly tier = getEquipMasterLv()

  static show(): EquipMasterPromotionView {
    return UIOpen.openBox(new EquipMasterPromotionView())
  }

  constructor() {
    super()
    this.skinName = 'ViewPromotionInterfaceSkin'
  }

  override onReady(): void {
    const { tier } = this
    this.g_1.visible = false
    // For tier 3 the bar starts as "Hp_bg_2_png", and reveal changes it to "Hp_bg_3_png".
    showMasterBar(this.comp_hp, tier - 1)
    this.lbl_jiangli.text = tr('main@unlockMaster', { lv: toChineseNumber(tier) })
    setQualityColor(this.lbl_jiangli, tier)
    this.property.itemRenderer = PropertyRowItem
    const row = tableRows.row('equip_master', tier)
    if (row) setListData(this.property, risenRows(row, tableRows.row('equip_master', tier - 1)))
    // Comes last, when the old bar and the hidden texts are in place. The same movie is named
    // again in onExit to be released, so both names must change together.
    this.promote('upgrade_blood_1_ske_json')
  }

  override onExit(): void {
    super.onExit()
    releaseFeatureRes('', ['tip_common_jinsheng_bg_2_png'], ['upgrade_blood_1_ske_json'])
  }

  /**
   * Overrides a step of PromotionBox; nothing in this class calls it. Without it the old bar would
   * stay and the gains would remain hidden.
   */
  protected override reveal(): void {
    showMasterBar(this.comp_hp, this.tier)
    this.g_1.visible = true
  }
}
