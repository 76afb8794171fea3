import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { Item } from '../../../framework/ui/widgets/item'
import { getItemIcon } from '../../core/items/itemIcons'
import { formatBigNumber } from '../../core/util/bigNumber'
import { safeMultiply } from '../../shared/decimalMath'

/** What is earned of an item in a minute. */
interface IncomeRate {
  propId: number
  num?: number
  /** In place of it, where it is less than one. */
  spNum?: number
}

export class IncomeRateItem extends Item {
  declare lbl_num: Label
  declare img_cash: Image
  declare img_bg?: DisplayObject
  protected readonly hasGround: boolean = false

  override onDataUpdate(income: IncomeRate | null): void {
    if (!income) return
    const { propId, num, spNum = 0 } = income
    this.lbl_num.text =
      num == null
        ? tr('main@per10Min', { n: safeMultiply(spNum, 10) })
        : tr('main@perMin', { n: formatBigNumber(num) })
    this.img_cash.source = getItemIcon(propId)
    if (this.img_bg) this.img_bg.visible = this.hasGround
  }
}

/** The same before a ground of its own. */
export class IncomeRateBgItem extends IncomeRateItem {
  protected override readonly hasGround = true
}
