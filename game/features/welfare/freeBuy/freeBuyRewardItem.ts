import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { RewardEntry } from '../../../core/types/records'
import { PaperPropItem } from '../../../ui/items/propItem'

/** What a pack holds; a stamp tells when it was bought. */
export class FreeBuyRewardItem extends PaperPropItem {
  declare img_get: DisplayObject

  override onDataUpdate(reward: (RewardEntry & { status: number }) | null): void {
    super.onDataUpdate(reward)
    if (reward) this.img_get.visible = reward.status > 0
  }
}
