/*
 * Lists the tiers that the shared mastery model picks for the preview. They are read once, when
 * the box becomes ready, and each is drawn by a WuxueMasterPreviewItem that compares it with the
 * player's own tier.
 */
import { singleton } from '../../../../framework/runtime/singleton'
import type { List } from '../../../../framework/ui/widgets/lists'
import { WuxueMasterModel } from '../../../models/newWuxue/wuxueMasterModel'
import { MasterPreviewBox } from '../../../ui/growth/masterPreviewBox'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { WuxueMasterPreviewItem } from './wuxueMasterPreviewItem'

/** The tiers of the mastery, down to the next one. */
export class WuxueMasterPreviewBox extends MasterPreviewBox {
  declare list: List

  static show(): WuxueMasterPreviewBox {
    return UIOpen.openBox(new WuxueMasterPreviewBox())
  }

  constructor() {
    super()
    this.skinName = 'PanelWuxuePreviewSkin'
    this.addBehavior(new BGMoHuBehavior(false))
  }

  override onReady(): void {
    const tiers = singleton(WuxueMasterModel).previewList()
    this.list.itemRenderer = WuxueMasterPreviewItem
    setListData(this.list, tiers)
    // The count is passed after the list has its data, since it refers to those rows.
    this.showNewest(tiers.length)
  }
}
