import type { Image } from '../../../engine/ui/image'
import { TabItem } from '../../../framework/ui/widgets/item'

/** A tab of lists of other players, by whom it lists: its pictures are named so. */
export class KillerTabItem extends TabItem {
  declare img_icon: Image
  declare img_tabup: Image
  declare img_tabdown: Image

  override onDataUpdate(entry: { name: string } | null, key: string): void {
    super.onDataUpdate(entry, key)
    if (!entry) return
    this.img_icon.source = `icon_${entry.name}_png`
    this.img_tabup.source = `tab_${entry.name}_up_png`
    this.img_tabdown.source = `tab_${entry.name}_down_png`
  }
}
