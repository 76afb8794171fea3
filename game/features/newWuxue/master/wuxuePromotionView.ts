/*
 * Celebrates a new tier: it starts with the head in the former frame and, when reveal() runs,
 * swaps in the new one and shows grp_1. The texts and bonuses are filled before that from the
 * mastery model, which must hold the new level by the time the box is ready.
 */
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { singleton } from '../../../../framework/runtime/singleton'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getItemRow } from '../../../core/items/itemTables'
import { getUserField } from '../../../core/player/userField'
import { setQualityColor } from '../../../core/view/format'
import { type HeadView, setHeadView } from '../../../core/view/heads'
import { WuxueMasterModel } from '../../../models/newWuxue/wuxueMasterModel'
import { tableRows } from '../../../models/tableRows'
import { risenRows } from '../../../ui/growth/masterRows'
import { PromotionBox } from '../../../ui/growth/promotionBox'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { setListData } from '../../../ui/widgets/listData'

/** The frame is what this is about. */
const noCostume = [0, 0, 0]

/** A new tier of the mastery of martial arts, and its head frame. */
export class WuxuePromotionView extends PromotionBox {
  declare head: HeadView
  declare grp_1: Group
  declare lbl_name: Label
  declare lbl_lv: Label
  declare list_property: List

  constructor() {
    super()
    this.skinName = 'ViewPromotionSkin'
  }

  override onReady(): void {
    const master = singleton(WuxueMasterModel)
    const frame = getItemRow(master.headIcon().id ?? 0)
    this.grp_1.visible = false
    this.list_property.itemRenderer = PropertyRowItem
    const tier = tableRows.row('skill_master', master.lv)
    // At level 5 rows 5 and 4 are compared. At level 1 the lower row is looked up as 0 and may be
    // missing.
    if (tier) setListData(this.list_property, risenRows(tier, tableRows.row('skill_master', master.lv - 1)))
    this.showFrame(master.getLastHeadIcon().id)
    this.lbl_name.text = tr(frame?.name ?? '')
    this.lbl_lv.text = tr(tier?.title ?? '')
    // Both labels take the frame's quality, with 1 when the item is unknown.
    for (const label of [this.lbl_name, this.lbl_lv]) setQualityColor(label, frame?.quality ?? 1)
    // Started last, so that the old frame and the hidden group are in place before the movie.
    this.promote('upgrade_head_1_ske_json')
  }

  protected override reveal(): void {
    this.grp_1.visible = true
    this.showFrame(singleton(WuxueMasterModel).headIcon().id)
  }

  /**
   * When the model has no id for a frame, the default turns undefined into 0.
   */
  private showFrame(cShow = 0): void {
    setHeadView(this.head, { ...getUserField(), cShow, cardEso: 0, fashion: noCostume })
  }
}
