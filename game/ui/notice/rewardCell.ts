/*
 * Fills a list cell with the icon, the quality background and the shortened count of one reward.
 */
import type { Image } from '../../../engine/ui/image'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { formatBigNumber } from '../../core/util/bigNumber'
import type { AwardRow } from '../../shared/tables'

/** An item and how many of it, for boxes that only tell what was won. */
export class RewardCell extends Item {
  declare img_bg: Image
  declare img_icon: Image
  declare lbl_num: Label

  override onDataUpdate(reward: AwardRow | null): void {
    // Without data the cell keeps what it showed before.
    if (!reward) return
    // The quality picks the background: 4 gives 'box_bg_4_png'. An item without a row or quality
    // counts as 1.
    this.img_bg.source = `box_bg_${getItemRow(reward.propId)?.quality ?? 1}_png`
    this.img_icon.source = getItemIcon(reward.propId)
    this.lbl_num.text = formatBigNumber(reward.num)
  }
}
