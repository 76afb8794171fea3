/*
 * Draws the rows of the idle training lists: rewards, parts of the income, and rooms. Rows get
 * their contents through onDataUpdate and leave everything as it is when the data is null. A room
 * row compares its group with two sources, the session value for the room in view and the hang id
 * for the room of the player, so the two marks can stand on different rows.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Image } from '../../../engine/ui/image'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getSessionValue } from '../../core/session/sessionValues'
import { setPaperColor } from '../../core/view/format'
import { getHangId } from '../../models/newWuxue/idle'
import type { TrainRoomRow } from '../../shared/growth/rows/groupTrainroom'
import type { IncomeMode, TrainIncome } from '../../shared/growth/trainIncome'
import { PaperPropItem } from '../../ui/items/propItem'
import { IncomeRateItem } from '../../ui/views/incomeRate'
import { setListData } from '../../ui/widgets/listData'

/** What training has brought of one thing. */
export class AudiencePropItem extends PaperPropItem {}

/**
 * The type also picks the title picture: 'lv' leads to tip_liangongfang_lv_png, so a new mode
 * needs a picture of that name.
 */
export interface IncomePart {
  type: Exclude<IncomeMode, 'all'>
  arr: TrainIncome[]
}

/** What the room gives by itself, or what the player's level adds to it. */
export class PropertyAdditionItem extends Item {
  declare img_title: Image
  declare list_1: List

  override onReady(): void {
    this.list_1.itemRenderer = IncomeRateItem
  }

  override onDataUpdate(part: IncomePart | null): void {
    if (!part) return
    this.img_title.source = `tip_liangongfang_${part.type}_png`
    setListData(this.list_1, part.arr)
  }
}

/** One of the rooms, to have a look at. */
export class SettleRoomItem extends Item {
  declare img_place: Image
  declare lbl_place: Label
  declare btn_chakan: Button
  declare img_chakanzhong: DisplayObject
  declare img_now: DisplayObject

  override onReady(): void {
    // The data is read at the time of the tap, so a row that has been given another room sends the
    // number of that one.
    this.tap(this.btn_chakan, () => put('change_settle_room', (this.data as TrainRoomRow).lv))
  }

  override onDataUpdate(room: TrainRoomRow | null): void {
    if (!room) return
    const { lv, name, quality, group } = room
    this.img_place.source = `icon_liangongfang_${lv}_png`
    this.lbl_place.text = name
    setPaperColor(this.lbl_place, quality)
    const isViewed = getSessionValue('settleGroupId') === group
    this.img_chakanzhong.visible = isViewed
    this.btn_chakan.visible = !isViewed
    // A hang id without a row in the table gives undefined, which equals no group, and the mark
    // stays hidden.
    this.img_now.visible = getConfig('group_trainroom_json', getHangId())?.group === group
  }
}
