/*
 * Lists the training rooms, one row for each group, and closes as soon as one is chosen. The group
 * in view goes into the session value 'settleGroupId' before the box is made, because the rows
 * read it there to mark themselves. A row announces the choice on the event bus; this box only
 * closes on that event and moves no scene itself.
 */
import { getConfig } from '../../../framework/data/tables'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List } from '../../../framework/ui/widgets/lists'
import { setSessionValue } from '../../core/session/sessionValues'
import type { TrainRoomRow } from '../../shared/growth/rows/groupTrainroom'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { SettleRoomItem } from './settleItems'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The training room's scene moves to the room of this number. */
    change_settle_room: true
  }
}

/** The sect's training rooms; the one that the scene shows is marked. */
export class SettleChangeView extends UIComponent {
  static show(group: number): SettleChangeView {
    setSessionValue('settleGroupId', group)
    return UIOpen.openBox(new SettleChangeView())
  }

  declare list: List

  constructor() {
    super()
    this.skinName = 'ItemChangeLianGongFangSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    this.on('change_settle_room', () => UI.remove(this))
    this.list.itemRenderer = SettleRoomItem
    setListData(this.list, rooms())
  }
}

/** The first row of each group. */
function rooms(): TrainRoomRow[] {
  const groups = new Map<number, TrainRoomRow>()
  // A table that isn't there gives an empty list. Later rows of a group are passed over, so the
  // order of the table decides which one stands for it.
  for (const row of Object.values(getConfig('group_trainroom_json') ?? {}))
    if (!groups.has(row.group)) groups.set(row.group, row)
  return [...groups.values()]
}
