/*
 * Draws one option of a dialogue's choice list by its translated label; an item that gets null
 * keeps the words it had.
 */
import { tr } from '../../../framework/data/locale'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { TalkOption } from '../../core/flow/talks'
import { setHtmlText } from '../../core/view/richText'

/** An answer in words. */
export class ListChooseItem extends Item {
  declare lbl_des: Label

  override onDataUpdate(option: TalkOption | null): void {
    if (option) setHtmlText(this.lbl_des, tr(option.label))
  }
}
