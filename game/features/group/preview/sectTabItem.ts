/*
 * Draws the tabs of the panel for choosing a sect: one kind shows a sect's icon, the other
 * switches between look and fight. Both let TabItem handle the data first and leave their own
 * parts alone when it is null.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { TabItem } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'

export class SelectGroupSectTabItem extends TabItem {
  declare img_icon_group: Image

  override onDataUpdate(sect: string | null, key: string): void {
    super.onDataUpdate(sect, key)
    if (sect) this.img_icon_group.source = `icon_menpai_${sect}_png`
  }
}

/** What a sect looks like, or how it fights. */
export type ShowType = 'common' | 'fight'

/**
 * Middle part of text keys and image names: fight gives group@show_skill and
 * icon_menpai_skill_up_png.
 */
const signs = { common: 'guise', fight: 'skill' }

export class ShowTabItem extends TabItem {
  declare lbl_show: Label
  declare img_up: Image
  declare img_down: Image

  override onDataUpdate(type: ShowType | null, key: string): void {
    super.onDataUpdate(type, key)
    if (!type) return
    this.lbl_show.text = tr(`group@show_${signs[type]}`)
    this.img_up.source = `icon_menpai_${signs[type]}_up_png`
    this.img_down.source = `icon_menpai_${signs[type]}_down_png`
  }
}
