import type { Image } from '../../../engine/ui/image'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { TabItem } from '../../../framework/ui/widgets/item'
import { registerGlobal } from '../../core/util/registerGlobal'
import type { ViewStateEntry } from './tabHost'

/** A tab that shows as a painted thing with its name below. */
export interface PictureTab extends ViewStateEntry {
  icon_up: string
  /** Its name, as it is and while chosen. */
  tip_up: string
  tip_down: string
  redName?: string
}

/** As they are usually called. */
export const tabPictures = (icon: string, caption = icon) => ({
  icon_up: `icon_${icon}_png`,
  tip_up: `tip_${caption}_up_png`,
  tip_down: `tip_${caption}_down_png`,
})

/** Its skin is "PictureTabSkin", or what extends it. */
export class PictureTabItem extends TabItem {
  declare img_icon: Image
  declare img_up: Image
  declare img_down: Image
  declare red: RedPointView

  override onDataUpdate(tab: PictureTab | null, key: string): void {
    super.onDataUpdate(tab, key)
    if (!tab) return
    this.img_icon.source = tab.icon_up
    this.img_up.source = tab.tip_up
    this.img_down.source = tab.tip_down
    this.red.funName = tab.redName ?? ''
  }
}
registerGlobal('PictureTabItem', PictureTabItem)
