/*
 * Shows one currency amount as an icon and a shortened number, for lists whose rows are awards.
 */
import type { Image } from '../../../engine/ui/image'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../core/items/itemIcons'
import { formatBigNumber } from '../../core/util/bigNumber'
import type { AwardRow } from '../../shared/tables'

/** An amount of a currency in a list. */
export class CoinListItem extends Item {
  declare img_icon: Image
  declare lbl_cash: Label

  override onDataUpdate(amount: AwardRow | null): void {
    // A row without data is left as it was, so an earlier icon and number stay until new data
    // comes.
    if (!amount) return
    this.img_icon.source = getItemIcon(amount.propId)
    this.lbl_cash.text = formatBigNumber(amount.num)
  }
}
