/*
 * Base of the list items that show one banquet table with its remaining time. A subclass says in
 * show how its kind of record is drawn; this class decides when, namely on getting ready and on
 * new data, and owns the countdown. Subclasses call showTime from show, and the countdown ends
 * when the item exits.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { FightHeadBase } from '../../../battle/heads/fightHeadBase'
import { Countdown } from '../../../core/time/countdown'
import { isOver } from '../../../core/time/gameDay'
import { timeLeft } from '../../../core/time/timeTexts'
import { disposeNull } from '../../../core/view/delays'
import { GuestKind } from '../../../shared/food'
import type { PairTable } from '../hall/table'
import type { FoodRecord } from '../records/foodRecord'

/** How the other one is known to the player. */
export const markOf = (kind?: GuestKind): string | null =>
  kind ? `tip_banquet_manage_${kind === GuestKind.friend ? 'friend' : 'guild'}_png` : null

/** A table for two that waits for its guest, and how long it does. */
export abstract class ManageItem<R extends FoodRecord> extends Item implements PairTable {
  declare img_dish_1: Image
  declare g_1: DisplayObject
  declare lbl_name_1: Label
  declare list_hp_1: List
  declare lbl_fp_1: Label
  declare img_dish_2: Image
  declare g_2: DisplayObject
  declare lbl_name_2: Label
  declare list_hp_2: List
  declare lbl_fp_2: Label
  declare cpn_goto: FightHeadBase
  declare cpn_invite: FightHeadBase
  declare g_seat_1: DisplayObject
  declare g_seat_2: DisplayObject
  declare img_person_1: Image
  declare img_person_2: Image
  declare img_seat: Image
  declare img_invite: Image
  declare img_change: Image
  declare img_manage_type: Image
  declare lbl_time: Label
  declare btn_refuse: Button
  declare btn_cancel: Button

  /**
   * At most one runs at a time; showTime replaces it and onExit ends it.
   */
  private countdown: Countdown | null = null

  protected abstract show(record: R): void

  protected get record(): R | null {
    return this.data
  }

  override onReady(): void {
    this.draw()
  }

  override onDataUpdate(): void {
    // Data may be set before the item has entered. It is not drawn then, as onReady draws whatever
    // data is there.
    if (this.isEnter) this.draw()
  }

  override onExit(): void {
    this.countdown = disposeNull(this.countdown)
  }

  private draw(): void {
    // An item without a record keeps its last look, so show can rely on getting one.
    if (this.record) this.show(this.record)
  }

  protected showTime(endTime = 0): void {
    // The old countdown must go before anything is written: an item that gets a new record would
    // otherwise have the former end time ticking into the same label, even over the text for a
    // time that is past.
    this.countdown = disposeNull(this.countdown)
    if (isOver(endTime)) this.lbl_time.text = tr('main@timePast')
    else this.countdown = new Countdown({ component: this.lbl_time, endTime, trKey: timeLeft })
  }
}
