/*
 * Fills a tip with a row for each of a partner's levels and scrolls to the current one. The model
 * comes as a function, so each opening reads whichever partner the view shows at that moment. The
 * items have no link to LevelTip: open() leaves the current level in a session value, and each
 * item compares its own row with it.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import type { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { setPropertyOpts } from '../../../core/attributes/propertyRows'
import { PropertySet } from '../../../core/attributes/propertySet'
import { getPositionRow } from '../../../core/player/sectPosition'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { callLaterTwice } from '../../../core/view/delays'
import type { PartnerModel } from '../../../models/partner/partnerModel'
import type { PartnerLvRow } from '../../../shared/growth/rows/partner'
import { applyPerBonus } from '../../../shared/power'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { setListData } from '../../../ui/widgets/listData'
import { tapTip } from '../../../ui/widgets/powerTip'

const rowHeight = 115
/** So many rows stand above the current one. */
const rowsBefore = 3
const current = 'cur_partner_lv'

export interface LevelTipParts extends UIComponent {
  btn_tip: Button
  g_tip: Group
  list_tip: List
}

/** What a partner gives at each of her levels; the list opens where she is now. */
export class LevelTip implements Disposable {
  private readonly handle: Disposable

  constructor(
    private readonly view: LevelTipParts,
    private readonly model: () => PartnerModel,
  ) {
    view.list_tip.itemRenderer = PartnerLevelTipItem
    this.handle = tapTip(view, view.btn_tip, view.g_tip, { onStage: true, shown: () => this.open() })
  }

  dispose(): void {
    this.handle.dispose()
  }

  private open(): void {
    const { lv, lvList } = this.model()
    const { list_tip: list } = this.view
    // Written before the list gets its data, because the items read it while they draw themselves.
    setSessionValue(current, lv)
    setListData(list, lvList)
    // The farthest the list can scroll: 20 rows in a list 600 high give 115 × 20 − 600 = 1700.
    // When all rows fit, it is 0.
    const most = Math.max(0, rowHeight * lvList.length - list.height)
    callLaterTwice(() => {
      // Level 10 scrolls to 115 × 7 = 805. Level 2 would give −115 and is raised to 0, and a level
      // near the end stops at the farthest position.
      list.scrollV = Math.max(0, Math.min(rowHeight * (lv - rowsBefore), most))
    })
  }
}

class PartnerLevelTipItem extends Item {
  declare img_bg: Image
  declare lbl_lv: Label
  declare lbl_now: Label
  declare list_pro: List

  override onReady(): void {
    this.list_pro.itemRenderer = PropertyRowItem
    this.show()
  }

  override onDataUpdate(): void {
    // Data may come before the parts of the item exist; onReady then does the drawing.
    if (this.isEnter) this.show()
  }

  private show(): void {
    const row = this.data as PartnerLvRow | null
    if (!row) return
    const isNow = row.lv === getSessionValue(current)
    this.img_bg.source = `box_partner_tip_${isNow ? 2 : 1}_png`
    this.lbl_now.visible = isNow
    this.lbl_lv.text = tr('main@lv', { lv: row.lv })
    // The bonus of the player's position is applied to the row first, so the tip lists the raised
    // values and not the bare ones from the table.
    const raised = new PropertySet(applyPerBonus(row, [getPositionRow()]))
    setListData(this.list_pro, setPropertyOpts(raised.getPropertys()))
  }
}
