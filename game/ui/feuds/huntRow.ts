import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { disposeNull } from '../../core/view/delays'
import type { HeadView } from '../../core/view/heads'
import type { FriendRow } from '../people/friendRows'

/** Whose texts are shown: friends and the constable speak of the same things in their own words. */
export type Words = 'newfriend' | 'police'

/** A row about another player, with the skin "ItemListNewFriendSkin". Taps are its list's business. */
export class HuntRow extends Item implements FriendRow {
  declare img_bg: Image
  declare img_on_off_line: Image
  declare lbl_time: Label
  declare lbl_name: Label
  declare lbl_zhanli: Label
  declare lbl_level: Label
  declare player: HeadView
  declare img_level: Image
  declare lbl_killTimes: Label
  declare grp_linshi: UIElement
  declare lbl_countdown: Label
  declare btn_kill: Button
  declare btn_catch: Button
  declare btn_chat: Button

  /** Until when the record stands in the list. */
  private end: Disposable | null = null

  /** The former record's end no longer counts. */
  endWith(end: Disposable | null): void {
    this.end = disposeNull(this.end)
    this.end = end
  }

  override onExit(): void {
    this.endWith(null)
    super.onExit()
  }
}
