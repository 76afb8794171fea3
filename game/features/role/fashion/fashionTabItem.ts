import type { DisplayObject } from '../../../../engine/display/displayObject'
import { cache } from '../../../../framework/data/cache'
import { TextTabItem } from '../../../ui/widgets/textTabItem'
import { asksToBeSeen, costumesOf } from './fashionLists'

/** A kind of costumes. */
export class FashionTabItem extends TextTabItem {
  declare red: DisplayObject

  override onReady(): void {
    cache.onChange('Fashion.getList', this.showBadge, this, this.disposeArr)
    this.on('user_fashion_change', this.showBadge, this)
    this.showBadge()
  }

  private showBadge(): void {
    this.red.visible = !!this.data && costumesOf(this.data.name, 0, false).some(asksToBeSeen)
  }
}
