import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { Countdown } from '../../core/time/countdown'
import type { CommonRoleComp } from '../../ui/people/commonRoleComp'
import { setListData } from '../../ui/widgets/listData'
import { giftOf, offersOf } from './offers'
import { TimePushGiftItem } from './timePushGiftItem'

/** The character in its middle has always been there, and others may listen for it. */
export const GROUP_OVER = 'TIMEPUSHGIFT_\bOVER'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** Nothing of a group can be bought any more. */
    [GROUP_OVER]: true
  }
}

/** Who sells it; the row of the people's table. */
const SELLER = 143

/** A page: somebody sells a group of packs until a certain time. */
export class TimePushGroupItem extends Item {
  declare list_libao: List
  declare cop_role_32: CommonRoleComp
  declare lbl_time: Label
  declare lbl_des: Label
  declare lbl_name: Label
  private _tick: Disposable[] = []

  override onReady(): void {
    this.list_libao.itemRenderer = TimePushGiftItem
    this.cop_role_32.setRoleData({ icon: SELLER })
  }

  override onExit(): void {
    this._tick = dispose(this._tick)
  }

  override onDataUpdate(group: number | null): void {
    if (!group) return
    const offers = offersOf(group)
    setListData(this.list_libao, offers)
    const [first] = offers
    const gift = first && giftOf(first.id)
    this.lbl_des.text = gift?.NPCtalk ?? ''
    this.lbl_name.text = gift?.desc ?? ''
    dispose(this._tick)
    const complete = () => put(GROUP_OVER)
    const { lbl_time: component } = this
    this._tick = [new Countdown({ component, endTime: first?.ext, isAct: true, complete })]
  }
}
