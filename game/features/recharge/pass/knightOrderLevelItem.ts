import { Item } from '../../../../framework/ui/widgets/item'
import type { KnightLevelRow } from '../../../shared/growth/rows/knightOrder'
import { fillKnightOrderRow, type KnightOrderRowView } from '../../../ui/items/knightOrderRow'

export class KnightOrderLevelItem extends Item<KnightOrderRowView> {
  /** Which way the list went last. */
  static isGoingUp = false

  override onDataUpdate(row: KnightLevelRow | null): void {
    if (!row) return
    fillKnightOrderRow(this.view, row)
    // The bar of the row above reaches into this one.
    if (KnightOrderLevelItem.isGoingUp) this.parent?.setChildIndex(this, 0)
  }
}
