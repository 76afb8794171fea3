/*
 * Draws one waiting dish with the health it would give, and eats it on a tap. It doesn't take
 * itself off the list: after a good answer it puts `refresh_food_bag`, and the page that holds it
 * loads and lists everything anew.
 */
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import { put } from '../../../../framework/runtime/events'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getItemRow } from '../../../core/items/itemTables'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { getPositionRow } from '../../../core/player/sectPosition'
import { setQualityColor } from '../../../core/view/format'
import type { CookedDish } from '../../../shared/food'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { setListData } from '../../../ui/widgets/listData'

/** A dish that waits to be eaten. */
export class DishItem extends Item {
  declare lbl_name: Label
  declare img_dish: Image
  declare list_hp: List

  override onReady(): void {
    this.tap(
      'btn_use',
      singly(() => this.eat()),
    )
  }

  override onDataUpdate(dish: CookedDish | null): void {
    // Leads from the dish to its item's id. A missing dish, table entry or item ends in the return
    // below, and the cell keeps what it showed.
    const food = dish && getConfig<number | null>('cook_private_banquet_json', `${dish.fId}.food`)
    const row = food && getItemRow(food)
    if (!row) return
    this.lbl_name.text = row.name
    setQualityColor(this.lbl_name, row.quality, true)
    this.img_dish.source = `item_dish_${food}_png`
    this.list_hp.itemRenderer = PropertyRowItem
    // The position's percentage is included: 100 health with 4 percent gives 104, rounded down.
    const hp = Math.floor((dish.hp * ((getPositionRow().hpPer ?? 0) + 100)) / 100)
    setListData(this.list_hp, [{ key: 'hp', num: hp }])
  }

  private async eat(): Promise<void> {
    const { id }: CookedDish = this.data
    // After a failed request nothing is put, so the page isn't loaded again for it.
    if (isReply(await paidRequest('food.d', { id }))) put('refresh_food_bag')
  }
}
