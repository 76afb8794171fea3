import { FastItem } from '../../../framework/list/fastItem'
import { lockTouchBriefly } from '../views/touchLock'
import { gleamInList, hideGleam } from './gleam'
import { LastShown } from './lastShown'
import { propItemClick } from './propItemClick'
import { type ItemRecord, wrapEquipPropData } from './propItemData'
import { setPropItemData } from './setPropItemData'

/** An item in a fast list. */
export class PropFastItem extends FastItem {
  isLightBg = false
  private readonly shown = new LastShown()

  override get visible(): boolean {
    return super.visible
  }
  override set visible(value: boolean) {
    // Hidden and shown again, its parts stand as the skin has them.
    if (value !== super.visible) this.shown.forget()
    super.visible = value
  }

  override onDataUpdate(record: any): void {
    if (record && this.shown.isChangedBy(record)) this.fill(record)
  }

  /** Only when the cell has something else to show. */
  protected fill(record: ItemRecord): void {
    setPropItemData(this, wrapEquipPropData(record), false)
  }

  override onTap(): void {
    lockTouchBriefly()
    propItemClick(this.data)
  }

  showMv(): void {
    gleamInList(this, this.data)
  }

  hideMv(): void {
    hideGleam(this)
  }
}

/** Only its picture opens the details; the rest of the row is free for other taps. */
export class GameFastPropItem extends PropFastItem {
  override onReady(): void {
    this.tap('img', () => propItemClick(this.data))
  }

  override onTap(): void {}
}
