import type { DisplayObject } from '../display/displayObject'
import type { TouchEvent } from '../display/touch'
import { EventDispatcher } from '../events/eventDispatcher'
import type { BitmapLabel } from '../text/bitmapLabel'
import type { EditableText } from '../text/editableText'
import type { Label } from '../text/label'
import { SkinComponent } from './skinComponent'

/** States up, down, disabled. */
export declare class Button extends SkinComponent {
  label: string
  icon: string | null
  labelDisplay: Label | null
  protected onTouchBegin(event: TouchEvent): void
  protected onTouchCancel(event: TouchEvent): void
  protected onStageTouchEnd(event: TouchEvent): void
  /** After a release over the button. */
  protected buttonReleased(): void
}

/** States with "AndSelected". Taps and assignments by code both pass the `selected` setter; taps raise CHANGE. */
export declare class ToggleButton extends Button {
  selected: boolean
}
export declare class CheckBox extends ToggleButton {}
export declare class ToggleSwitch extends ToggleButton {}

export declare class RadioButton extends ToggleButton {
  group: RadioButtonGroup | null
  groupName: string
  value: any
}

/** CHANGE after a tap, not after an assignment. */
export declare class RadioButtonGroup extends EventDispatcher {
  selectedValue: any
  selection: RadioButton | null
  enabled: boolean
  readonly numRadioButtons: number
  getRadioButtonAt(index: number): RadioButton | null
}

export declare abstract class RangeControl extends SkinComponent {
  minimum: number
  maximum: number
  value: number
  snapInterval: number
  thumb: DisplayObject | null
  track: DisplayObject | null
}

/** CHANGE while the thumb is drawn by a finger; a property change of "value" always. */
export declare abstract class SliderBase extends RangeControl {
  trackHighlight: DisplayObject | null
  slideDuration: number
}
export declare class HSlider extends SliderBase {}
export declare class VSlider extends SliderBase {}

export declare class ProgressBar extends RangeControl {
  labelDisplay: Label | BitmapLabel | null
  labelFunction: ((value: number, maximum: number) => string) | null
  direction: 'ltr' | 'rtl' | 'ttb' | 'btt'
  /** Milliseconds for the whole way; 0 switches the running off. */
  slideDuration: number
  /** What shows while the bar runs towards `value`. */
  animationValue: number
  protected updateSkinDisplayList(): void
}

export declare class Panel extends SkinComponent {
  title: string
}

/** States normal, disabled, normalWithPrompt, disabledWithPrompt. */
export declare class TextInput extends SkinComponent {
  textDisplay: EditableText | null
  promptDisplay: Label | null
  text: string
  prompt: string
  maxLength: number
  accepts: RegExp | string | null
  masked: boolean
  textColor: number
  autocomplete: string
  setFocus(): void
}

export declare class HScrollBar extends SkinComponent {}
export declare class VScrollBar extends SkinComponent {}
