/*
 * Puts a badge on the tab of a costume kind when one of its costumes can be activated or is new.
 * The answer is worked out afresh when the tab gets its data, the cached list changes or the
 * costume event comes.
 */
import { cache } from '../../../../framework/data/cache'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { TextTabItem } from '../../../ui/widgets/textTabItem'
import { asksToBeSeen, costumesOf } from './fashionLists'

/** A kind of costumes. */
export class FashionTabItem extends TextTabItem {
  declare red: RedPointView

  override onDataUpdate(kind: { name: string; text: string } | null, key: string): void {
    super.onDataUpdate(kind, key)
    this.showBadge()
  }

  override onReady(): void {
    cache.onChange('Fashion.getList', this.showBadge, this, this.disposeArr)
    this.on('user_fashion_change', this.showBadge, this)
  }

  private showBadge(): void {
    // Grade 0 is passed for the whole kind, and `own` is false, so costumes owned but made for the
    // other sex light no badge.
    this.red.visible = !!this.data && costumesOf(this.data.name, 0, false).some(asksToBeSeen)
  }
}
