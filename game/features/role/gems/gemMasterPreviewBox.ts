import { tr } from '../../../../framework/data/locale'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getGemMasterLv, sumGemQuality } from '../../../models/gems'
import { tableRows } from '../../../models/tableRows'
import type { GemMasterRow } from '../../../shared/growth/rows/gem'
import { MasterPreviewBox } from '../../../ui/growth/masterPreviewBox'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { showTask } from '../master/equipMasterPreviewItem'
import { MasterTierItem } from '../master/masterTierItem'

class GemMasterPreviewItem extends MasterTierItem {
  override onDataUpdate(tier: GemMasterRow | null): void {
    if (!tier) return
    this.showTier(tier, getGemMasterLv(), tier.lv + 1)
    const { totalLv: v } = tier
    showTask(this.lbl_tiaojian, tr('main@gemMasterCond', { v }), sumGemQuality(), v)
  }
}

/** The tiers of the gems' own mastery. */
export class GemMasterPreviewBox extends MasterPreviewBox {
  declare list: List

  static show(): GemMasterPreviewBox {
    return UIOpen.openBox(new GemMasterPreviewBox())
  }

  constructor() {
    super()
    this.skinName = 'PanelGemPreviewSkin'
    this.addBehavior(new BGMoHuBehavior(false))
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const tiers = tableRows.ids('gem_master').slice(0, Math.max(2, getGemMasterLv() + 2))
    this.list.itemRenderer = GemMasterPreviewItem
    setListData(
      this.list,
      tiers.map((tier) => tableRows.row('gem_master', tier)),
    )
    this.showNewest(tiers.length)
  }

  override onExit(): void {
    releaseFeatureRes('', ['box_common_preview_3_png'])
  }
}
