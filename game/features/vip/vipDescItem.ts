import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { setHtmlText } from '../../core/view/richText'

const NEW = '{new}'

/** A line of what a level may do; what the level before could not is marked. */
export class VipDescItem extends Item {
  declare lbl: Label

  override onDataUpdate(line: string | null): void {
    if (line === null) return
    this.currentState = line.includes(NEW) ? 'new' : 'now'
    setHtmlText(this.lbl, line.replace(NEW, ''))
  }
}
