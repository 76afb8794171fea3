/*
 * List cells that draw an item record and open its details on a tap. A record passes through
 * `wrapEquipPropData`, which turns equipment rewards into pieces, and then `setPropItemData` fills
 * the parts. The subclasses change only the ground or what is shown after that.
 */
import type { TouchEvent } from '../../../engine/display/touch'
import type { Disposable } from '../../../framework/runtime/disposable'
import { Item } from '../../../framework/ui/widgets/item'
import { show } from '../../core/util/display'
import { disposeNull } from '../../core/view/delays'
import { PropId } from '../../shared/propIds'
import { lockTouchBriefly } from '../views/touchLock'
import { gleamInList, hideGleam } from './gleam'
import { mark } from './marks'
import { propItemClick } from './propItemClick'
import { type ItemParts, wrapEquipPropData } from './propItemData'
import { setPropItemData } from './setPropItemData'

/** An item in a list. */
export class PropItem extends Item {
  isLightBg = false
  newMv: Disposable | null = null

  override onDataUpdate(record: any, _key?: string): void {
    // Unlike `PropFastItem`, this compares nothing with what was shown before, so each update with
    // a record fills the cell again.
    if (record) setPropItemData(this, wrapEquipPropData(record))
  }

  override onTouchTap(event: TouchEvent): void {
    super.onTouchTap(event)
    this.openDetails()
  }

  showMv(): void {
    gleamInList(this, this.data)
  }

  hideMv(): void {
    hideGleam(this)
    this.newMv = disposeNull(this.newMv)
  }

  protected openDetails(): void {
    lockTouchBriefly()
    if (this.data) propItemClick(this.data)
  }
}

/** The same on paper, where most panels have it. */
export class PaperPropItem extends PropItem {
  override isLightBg = true
}

/** What fights may bring: the coins of fortune are likely, and say so in place of a number. */
export class SpShowAwardsItem extends PaperPropItem {
  /**
   * With `declare` no field is created, so parts already assigned are not reset to undefined.
   */
  declare g_num?: ItemParts['g_num']
  declare lbl_num?: ItemParts['lbl_num']

  override onDataUpdate(record: any): void {
    super.onDataUpdate(record)
    // The general filling has run by now, so what is shown and hidden here has the last word.
    if (record?.propId !== PropId.tianyun1) return
    mark(this, 'tips4', true)
    for (const part of [this.g_num, this.lbl_num]) show(part, false)
  }
}
