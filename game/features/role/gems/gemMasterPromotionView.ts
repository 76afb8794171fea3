/*
 * Announces a newly reached tier of the gem mastery and lists the properties that came with it.
 * Everything is filled in once in onReady from the current mastery level, so that level must
 * already be the new one when the view opens. The gains come from comparing the table rows of this
 * tier and the one before.
 */
import { tr } from '../../../../framework/data/locale'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { setQualityColor } from '../../../core/view/format'
import { toChineseNumber } from '../../../core/view/wording'
import { getGemMasterLv } from '../../../models/role/gems'
import { shownTier } from '../../../models/shownTier'
import { tableRows } from '../../../models/tableRows'
import { risenRows } from '../../../ui/growth/masterRows'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'

/** A new tier of the gems' own mastery. */
export class GemMasterPromotionView extends UIComponent {
  declare lbl_jiangli: Label
  declare property: List

  static show(): GemMasterPromotionView {
    return UIOpen.openBox(new GemMasterPromotionView())
  }

  constructor() {
    super()
    this.skinName = 'ViewPromotionGemInterfaceSkin'
  }

  override onReady(): void {
    const tier = getGemMasterLv()
    // Marks the gem tier in the shared shownTier record as soon as the view is ready, without
    // waiting for it to be closed.
    shownTier.gems.mark()
    // Text and colour both use the level plus one: level 2 is announced as tier 3. The table
    // lookups below keep the raw level.
    this.lbl_jiangli.text = tr('main@unlockMaster', { lv: toChineseNumber(tier + 1) })
    setQualityColor(this.lbl_jiangli, tier + 1)
    this.property.itemRenderer = PropertyRowItem
    const row = tableRows.row('gem_master', tier)
    // The row before may be absent, and risenRows is then given no earlier row to compare with.
    // Without a row for the tier itself the list stays unfilled.
    if (row) setListData(this.property, risenRows(row, tableRows.row('gem_master', tier - 1)))
  }

  override onExit(): void {
    releaseFeatureRes('', ['tip_common_jinsheng_bg_2_png'])
  }
}
