import type { Image } from '../../../../engine/ui/image'
import { TabItem } from '../../../../framework/ui/widgets/item'

export class SelectGroupSectTabItem extends TabItem {
  declare img_icon_group: Image

  override onDataUpdate(sect: string, key: string): void {
    super.onDataUpdate(sect, key)
    this.img_icon_group.source = `icon_menpai_${sect}_png`
  }
}

/** What a sect looks like, or how it fights. */
export type ShowType = 'common' | 'fight'

const signs = { common: 'guise', fight: 'skill' }

export class ShowTabItem extends TabItem {
  declare img_up: Image
  declare img_down: Image

  override onDataUpdate(type: ShowType, key: string): void {
    super.onDataUpdate(type, key)
    this.img_up.source = `icon_menpai_${signs[type]}_up_png`
    this.img_down.source = `icon_menpai_${signs[type]}_down_png`
  }
}
