/*
 * Gives a tab its two pictures according to its data: "1" takes the man's icons, and any other
 * value the woman's.
 */
import type { Image } from '../../../engine/ui/image'
import { TabItem } from '../../../framework/ui/widgets/item'

/** Men or women: the tab's data is "1" or "2". */
export class SexTabItem extends TabItem {
  declare img_up: Image
  declare img_down: Image

  override onDataUpdate(sex: string, key: string): void {
    super.onDataUpdate(sex, key)
    const sign = sex === '1' ? 'man' : 'woman'
    this.img_up.source = `icon_${sign}_up_png`
    this.img_down.source = `icon_${sign}_down_png`
  }
}
