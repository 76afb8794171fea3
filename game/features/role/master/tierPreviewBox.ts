/*
 * The common base of the boxes that preview mastery tiers. A subclass supplies the skin, the
 * table, the number of tiers and the item class; onReady loads the rows, cuts them to that number
 * and asks for the newest to be shown.
 */
import type { List } from '../../../../framework/ui/widgets/lists'
import { tableRows } from '../../../models/tableRows'
import { MasterPreviewBox } from '../../../ui/growth/masterPreviewBox'
import type { MasterTierItem } from '../../../ui/growth/masterTierItem'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { setListData } from '../../../ui/widgets/listData'

/** Where a mastery's tiers stand, how many of them are shown, and by what. */
interface Tiers {
  table: 'equip_master' | 'gem_master'
  /**
   * May be larger than the table; onReady copes with that.
   */
  count: number
  Row: new () => MasterTierItem
}

export abstract class TierPreviewBox extends MasterPreviewBox {
  declare list: List

  constructor(
    skinName: string,
    private readonly tiers: Tiers,
  ) {
    super()
    this.skinName = skinName
    this.addBehavior(new BGMoHuBehavior(false))
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const { table, count, Row } = this.tiers
    const rows = tableRows.ids(table).map((tier) => tableRows.row(table, tier))
    this.list.itemRenderer = Row
    // Takes rows from the front, so the ids must come in order of tier. With count 5 and a table
    // of 4 rows, all 4 are listed and showNewest gets 4, not a row that does not exist.
    setListData(this.list, rows.slice(0, count))
    this.showNewest(Math.min(count, rows.length))
  }

  override onExit(): void {
    releaseFeatureRes('', ['box_common_preview_3_png'])
  }
}
