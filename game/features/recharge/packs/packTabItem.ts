/*
 * Shows one pack tab from the data it is given: two pictures and the red dot's function name; a
 * null update leaves the tab as it was.
 */
import type { Image } from '../../../../engine/ui/image'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { TabItem } from '../../../../framework/ui/widgets/item'

/** Day, week or month. */
export class PackTabItem extends TabItem {
  declare img_up: Image
  declare img_down: Image
  declare red: RedPointView

  override onDataUpdate(tab: { icon_up: string; icon_down: string; redName: string } | null): void {
    if (!tab) return
    this.img_up.source = tab.icon_up
    this.img_down.source = tab.icon_down
    this.red.funName = tab.redName
  }
}
