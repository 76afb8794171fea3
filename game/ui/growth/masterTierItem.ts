/*
 * Fills one entry of a row of tiers by comparing the tier's level with the level reached, which
 * decides the marks, the background and the colour of the bonus rows.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Image } from '../../../engine/ui/image'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { BROWN, DEEP_GREEN } from '../../core/view/colours'
import { setPaperColor } from '../../core/view/format'
import { PropertyRowItem } from '../items/propertyRowItem'
import { setListData } from '../widgets/listData'
import { bonusRows } from './masterRows'

/** A tier of a mastery beside the others: what it gives, and what it asks of those who have not reached it. */
export abstract class MasterTierItem extends Item {
  declare img_bg: Image
  declare icon_current: DisplayObject
  declare img_finsh: DisplayObject
  declare lbl_name: Label
  declare list_shuxing: List
  declare g_jinsheng: DisplayObject
  declare lbl_tiaojian: Label

  protected showTier(tier: { lv: number; name: string }, reached: number, quality: number): void {
    // With level 3 reached, tier 2 is reached but not current, tier 3 is both, and tier 4 is
    // neither and shows its demands instead of the finished mark.
    const isReached = reached >= tier.lv
    const isCurrent = reached === tier.lv
    this.lbl_name.text = tier.name
    setPaperColor(this.lbl_name, quality)
    this.img_finsh.visible = isReached
    this.g_jinsheng.visible = !isReached
    this.icon_current.visible = isCurrent
    this.img_bg.source = `box_common_preview_${isCurrent ? 3 : 4}_png`
    // One list serves both cases; only the text colour tells bonuses already held from those still
    // to come.
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, bonusRows(tier, isReached ? BROWN : DEEP_GREEN))
  }
}
