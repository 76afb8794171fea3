/*
 * Draws one gem of a list of exchange targets from nothing but its id: icon, name and quality
 * colour. The name is switched off in the icon because the row has a label of its own for it.
 */
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemRow } from '../../../core/items/itemTables'
import { setQualityColor } from '../../../core/view/format'
import type { PropItemComp } from '../../../ui/items/propItemComp'

/** A gem that the chosen one can be exchanged for. */
export class GemTargetItem extends Item {
  declare zb: PropItemComp
  declare lbl_name: Label

  override onDataUpdate(gem: number | null): void {
    // Null and 0 both leave the row as it was last drawn.
    if (!gem) return
    const item = getItemRow(gem)
    this.zb.setProp({ propId: gem, opts: { nameVisible: false } })
    this.lbl_name.text = item?.name ?? ''
    setQualityColor(this.lbl_name, item?.quality ?? 1)
  }
}
