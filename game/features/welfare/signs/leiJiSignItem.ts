/*
 * Shows one day of a sign-in list by turning the flags of its record into marks. The cell decides
 * nothing when tapped: it puts the whole record on the bus as daily_sign_click and leaves the
 * choice between signing and buying back to the listener. Touches go either to img_touch or to the
 * gift, not to both.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { put } from '../../../../framework/runtime/events'
import { Item } from '../../../../framework/ui/widgets/item'
import type { RewardEntry } from '../../../core/types/records'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { addPressScale } from '../../../ui/widgets/pressScale'
import { breathe } from '../../../ui/widgets/tweenEffects'

export interface SignDay {
  day: number
  awards: RewardEntry[]
  special: number
  isCur: boolean
  canGet: boolean
  hasGet: boolean
  /** Missed, and to be had for ingots. */
  canExtGet: boolean
}

export class LeiJiSignItem extends Item {
  declare comp_propItem: PropItemComp
  declare img_effect: DisplayObject
  declare img_keqiandao_1: DisplayObject
  declare grp_bq: DisplayObject
  declare img_signed: DisplayObject
  declare img_bq: DisplayObject
  /** Takes the touches of what can be signed, or has been. */
  declare img_touch: DisplayObject

  override onReady(): void {
    addPressScale(this.comp_propItem, this)
    // The tweens last as long as the cell; new data changes only whether the two marks are
    // visible.
    for (const mark of [this.img_keqiandao_1, this.img_effect]) this.disposeArr.push(breathe(mark, 500, 0.8))
    this.tap(this.img_touch, () => put('daily_sign_click', this.data))
  }

  override onDataUpdate(record: SignDay | null): void {
    if (!record) return
    const { awards, canGet, hasGet, canExtGet } = record
    this.comp_propItem.setProp({ ...awards[0]!, opts: { nameVisible: false } })
    this.img_effect.visible = this.img_keqiandao_1.visible = canGet
    this.grp_bq.visible = !canGet
    this.img_signed.visible = hasGet
    this.img_bq.visible = canExtGet
    this.img_touch.visible = canGet || hasGet || canExtGet
    // A day still to come has canGet, hasGet and canExtGet all false, so img_touch hides and the
    // gift answers touches. Any one of them set does the reverse.
    this.comp_propItem.touchEnabled = this.comp_propItem.touchChildren = !this.img_touch.visible
  }
}
