/*
 * Presents a dish that was just taken off the fire, with its picture, name, cook, power and
 * properties. It is opened with the dish as it was in the pot, completes that from the list of
 * cooked dishes, and draws everything once through a borrowed record. Closing it puts
 * evts_cook_done on the bus.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { getCookedList } from '../../../models/food'
import type { CookingDish } from '../../../shared/food'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { CookingRecord } from '../records/cookingRecord'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    evts_cook_done: true
  }
}

/** What has come off the fire. */
export class CookFinishView extends UIComponent {
  declare img_food: Image
  declare lbl_foodNa: Label
  declare lbl_zhanli: Label
  declare list_shuxing: List
  declare lbl_npcNa: Label

  static show(cook: CookingDish): CookFinishView {
    return UIOpen.openBox(new CookFinishView(cook))
  }

  constructor(private readonly cook: CookingDish) {
    super()
    this.name = 'CookFinishView'
    this.skinName = 'ViewCookFinishSkin'
  }

  override onReady(): void {
    // Taken off in the very second when it was done, its kind is told with the dish only.
    const { fId, hp } = getCookedList().find(({ id }) => id === this.cook.id) ?? this.cook
    // The cooked dish lends its fId and hp, all else comes from the pot. If it is not in the list
    // yet, both are the pot's own values.
    const record = CookingRecord.create({ ...this.cook, fId, hp })
    this.img_food.source = record.bigIcon
    // Sets the name upright, one character to a line: "abc" becomes a, b and c below each other.
    this.lbl_foodNa.text = [...record.name].join('\n')
    this.lbl_npcNa.text = tr('cook@redFace') + record.npcName
    this.lbl_zhanli.text = formatBigNumber(record.power)
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, record.getPowerPropertys())
    // Comes last, as the properties too are read from the record.
    CookingRecord.recyle(record)
  }

  override onExit(): void {
    put('evts_cook_done')
  }
}
