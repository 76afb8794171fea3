/*
 * Lists the pieces that can go on one position and closes once a row has announced a choice.
 * onReady keeps the position, subscribes to changes of possessions, equipment and level, and draws
 * the list; later changes run the same refresh.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { List } from '../../../../framework/ui/widgets/lists'
import { EquipSlot } from '../../../models/role/equipSlot'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { followPossessions } from '../../../ui/views/followPossessions'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { EquipChangeItem } from './equipChangeItem'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** Something has been chosen. */
    CLOSE_EQUIP_CHANGE_VIEW: true
  }
}

/** All pieces for one position. */
export class EquipChangeView extends UIComponent {
  declare list_equip: List
  declare lbl_tip: DisplayObject
  /**
   * Replaced in onReady before the first refresh, which looks up its slot by this number.
   */
  private position = 1

  static show(position: number): EquipChangeView {
    return UIOpen.openBox(new EquipChangeView(), position)
  }

  constructor() {
    super()
    this.skinName = 'PanelEquipChangeSkin'
    this.addBehavior(new BGMoHuBehavior(false))
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(position: number): void {
    this.position = position
    this.list_equip.itemRenderer = EquipChangeItem
    // The rows put this event after a piece has been put on; they hold no reference to the view.
    this.on('CLOSE_EQUIP_CHANGE_VIEW', () => UI.remove(this))
    // The level counts too, because each row compares it with what its piece requires.
    followPossessions(this, this.refresh, ['Equip.getList'], 'user_equip_change', 'user_lv_change')
    this.refresh()
  }

  private refresh(): void {
    const pieces = EquipSlot.get(this.position).getCanEqupiList(false)
    setListData(this.list_equip, pieces, { smartScrollVisible: true })
    // The tip stands in for an empty list.
    this.lbl_tip.visible = !pieces.length
  }
}
