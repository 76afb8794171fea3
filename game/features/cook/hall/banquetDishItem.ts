/*
 * Draws one dish in the list from which the player picks what he brings to a table. DishChoice
 * makes the rows and decides which is chosen; the item only borrows a CookedDish record to work
 * out name, picture, power and properties.
 */
import type { Image } from '../../../../engine/ui/image'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { setPaperColor } from '../../../core/view/format'
import type { CookedDish as Dish } from '../../../shared/food'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { setListData } from '../../../ui/widgets/listData'
import { CookedDish } from '../records/cookedDish'

/**
 * Made anew by DishChoice at each redraw, so the mark of choice moves when the list is set again.
 */
export interface OfferedDish {
  dish: Dish
  isChosen: boolean
}

/** A dish that the player may bring to a table. */
export class BanquetDishItem extends Item {
  declare lbl_name: Label
  declare img_dish: Image
  declare lbl_fp: Label
  declare list_shuxing: List
  declare img_select: Image

  override onDataUpdate(offered: OfferedDish | null): void {
    if (!offered) return
    const record = CookedDish.create(offered.dish)
    this.lbl_name.text = record.name
    setPaperColor(this.lbl_name, record.quality)
    this.img_dish.source = record.bigIcon
    this.lbl_fp.text = formatBigNumber(record.power)
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, record.getPowerPropertys())
    this.img_select.visible = offered.isChosen
    // The record goes back only after the last value has been read from it.
    CookedDish.recyle(record)
  }
}
