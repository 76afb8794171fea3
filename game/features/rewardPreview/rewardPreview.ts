/*
 * Opens a box with one list of reward bands. The bands are loaded before the box opens, since
 * onReady reads them at once.
 */
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List } from '../../../framework/ui/widgets/lists'
import { UIOpen } from '../../ui/views/uiOpen'
import { bandsOf, loadBands, RewardPreviewItem, showBands } from './bands'

/** What first disciples' rivals are rewarded with, in a single list. */
export class RewardPreview extends UIComponent {
  declare list_reward: List

  static async show(kind: string): Promise<RewardPreview> {
    if (kind === 'group_bro') await loadBands(kind)
    return UIOpen.openBox(new RewardPreview(), kind)
  }

  constructor() {
    super()
    this.skinName = 'PanelCommonRewardpreviewSkin'
  }

  override onReady(kind: string): void {
    // Kinds other than 'group_bro' load nothing and leave the list empty.
    showBands(this.list_reward, RewardPreviewItem, kind === 'group_bro' ? bandsOf(kind) : [])
  }
}
