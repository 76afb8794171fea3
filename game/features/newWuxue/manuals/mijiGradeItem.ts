/*
 * Draws one grade as a title picture and a nested list of its manuals. The list receives bare ids,
 * which each MijiItem looks up itself; a null row leaves the old picture and list in place.
 */
import type { Image } from '../../../../engine/ui/image'
import { Item } from '../../../../framework/ui/widgets/item'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getMijiGradeIcon } from '../../../core/items/itemKinds'
import { setListData } from '../../../ui/widgets/listData'
import { MijiItem } from './mijiItem'

/** The manuals of one grade. */
export class MijiGradeItem extends Item {
  declare img_title: Image
  declare list_weapon: List

  override onDataUpdate(row: { grade: number; info: number[] } | null): void {
    if (!row) return
    this.img_title.source = `title_miji_${getMijiGradeIcon(row.grade)}_png`
    this.list_weapon.itemRenderer = MijiItem
    setListData(this.list_weapon, row.info)
  }
}
