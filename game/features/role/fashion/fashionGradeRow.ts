/*
 * Shows a grade's icon above its costumes, handing each costume to a FashionItem through the list.
 */
import type { Image } from '../../../../engine/ui/image'
import { Item } from '../../../../framework/ui/widgets/item'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { FashionModel } from '../../../models/role/fashionModel'
import { setListData } from '../../../ui/widgets/listData'
import { FashionItem } from './fashionItem'

/** The costumes of one grade. */
export class FashionGradeRow extends Item {
  declare img_grade: Image
  declare list: List

  override onDataUpdate(row: { grade: number; costumes: FashionModel[] } | null): void {
    // Without data the row keeps its former look; the renderer is set before the list gets its
    // costumes.
    if (!row) return
    this.img_grade.source = `icon_fashion_type_${row.grade}_png`
    this.list.itemRenderer = FashionItem
    setListData(this.list, row.costumes, { maxNum: 2 })
  }
}
