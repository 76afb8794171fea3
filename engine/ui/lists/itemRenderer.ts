/*
 * Base row of a list: it holds one data item and turns three flags, enabled, pressed and selected,
 * into the name of a skin state. A touch that begins on the row sets the pressed flag; the end of
 * a touch on the stage, a cancel, or removal from the stage clears it. Subclasses fill their parts
 * in `dataChanged`.
 */
import type { Stage } from '../../display/stage'
import { TouchEvent } from '../../display/touch'
import { propertyChanged } from '../propertyChange'
import { SkinComponent } from '../skinComponent'

export type ItemRendererClass = new () => ItemRenderer

/** States up, down, disabled, each also with "AndSelected"; without such a state "down" stands in for it. */
export class ItemRenderer extends SkinComponent {
  itemIndex = -1
  private _data: any = null
  private _selected = false
  private _captured = false
  private _pressStage: Stage | null = null

  protected override get defaultSkinKey(): string {
    return 'ItemRenderer'
  }

  get data(): any {
    return this._data
  }
  set data(value: any) {
    // Not compared with the old value, so assigning the same object again after its fields changed
    // still refreshes the row.
    this._data = value
    if (this.watched) propertyChanged(this, 'data')
    this.dataChanged()
  }

  get selected(): boolean {
    return this._selected
  }
  set selected(value: boolean) {
    if (!!value === this._selected) return
    this._selected = !!value
    this.invalidateState()
    if (this.watched) propertyChanged(this, 'selected')
  }

  /** The finger that pressed it is still down. */
  get touchCaptured(): boolean {
    return this._captured
  }
  set touchCaptured(value: boolean) {
    if (!!value === this._captured) return
    this._captured = !!value
    this.invalidateState()
  }

  protected dataChanged(): void {}

  protected override getCurrentState(): string {
    const state = !this.enabled ? 'disabled' : this._captured ? 'down' : 'up'
    return this._selected ? this.selectedState(state) : state
  }

  protected onTouchBegin(_event: TouchEvent): void {
    if (!this.stage || !this.enabled) return
    this.touchCaptured = true
    // Kept so that `endPress` takes the listener off the stage it was put on, whatever
    // `this.stage` is by then.
    this._pressStage = this.stage
    this._pressStage.addEventListener(TouchEvent.END, this.endPress, this)
  }

  private endPress(): void {
    this._pressStage?.removeEventListener(TouchEvent.END, this.endPress, this)
    this._pressStage = null
    this.touchCaptured = false
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.addEventListener(TouchEvent.BEGIN, this.onTouchBegin, this)
    this.addEventListener(TouchEvent.CANCEL, this.endPress, this)
  }

  protected override onRemoveFromStage(): void {
    this.removeEventListener(TouchEvent.BEGIN, this.onTouchBegin, this)
    this.removeEventListener(TouchEvent.CANCEL, this.endPress, this)
    // A row taken away under the finger would otherwise stay pressed and keep its listener on the
    // stage.
    this.endPress()
    super.onRemoveFromStage()
  }
}
