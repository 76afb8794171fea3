/*
 * Compares what pills gave both players, and lets either side unfold the list of pills taken. The
 * base class calls fill for both sides, which writes the power, the attribute rows and the counts.
 * After that onReady adds the tapping: the buttons and the stage go through showTip, which keeps
 * the open side and the visibility of both lists in step, so at most one list is open.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { TouchEvent } from '../../../../engine/display/touch'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { display } from '../../../../framework/runtime/display'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getItemRow } from '../../../core/items/itemTables'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { addDisposableListener } from '../../../core/util/disposables'
import type { AttributeKey } from '../../../shared/power'
import { propertyKeys } from '../../../shared/power'
import type { BagItem } from '../../../shared/userRecord'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { setListData } from '../../../ui/widgets/listData'
import { ContrastView, groundOf, type Shown, type Side, sides } from './contrastView'

/** What pills have given, and which were taken. */
export class ContrastPillView extends ContrastView {
  /** Whose list of pills lies open. */
  private open: Side | null = null

  constructor() {
    super('GrpDataContrastPillSkin')
  }

  protected override fill(side: Side, { role, powers }: Shown): void {
    // Without a record of pills the power is 0 and the attributes below read as 0, so no row is
    // left and the column counts as empty.
    const pill = typeof powers.pill === 'object' ? powers.pill : { fp: 0 }
    this.showPower(side, formatBigNumber(pill.fp))
    const rows = propertyKeys.map((key) => ({ key, num: pill[key] ?? 0 }))
    this.showRows(
      side,
      ContrastPillAttrRow,
      rows.filter(({ num }) => num > 0),
    )
    // Sorting works in place, so a copy is sorted and the player's own record keeps its order.
    const taken = [...(role.takePill ?? [])].sort((a, b) => a.cId - b.cId)
    const counts = this.part<List>('list_num', side)
    counts.itemRenderer = ContrastPillCountRow
    setListData(counts, taken)
    // Whoever took no pills has no button, and so no way to open an empty list.
    this.part<DisplayObject>('btn_pill', side).visible = taken.length > 0
  }

  override onReady(): void {
    super.onReady()
    // Nothing is open at first, so this hides both lists, whatever visibility the skin gave them.
    this.showTip(this.open)
    for (const side of sides) {
      const toggle = (event: TouchEvent) => {
        // The stage closes whatever is open.
        event.stopPropagation()
        // A tap on the open side closes it, and a tap on the other moves over in one step: with
        // side 1 open, tapping side 2 hides g_tip_1 and shows g_tip_2.
        this.showTip(this.open === side ? null : side)
      }
      this.disposeArr.push(addDisposableListener(this.part('btn_pill', side), TouchEvent.TAP, toggle))
    }
    // The stage outlives this view, so the listener has to be in disposeArr; left behind, it would
    // go on calling a view that is gone.
    this.disposeArr.push(addDisposableListener(display.stage, TouchEvent.TAP, () => this.showTip(null)))
  }

  private showTip(open: Side | null): void {
    this.open = open
    for (const side of sides) this.part<DisplayObject>('g_tip', side).visible = side === open
  }
}

class ContrastPillAttrRow extends Item {
  declare img_bg: Image
  declare lbl_type: Label
  declare list_data: List

  override onDataUpdate(row: { side: Side; key: AttributeKey; num: number } | null): void {
    if (!row) return
    const { side, key, num } = row
    this.img_bg.source = groundOf(side)
    this.lbl_type.text = `main@pill${key}`
    this.list_data.itemRenderer = PropertyRowItem
    // A list of one, so that the same renderer draws the attribute here as in the other
    // comparisons.
    setListData(this.list_data, [{ key, num }])
  }
}

class ContrastPillCountRow extends Item {
  declare lbl_type: Label
  declare lbl_num: Label

  override onDataUpdate(pill: BagItem | null): void {
    if (!pill) return
    // A pill that the item table does not know goes on with an empty name and still shows its
    // count.
    this.lbl_type.text = `${tr(getItemRow(pill.cId)?.name ?? '')}${tr('main@pillNum')}:`
    this.lbl_num.text = String(pill.num)
  }
}
