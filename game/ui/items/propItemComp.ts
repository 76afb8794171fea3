/**
 * Items in a view: a part of it is a `PropItemComp` with the skin "CommonItemIconSkin". A list takes `PropItem`
 * (`PaperPropItem` on paper) with the same skin, a fast list `PropFastItem` with "CommonFastItemIconSkin". What only
 * some items show comes from `mark`.
 */

import { Component } from '../../../framework/ui/component'
import { lockTouchBriefly } from '../views/touchLock'
import { asFlag } from '../widgets/delayComponent'
import { hideGleam, showGleam } from './gleam'
import { propItemClick } from './propItemClick'
import { type ItemRecord, wrapEquipPropData } from './propItemData'
import { setPropItemData } from './setPropItemData'

/** An item as a part of a view. Layouts place it, mostly with the skin "CommonItemIconSkin". */
export class PropItemComp extends Component {
  isLightBg = false
  private record: ItemRecord | undefined
  private opensDetails = true
  private isBound = false
  /** Its movies ended when it left the stage. */
  private wasAway = false

  set propId(propId: number) {
    this.setProp({ propId })
  }

  /** Whether a tap shows what it is. */
  get clickDetail(): boolean {
    return this.opensDetails
  }
  set clickDetail(value: boolean) {
    this.opensDetails = asFlag(value)
    if (this.isEnter) this.bindTap()
  }

  setProp(record?: ItemRecord | null): void {
    if (!record) return
    this.record = wrapEquipPropData(record)
    this.runOnSkinLoad(() => this.fill())
  }

  getProp(): ItemRecord | undefined {
    return this.record
  }

  showMv(): void {
    this.runOnSkinLoad(() => showGleam(this))
  }

  hideMv(): void {
    this.runOnSkinLoad(() => hideGleam(this))
  }

  override onReady(): void {
    if (this.wasAway) this.fill()
    this.bindTap()
  }

  override onExit(): void {
    this.isBound = false
    this.wasAway = true
  }

  private fill(): void {
    this.wasAway = false
    if (this.record) setPropItemData(this, this.record)
  }

  private bindTap(): void {
    if (this.isBound || !this.opensDetails) return
    this.isBound = true
    this.tap(this, this.openDetails, this)
  }

  private openDetails(): void {
    lockTouchBriefly()
    if (this.opensDetails && this.record) propItemClick(this.record)
  }
}
