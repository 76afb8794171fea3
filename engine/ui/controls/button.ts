/*
 * Turns touches into a pressed state and a release hook, and builds the two-state buttons on top
 * of it. A touch that begins on the button starts listening for its end on the stage, so a finger
 * lifted elsewhere ends the press as well. Subclasses act in buttonReleased, which runs only when
 * the finger lifts over the button. Label and icon are stored here and passed to the skin parts
 * whenever those exist.
 */
import type { DisplayObject } from '../../display/displayObject'
import type { Stage } from '../../display/stage'
import { TouchEvent } from '../../display/touch'
import { Event } from '../../events/event'
import type { Label } from '../../text/label'
import type { Image } from '../image'
import { propertyChanged } from '../propertyChange'
import { SkinComponent } from '../skinComponent'

/** States up, down, disabled. */
export class Button extends SkinComponent {
  labelDisplay: Label | null = null
  iconDisplay: Image | null = null
  private _label = ''
  private _icon: string | null = null
  private _pressed = false
  private _pressStage: Stage | null = null

  constructor() {
    super()
    this.touchChildren = false
  }

  protected override get defaultSkinKey(): string {
    return 'Button'
  }

  get label(): string {
    return this._label
  }
  set label(value: string) {
    this._label = value ?? ''
    if (this.labelDisplay) this.labelDisplay.text = this._label
  }

  get icon(): string | null {
    return this._icon
  }
  set icon(value: string | null) {
    this._icon = value
    if (this.iconDisplay) this.iconDisplay.source = value
  }

  protected override onPart(name: string, instance: DisplayObject): void {
    super.onPart(name, instance)
    // An empty label is not written, so a text the part already carries stays.
    if (name === 'labelDisplay' && this._label) this.label = this._label
    else if (name === 'iconDisplay' && this._icon) this.icon = this._icon
  }

  protected override getCurrentState(): string {
    if (!this.enabled) return 'disabled'
    return this._pressed ? 'down' : 'up'
  }

  protected onTouchBegin(_event: TouchEvent): void {
    this.press(this.stage)
  }

  protected onTouchCancel(_event: TouchEvent): void {
    this.press(null)
  }

  protected onStageTouchEnd(event: TouchEvent): void {
    // This has to be worked out before the press is cleared, since clearing resets _pressed.
    const released = this._pressed && this.contains(event.target as DisplayObject)
    this.press(null)
    if (released) this.buttonReleased()
  }

  /** After a release over the button. */
  protected buttonReleased(): void {}

  private press(stage: Stage | null): void {
    // The stage of the press is remembered, so the listener can be taken off the same one later
    // and a new press never leaves an older listener behind.
    this._pressStage?.removeEventListener(TouchEvent.END, this.onStageTouchEnd, this)
    this._pressStage = stage
    stage?.addEventListener(TouchEvent.END, this.onStageTouchEnd, this)
    this._pressed = !!stage
    this.invalidateState()
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.addEventListener(TouchEvent.BEGIN, this.onTouchBegin, this)
    this.addEventListener(TouchEvent.CANCEL, this.onTouchCancel, this)
  }

  protected override onRemoveFromStage(): void {
    this.removeEventListener(TouchEvent.BEGIN, this.onTouchBegin, this)
    this.removeEventListener(TouchEvent.CANCEL, this.onTouchCancel, this)
    // Leaving the stage in mid-press would otherwise keep the END listener on it and the button
    // down.
    this.press(null)
    super.onRemoveFromStage()
  }
}

/** States with "AndSelected". Taps and assignments by code both pass the `selected` setter; taps raise CHANGE. */
export class ToggleButton extends Button {
  private _selected = false

  get selected(): boolean {
    return this._selected
  }
  set selected(value: boolean) {
    // Assigning the same value again neither refreshes the state nor reports a property change.
    if (!!value === this._selected) return
    this._selected = !!value
    this.invalidateState()
    if (this.watched) propertyChanged(this, 'selected')
  }

  protected override getCurrentState(): string {
    const state = super.getCurrentState()
    return this._selected ? this.selectedState(state) : state
  }

  protected override buttonReleased(): void {
    // Going through the setter lets overrides in subclasses see taps too. CHANGE follows it, so
    // listeners read the new value.
    this.selected = !this.selected
    this.dispatch(Event.CHANGE)
  }
}

export class CheckBox extends ToggleButton {
  protected override get defaultSkinKey(): string {
    return 'CheckBox'
  }
}

export class ToggleSwitch extends ToggleButton {
  protected override get defaultSkinKey(): string {
    return 'ToggleSwitch'
  }
}
