/*
 * Shows the tiers of the gem mastery as a list, with the player's progress towards them. The box
 * works out how many tiers to show and leaves loading and scrolling to TierPreviewBox, which draws
 * them with the item class passed to it.
 */
import { tr } from '../../../../framework/data/locale'
import { getGemMasterLv, sumGemQuality } from '../../../models/role/gems'
import type { GemMasterRow } from '../../../shared/growth/rows/gem'
import { MasterTierItem } from '../../../ui/growth/masterTierItem'
import { UIOpen } from '../../../ui/views/uiOpen'
import { showTask } from '../master/equipMasterPreviewItem'
import { TierPreviewBox } from '../master/tierPreviewBox'

class GemMasterPreviewItem extends MasterTierItem {
  override onDataUpdate(tier: GemMasterRow | null): void {
    if (!tier) return
    // The number shown is one above the row's own lv, so lv 0 reads as tier 1; the promotion view
    // counts the same way.
    this.showTier(tier, getGemMasterLv(), tier.lv + 1)
    const { totalLv: v } = tier
    showTask(this.lbl_tiaojian, tr('main@gemMasterCond', { v }), sumGemQuality(), v)
  }
}

/** The tiers of the gems' own mastery. */
export class GemMasterPreviewBox extends TierPreviewBox {
  static show(): GemMasterPreviewBox {
    return UIOpen.openBox(new GemMasterPreviewBox())
  }

  constructor() {
    // Two rows at least: level 0 gives 2 and level 3 gives 5. TierPreviewBox cuts this down when
    // the table is shorter.
    const count = Math.max(2, getGemMasterLv() + 2)
    super('PanelGemPreviewSkin', { table: 'gem_master', count, Row: GemMasterPreviewItem })
  }
}
