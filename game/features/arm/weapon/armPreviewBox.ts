/*
 * Fills a popup list with one row per mastery tier: the ids come from ArmDataManager, masterRow
 * turns them into table rows, and ArmPreviewItem draws them.
 */
import type { List } from '../../../../framework/ui/widgets/lists'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import { MasterPreviewBox } from '../../../ui/growth/masterPreviewBox'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { ArmPreviewItem } from './armPreviewItem'
import { masterRow } from './grades'

/** The tiers of the weapon's mastery, down to the next one. */
export class ArmPreviewBox extends MasterPreviewBox {
  declare list_1: List

  static show(): ArmPreviewBox {
    return UIOpen.openBox(new ArmPreviewBox())
  }

  constructor() {
    super()
    this.skinName = 'PanelArmPreviewSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    const { armMasterIds, nextArmMaster } = ArmDataManager.Instance
    // nextArmMaster itself stays in, so with ids 5, 10 and 15 and a next tier of 10 the list holds
    // 5 and 10.
    const tiers = armMasterIds.filter((tier) => tier <= nextArmMaster)
    this.list_1.itemRenderer = ArmPreviewItem
    setListData(this.list_1, tiers.map(masterRow))
    this.showNewest(tiers.length)
  }
}
