/*
 * Shows one attribute row of a treasure, and beside the value the part that comes from mastery.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { formatPropertyValue, type PropertyRowData } from '../../../core/attributes/propertyRows'
import { setShownInLayout } from '../../../core/view/layout'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'

interface BookAttribute extends PropertyRowData {
  /** What the weapon's mastery adds, where it is told apart. */
  add?: number
}

/** An attribute of a treasure. */
export class ArmBookAttrItem extends PropertyRowItem {
  declare g_add: Group
  declare lbl_icon_add: Label

  override onDataUpdate(row: BookAttribute | null, key: string): void {
    super.onDataUpdate(row, key)
    if (!row) return
    // A missing add and an add of 0 both hide the group and take up no room; the label then keeps
    // its old text unseen.
    setShownInLayout(this.g_add, !!row.add)
    if (row.add) this.lbl_icon_add.text = formatPropertyValue(row.add, false, row.key, true)
  }
}
