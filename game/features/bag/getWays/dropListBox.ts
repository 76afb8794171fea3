/*
 * Opens a box that names one item and lists the maps belonging to a drop way. The way number
 * becomes a drop type, which picks both the icon and the maps, while the item id only supplies the
 * picture, the name and its colour. The rows are drawn by DropMissionItem, which has no link to
 * the box: it puts `close_getway_map` on the bus, and the box removes itself on hearing it.
 */
import type { Image } from '../../../../engine/ui/image'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getItemRow } from '../../../core/items/itemTables'
import { setQualityColor } from '../../../core/view/format'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { getMissionsByDrop } from '../../../world/bosses/missionBossList'
import { DropMissionItem } from './dropMissionItem'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    close_getway_map: true
  }
}

/** Ways that lead to maps, by what these are known for. */
const DropWayIds: Record<number, number | undefined> = { 33: 1, 34: 3, 35: 2, 36: 4 }

/**
 * GetWayItem asks this to choose between this box and an ordinary jump.
 */
export const isDropWay = (way: number): boolean => DropWayIds[way] !== undefined

/** The maps on which an item is found. */
export class DropListBox extends UIComponent {
  declare img_type: Image
  declare item: PropItemComp
  declare lbl_name: Label
  declare list_way: List

  static show(way: number, itemId: number): DropListBox {
    return UIOpen.openBox(new DropListBox(way, itemId))
  }

  constructor(
    private readonly way: number,
    private readonly itemId: number,
  ) {
    super()
    this.skinName = 'CommonDropSkin'
  }

  override onReady(): void {
    // Way 35 gives type 2, hence `icon_drop_type_2_png` and the maps of type 2. A way outside the
    // table falls back to type 0.
    const type = DropWayIds[this.way] ?? 0
    const row = getItemRow(this.itemId)
    this.img_type.source = `icon_drop_type_${type}_png`
    this.item.setProp({ propId: this.itemId, opts: { nameVisible: false } })
    this.lbl_name.text = row?.name ?? ''
    setQualityColor(this.lbl_name, row?.quality ?? 1, true)
    this.list_way.itemRenderer = DropMissionItem
    setListData(
      this.list_way,
      getMissionsByDrop(type).map(({ c }) => c),
    )
    this.on('close_getway_map', () => UI.remove(this))
  }
}
