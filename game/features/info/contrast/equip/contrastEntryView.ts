/*
 * Fills one side of a comparison with the entries of the worn pieces. Empty slots are dropped
 * first, then the summed entryFp goes to showPower and one row per position goes to showRows. Each
 * row passes its entries on to a nested list of EquipEntryItem.
 */
import type { Image } from '../../../../../engine/ui/image'
import { Item } from '../../../../../framework/ui/widgets/item'
import type { Label } from '../../../../../framework/ui/widgets/labels'
import type { List } from '../../../../../framework/ui/widgets/lists'
import { type EquipEntryData, EquipEntryItem } from '../../../../ui/details/equipEntryItem'
import { setListData } from '../../../../ui/widgets/listData'
import { ContrastView, groundOf, type Side } from '../contrastView'
import { getContrastSlots, positionName } from './slots'

/** What the worn pieces can do beside their attributes. */
export class ContrastEntryView extends ContrastView {
  constructor() {
    super('GrpDataContrastEntrySkin')
  }

  protected override fill(side: Side): void {
    const worn = getContrastSlots(side).filter((slot) => !slot.isEmpty())
    this.showPower(
      side,
      worn.reduce((sum, { propModel }) => sum + propModel!.entryFp, 0),
    )
    // isContrast is set on a copy of each entry, so the objects returned by getEntriesDatas stay
    // unmarked.
    const rows = worn.map(({ pos, propModel }) => ({
      position: pos,
      entries: propModel!.getEntriesDatas().map((entry) => ({ ...entry, isContrast: true })),
    }))
    // A piece without entries loses its row only here, after its entryFp has been counted in the
    // sum above.
    this.showRows(
      side,
      ContrastEntryPosRow,
      rows.filter(({ entries }) => entries.length),
    )
  }
}

class ContrastEntryPosRow extends Item {
  declare img_bg: Image
  declare lbl_pos: Label
  declare list_entry: List

  override onDataUpdate(row: { side: Side; position: number; entries: EquipEntryData[] } | null): void {
    if (!row) return
    this.img_bg.source = groundOf(row.side)
    this.lbl_pos.text = positionName(row.position)
    this.list_entry.itemRenderer = EquipEntryItem
    setListData(this.list_entry, row.entries)
  }
}
