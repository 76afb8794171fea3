import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Label } from '../../../../engine/text/label'
import type { Image } from '../../../../engine/ui/image'
import { Item } from '../../../../framework/ui/widgets/item'
import { getItemIcon } from '../../../core/items/itemIcons'
import { setImageSource } from '../../../core/view/layout'
import type { EquipPropModel } from '../../../models/role/equipPropModel'

/** One of the things in a box. */
export interface Choice {
  propId: number
  num: number
  quality: number
  piece?: EquipPropModel
  /** Than what the player wears there. */
  isBetter?: boolean
}

export class BoxChoiceItem extends Item {
  declare img: Image
  declare quality: Image
  declare lbl_num: Label
  declare choose: DisplayObject

  override onDataUpdate(choice: Choice | null): void {
    if (!choice) return
    setImageSource(this.img, getItemIcon(choice.propId), true)
    this.quality.source = `box_bg_${choice.quality}_png`
    this.lbl_num.text = String(choice.num)
  }

  mark(chosen: Choice): void {
    this.choose.visible = (this.data as Choice).propId === chosen.propId
  }
}

/** A piece of equipment, marked when it is better than what the player wears. */
export class EquipChoiceItem extends BoxChoiceItem {
  declare img_up: Image

  override onDataUpdate(choice: Choice | null): void {
    super.onDataUpdate(choice)
    this.img_up.visible = !!choice?.isBetter
  }
}
