import type { Stage } from '../../../engine/display/stage'
import { TouchEvent } from '../../../engine/display/touch'
import { callLater } from '../../../engine/time/frame'
import { ItemRenderer } from '../../../engine/ui/lists'
import type { Skin } from '../../../engine/ui/skin'
import { hooks, invokeHook } from '../../runtime/hooks'
import { withComponentMembers } from '../componentMembers'
import { PressLight } from '../press'

/** A row of a list. `View` is what its skin gives it, where a function fills rows and other views alike. */
export class Item<View extends object = object> extends withComponentMembers(ItemRenderer) {
  /** What the taps of all items do; the start-up puts its own here. */
  static onTouchTap = (_item: Item, _event: TouchEvent): void => {}

  /** Kept for owners. */
  notice: string | null = null

  get view(): this & View {
    return this as this & View
  }

  onTouchTap(event: TouchEvent): void {
    Item.onTouchTap(this, event)
  }

  override get data(): any {
    return super.data
  }
  override set data(value: any) {
    super.data = value
    this.dataChanged()
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.addEventListener(TouchEvent.TAP, this.onTouchTap, this)
    this.enterStep()
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    this.removeEventListener(TouchEvent.TAP, this.onTouchTap, this)
    this.exitStep()
  }

  protected override onSkinSet(skin: Skin): void {
    super.onSkinSet(skin)
    this.skinStep()
  }

  /** Skins need not have all states: without the right one it stays as it is. */
  protected override getCurrentState(): string {
    const { skin } = this
    if (!skin) return ''
    if (!this.enabled && skin.hasState('disabled')) return 'disabled'
    const state = super.getCurrentState()
    return skin.hasState(state) ? state : skin.currentState
  }
}

/** A tab, found by the name of its data. */
export class TabItem extends Item {
  override onDataUpdate(value: any, _key: string): void {
    if (value) this.name = typeof value === 'string' ? value : value.name || value.label
  }

  override onTouchTap(event: TouchEvent): void {
    this.onTouchBegin(event)
    // A tab whose choice was refused must not look pressed until the next touch.
    callLater(() => {
      if (!this.selected) this.touchCaptured = false
    })
    invokeHook(hooks.button, 'onClick', this)
  }
}

/** A row that lights up while it is pressed. */
export class LItem extends Item {
  tapLight = true
  private readonly _light = new PressLight(this)
  private _litStage: Stage | null = null

  protected override onTouchBegin(event: TouchEvent): void {
    super.onTouchBegin(event)
    if (!this.tapLight || this._litStage || !this.stage) return
    this._litStage = this.stage
    this._litStage.addEventListener(TouchEvent.END, this.released, this, false, 10000)
    this.addEventListener(TouchEvent.CANCEL, this.released, this)
    this._light.on()
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    this.released()
  }

  private released(): void {
    this._litStage?.removeEventListener(TouchEvent.END, this.released, this)
    this._litStage = null
    this.removeEventListener(TouchEvent.CANCEL, this.released, this)
    this._light.off()
  }
}
