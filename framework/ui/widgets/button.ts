import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Stage } from '../../../engine/display/stage'
import { TouchEvent } from '../../../engine/display/touch'
import { Button as EngineButton } from '../../../engine/ui/controls'
import { tr } from '../../data/locale'
import { put } from '../../runtime/events'
import { hooks, invokeHook } from '../../runtime/hooks'
import { withLifecycle } from '../componentMembers'
import { PressLight } from '../press'
import { style } from '../style'
import { tooltipTR } from '../tooltip'
import type { ShowAnimation } from '../uiComponent'
import { dataOf, ownerOf } from './notice'

const noop = (): void => {}

export class Button extends withLifecycle(EngineButton) {
  /** The bus event that every tap puts. */
  notice: string | null = null
  /** Read by the `tap` of views: milliseconds of its own, or false for what all buttons have. */
  throttle: boolean | number = false
  /** Lights up when pressed; unset, as the style says. */
  tapLight?: boolean
  /** Key of what whoever taps it is told while it is switched off; without one the finger goes through. */
  whyNot = ''
  /** For whoever hears the notice. */
  extra: any = undefined
  /** A part that takes the taps in the button's place. */
  declare btn_real?: DisplayObject | null
  private _pressMotion?: ShowAnimation | null
  private _moves = true
  private _tapTarget: DisplayObject = this
  private _heldStage: Stage | null = null
  private _light: PressLight | null = null

  /** The press animation, taken from the style when the button has none of its own. */
  get animation(): ShowAnimation | null {
    if (this._pressMotion === undefined) this._pressMotion = style.animation.button
    return this._pressMotion ?? null
  }
  set animation(value: ShowAnimation | null) {
    this._pressMotion = value ?? null
    this._moves = !!value
  }

  get showAnimation(): boolean {
    return this._moves && !!this.animation
  }
  set showAnimation(value: boolean) {
    this._moves = value
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    if (!this.hasEntered) return
    const { btn_real: real } = this
    if (real) {
      this.touchEnabled = false
      this.touchChildren = true
    }
    this._tapTarget = real ?? this
    this._tapTarget.addEventListener(TouchEvent.TAP, this.tapped, this)
    this.addEventListener(TouchEvent.TAP, this.refuse, this, true)
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    this.released()
    this._tapTarget.removeEventListener(TouchEvent.TAP, this.tapped, this)
    this.removeEventListener(TouchEvent.TAP, this.refuse, this, true)
    if (this._tapTarget === this) return
    this.touchEnabled = true
    this.touchChildren = false
  }

  protected override hitInside(x: number, y: number): DisplayObject | null {
    const found = super.hitInside(x, y)
    return !this.btn_real || found?.isInside(this.btn_real) ? found : null
  }

  protected override get takesTouches(): boolean {
    return super.takesTouches || !!this.whyNot
  }

  /** Comes before all who wait for the tap. */
  private refuse(event: TouchEvent): void {
    if (this.enabled) return
    event.stopImmediatePropagation()
    tooltipTR(this.whyNot)
  }

  private tapped(): void {
    if (this.notice) put(this.notice, dataOf(this), this, ownerOf(this))
    invokeHook(hooks.button, 'onClick', this)
  }

  protected override onTouchBegin(event: TouchEvent): void {
    if (!this.enabled) return
    super.onTouchBegin(event)
    if (this._heldStage || !this.stage) return
    this._heldStage = this.stage
    // Ahead of what else the release sets off.
    this._heldStage.addEventListener(TouchEvent.END, this.released, this, false, 10000)
    if (this.showAnimation) this.animation!.show(this, noop)
    if (!(this.tapLight ?? style.button.tapLight)) return
    this._light ??= new PressLight(this)
    this._light.on()
  }

  protected override onTouchCancel(event: TouchEvent): void {
    super.onTouchCancel(event)
    this.released()
  }

  protected override buttonReleased(): void {
    super.buttonReleased()
    this.released()
  }

  private released(): void {
    if (!this._heldStage) return
    this._heldStage.removeEventListener(TouchEvent.END, this.released, this)
    this._heldStage = null
    if (this.showAnimation) this.animation!.hide(this, noop)
    this._light?.off()
  }
}

/** Translates its label itself, for skins whose label is a plain one. */
export class ButtonTR extends Button {
  override get label(): string {
    return super.label
  }
  override set label(value: string) {
    super.label = tr(value)
  }
}
