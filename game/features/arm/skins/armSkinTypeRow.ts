/*
 * Shows one group of skins: a picture and a title for the type, and a list with a cell for each
 * skin id. ArmSkinView makes the row objects, pairing a type with its ids.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { toChineseNumber } from '../../../core/view/wording'
import { setListData } from '../../../ui/widgets/listData'
import { ArmSkinItem } from './armSkinItem'

/** Skins that are mended with the same things. */
export class ArmSkinTypeRow extends Item {
  declare img_type: Image
  declare lbl_type: Label
  declare list_weapon: List

  override onDataUpdate(row: { type: number; ids: number[] } | null): void {
    if (!row) return
    this.img_type.source = `img_arm_god_type_${row.type}_png`
    this.lbl_type.text = tr('arm@skinType', { v: toChineseNumber(row.type) })
    // Set before the data, so that the ids are drawn by ArmSkinItem from the start.
    this.list_weapon.itemRenderer = ArmSkinItem
    setListData(this.list_weapon, row.ids)
  }
}
