/*
 * Draws a table of the public hall and handles taps on its two seats. The free seat leads to
 * goToTable, which opens the panel for joining if the player has a fitting dish, and the host's
 * seat opens a look at him. The data may come before the item is ready, so both onReady and
 * onDataUpdate draw through show.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { FightHeadBase } from '../../../battle/heads/fightHeadBase'
import type { Banquet } from '../../../shared/food'
import { CommonLookBox } from '../../../ui/people/lookBox'
import { pulse } from '../../../ui/widgets/tweenEffects'
import type { BanquetInvite } from '../records/banquetInvite'
import { freeDishes } from './dishChoice'
import { GoBanquetPanel } from './goBanquetPanel'
import { BREATH, seat, serve, served } from './table'

/**
 * Picked by the sort of the record: 1 is a friend, 2 a guild mate, while 0 and 3 have no mark.
 */
const marks = ['', 'tip_banquet_friend_png', 'tip_banquet_guild_png', '']

/** Whoever has a dish of the same kind may sit down. */
export function goToTable(banquet: Banquet): void {
  // Kinds are compared by fId, and a dish that is already on offer does not count as free.
  if (freeDishes(banquet.fId).length) GoBanquetPanel.show(banquet)
  else tooltipTR('cook@noFoodGoBanquet')
}

/** A table in the hall: its host, his dish, and the free seat. */
export class BanquetToEatItem extends Item {
  declare img_dish_2: Image
  declare g_2: DisplayObject
  declare lbl_name_2: Label
  declare list_hp_2: List
  declare lbl_fp_2: Label
  declare cpn_invite: FightHeadBase
  declare g_seat_1: DisplayObject
  declare g_seat_2: DisplayObject
  declare img_seat: Image
  declare img_type: Image

  override onReady(): void {
    this.disposeArr.push(pulse(this.img_seat, BREATH))
    // The banquet is looked up at the tap and not now, because the item may have been given
    // another table by then.
    this.tap(this.g_seat_1, () => goToTable(this.banquet))
    this.tap(this.g_seat_2, () => {
      const { user, uId } = this.banquet
      // The uId stands after the spread, so the banquet's own value holds whatever the card says.
      void CommonLookBox.show(
        { ...user, uId } as Parameters<typeof CommonLookBox.show>[0],
        'look',
        this.g_seat_2,
      )
    })
    this.show()
  }

  override onDataUpdate(): void {
    // Before the item is ready its data only waits; onReady draws it.
    if (this.isEnter) this.show()
  }

  private get banquet(): Banquet {
    return (this.data as BanquetInvite).data
  }

  private show(): void {
    const record = this.data as BanquetInvite | null
    if (!record) return
    serve(this, 2, served(record))
    seat(this.cpn_invite, record.data.user)
    // An empty name becomes null, which also takes away the mark of the table shown here before.
    this.img_type.source = marks[record.sort] || null
  }
}
