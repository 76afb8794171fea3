import type { TouchEvent } from '../../../engine/display/touch'
import type { Disposable } from '../../../framework/runtime/disposable'
import { Item } from '../../../framework/ui/widgets/item'
import { disposeNull } from '../../core/view/delays'
import { lockTouchBriefly } from '../views/touchLock'
import { gleamInList, hideGleam } from './gleam'
import { propItemClick } from './propItemClick'
import { wrapEquipPropData } from './propItemData'
import { setPropItemData } from './setPropItemData'

/** An item in a list. */
export class PropItem extends Item {
  isLightBg = false
  newMv: Disposable | null = null

  override onDataUpdate(record: any, _key?: string): void {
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
