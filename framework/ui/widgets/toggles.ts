/*
 * Gives the engine's toggles the framework's lifecycle and passes their taps to the button hooks.
 * Toggle buttons and check boxes also put a bus event when their selection is assigned; radio
 * buttons have the hooks alone.
 */
import { TouchEvent } from '../../../engine/display/touch'
import {
  CheckBox as EngineCheckBox,
  RadioButton as EngineRadioButton,
  ToggleButton as EngineToggleButton,
} from '../../../engine/ui/controls'
import { put } from '../../runtime/events'
import { hooks, invokeHook } from '../../runtime/hooks'
import { withLifecycle } from '../componentMembers'
import { dataOf, ownerOf } from './notice'

type Toggle = new (...args: any[]) => EngineToggleButton

/** Taps reach the button hooks. */
function withClick<T extends Toggle>(Base: T) {
  return class Clicked extends withLifecycle(Base) {
    protected override onAddToStage(): void {
      super.onAddToStage()
      // Read after super has run, because entering the stage is what may set hasEntered.
      if (this.hasEntered) this.addEventListener(TouchEvent.TAP, this.clicked, this)
    }

    protected override onRemoveFromStage(): void {
      super.onRemoveFromStage()
      this.removeEventListener(TouchEvent.TAP, this.clicked, this)
    }

    private clicked(): void {
      invokeHook(hooks.button, 'onClick', this)
    }
  }
}

function withChange<T extends Toggle>(Base: T) {
  return class Changing extends withClick(Base) {
    /** The bus event put whenever the selection is set, by a tap or by code, changed or not. */
    change: string | null = null

    /**
     * Overriding only the setter would hide the inherited getter and make selected read as
     * undefined.
     */
    override get selected(): boolean {
      return super.selected
    }
    override set selected(value: boolean) {
      super.selected = value
      // With change 'music_on', assigning false puts the event with false, the nearest data, the
      // widget and its view.
      if (this.change) put(this.change, value, dataOf(this), this, ownerOf(this))
    }
  }
}

export class RadioButton extends withClick(EngineRadioButton) {}
export class ToggleButton extends withChange(EngineToggleButton) {}
export class CheckBox extends withChange(EngineCheckBox) {}
