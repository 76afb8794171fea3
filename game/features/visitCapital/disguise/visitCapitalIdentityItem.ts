/*
 * Draws one disguise of the list: whose it is, what share it adds, and whether the player has it
 * now. `onDataUpdate` sets both marks from the visit's data; during a draw they are changed
 * through `light`, and the next data update restores them.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { type HeadView, setHeadView } from '../../../core/view/heads'
import { propertyKeys } from '../../../shared/power'
import { VisitCapitalData } from '../visit/visitCapitalData'

/** As whom one may go there, and what it is good for. */
export class VisitCapitalIdentityItem extends Item<HeadView> {
  declare lbl_des: Label
  declare lbl_num: Label
  /** The light that goes round, and the mark of whom he has. */
  declare choose: DisplayObject
  declare choose1: DisplayObject

  override onDataUpdate(entry: { buffId: number } | null): void {
    const row = entry && getConfig('visit_capital_buff_json', entry.buffId)
    if (!row) return
    // The first raised property stands for the row. The cast only serves the types, as the key may
    // be another one.
    const raised = propertyKeys.find((key) => key in (row.buff ?? {})) as 'atk' | undefined
    this.lbl_des.text = tr(raised ? 'visitCapital@up' : 'visitCapital@nullAtt')
    // The table counts in hundredths of a percent: 1500 gives 15%.
    this.lbl_num.text = raised ? `${row.buff![raised] / 100}%` : ''
    setHeadView(this.view, { uName: tr(row.name), icon: row.icon, cShow: row.cShow })
    this.choose.visible = this.choose1.visible = VisitCapitalData.Instance.actData.buff === row.id
  }

  light(on: boolean): void {
    this.choose.visible = on
    this.choose1.visible = false
  }
}
