import type { Image } from '../../../engine/ui/image'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { TabItem } from '../../../framework/ui/widgets/item'
import type { ViewStateEntry } from './tabHost'

/** A small tab with a picture for each of its states. */
export interface IconTab extends ViewStateEntry {
  icon_up: string
  icon_down: string
  redName: string
}

/** Its skin is "IconTabSkin". */
export class IconTabItem extends TabItem {
  declare img_up: Image
  declare img_down: Image
  declare red: RedPointView

  override onDataUpdate(tab: IconTab | null): void {
    if (!tab) return
    this.img_up.source = tab.icon_up
    this.img_down.source = tab.icon_down
    this.red.funName = tab.redName
  }
}
