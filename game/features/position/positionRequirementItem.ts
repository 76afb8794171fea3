/*
 * Draws one need of a position as an icon, a text and a bar, with a mark once it is met.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { Requirement } from './requirements'

export class PositionRequirementItem extends Item {
  declare img_icon: Image
  declare lbl_mubiao: Label
  declare prog_jindu: ProgressBar
  declare img_finish: DisplayObject

  override onDataUpdate(requirement: Requirement | null): void {
    if (!requirement) return
    const { key, value, up, info } = requirement
    this.img_icon.source = `icon_position_${key}_png`
    // `n` is the value in words and stays undefined for `lv`, which has none.
    this.lbl_mubiao.text = tr(`position@${key}`, { v: value, n: info })
    this.prog_jindu.maximum = value
    this.prog_jindu.value = up
    // The same comparison as in `countMet`: 20 of 20 is met, and so is anything beyond.
    this.img_finish.visible = up >= value
  }
}
