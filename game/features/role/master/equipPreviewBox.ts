import type { List } from '../../../../framework/ui/widgets/lists'
import { getEquipMasterLv } from '../../../models/equipMaster'
import { tableRows } from '../../../models/tableRows'
import { MasterPreviewBox } from '../../../ui/growth/masterPreviewBox'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { EquipMasterPreviewItem } from './equipMasterPreviewItem'

/** The tiers of the equipment mastery, down to the next one. */
export class EquipPreviewBox extends MasterPreviewBox {
  declare list: List

  static show(): EquipPreviewBox {
    return UIOpen.openBox(new EquipPreviewBox())
  }

  constructor() {
    super()
    this.skinName = 'PanelEquipPreviewSkin'
    this.addBehavior(new BGMoHuBehavior(false))
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const tiers = tableRows.ids('equip_master').slice(0, getEquipMasterLv() + 1)
    this.list.itemRenderer = EquipMasterPreviewItem
    setListData(
      this.list,
      tiers.map((tier) => tableRows.row('equip_master', tier)),
    )
    this.showNewest(tiers.length)
  }

  override onExit(): void {
    releaseFeatureRes('', ['box_common_preview_3_png'])
  }
}
