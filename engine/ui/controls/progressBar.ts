import type { BitmapLabel } from '../../text/bitmapLabel'
import type { Label } from '../../text/label'
import { Ease, removeTweens, tween } from '../../time/tween'
import type { UIElement } from '../uiElement'
import { RangeControl } from './range'

/** Its thumb lies in the skin itself: a group around it would make it full again whenever that is laid out. */
export class ProgressBar extends RangeControl {
  labelDisplay: Label | BitmapLabel | null = null
  /** What shows while the bar runs towards `value`. */
  animationValue = 0
  private _duration = 500
  private _direction: 'ltr' | 'rtl' | 'ttb' | 'btt' = 'ltr'
  private _labelFunction: ((value: number, maximum: number) => string) | null = null
  private _drawn = false
  private _running = false
  /** The thumb as the skin lays it out: that is the full bar. */
  protected readonly fullThumb = { x: 0, y: 0, width: 0, height: 0 }

  constructor() {
    super()
    this.snapInterval = 0
  }

  protected override get defaultSkinKey(): string {
    return 'ProgressBar'
  }

  /** Milliseconds for the whole way; 0 switches the running off. */
  get slideDuration(): number {
    return this._duration
  }
  set slideDuration(value: number) {
    this._duration = Math.max(0, +value || 0)
    if (!this._duration) this.halt()
  }

  get direction(): 'ltr' | 'rtl' | 'ttb' | 'btt' {
    return this._direction
  }
  set direction(value: 'ltr' | 'rtl' | 'ttb' | 'btt') {
    this._direction = value
    this.invalidateDisplayList()
  }

  get labelFunction(): ((value: number, maximum: number) => string) | null {
    return this._labelFunction
  }
  set labelFunction(value: ((value: number, maximum: number) => string) | null) {
    this._labelFunction = value
    this.invalidateDisplayList()
  }

  /** The bar is on its way to `value` and shows `animationValue`. */
  get isAnimating(): boolean {
    return this._running
  }

  protected valueToLabel(value: number, maximum: number): string {
    if (this._labelFunction) return this._labelFunction(value, maximum)
    // On the way between two whole numbers the text stays with whole ones.
    const shown = Number.isInteger(this.value) ? Math.round(value) : value
    return `${shown} / ${maximum}`
  }

  /** Overridable: shows the value on thumb and label. */
  protected updateSkinDisplayList(): void {
    const { maximum, minimum, fullThumb: full } = this
    const shown = this._running ? this.animationValue : this.value
    const share = maximum > minimum ? Math.max(0, Math.min(1, (shown - minimum) / (maximum - minimum))) : 0
    const thumb = this.thumb as UIElement | null
    if (thumb) {
      const sideways = this._direction === 'ltr' || this._direction === 'rtl'
      const width = sideways ? Math.round(full.width * share) : full.width
      const height = sideways ? full.height : Math.round(full.height * share)
      thumb.setLayoutSize(width / Math.abs(thumb.scaleX || 1), height / Math.abs(thumb.scaleY || 1))
      thumb.setLayoutBoundsPosition(
        this._direction === 'rtl' ? full.x + full.width - width : full.x,
        this._direction === 'btt' ? full.y + full.height - height : full.y,
      )
    }
    if (this.labelDisplay) this.labelDisplay.text = this.valueToLabel(shown, maximum)
  }

  protected override updateDisplayList(width: number, height: number): void {
    // Back to where the skin has it: an upside or leftward bar moved the thumb.
    if (this._drawn && this.thumb)
      (this.thumb as UIElement).setLayoutBoundsPosition(this.fullThumb.x, this.fullThumb.y)
    super.updateDisplayList(width, height)
    ;(this.thumb as UIElement | null)?.getLayoutBounds(this.fullThumb)
    this._drawn = true
    this.updateSkinDisplayList()
  }

  protected override onPartGone(name: string, instance: UIElement): void {
    if (name === 'thumb') this._drawn = false
    super.onPartGone(name, instance)
  }

  protected override rangeChanged(oldValue: number): void {
    super.rangeChanged(oldValue)
    const { value, maximum, minimum } = this
    if (value === oldValue && this._running) return
    const from = this._running ? this.animationValue : oldValue
    this.halt()
    // What was never seen has nothing to run from.
    if (!this._duration || !this._drawn || !this.hasEntered || value === from) return
    this._running = true
    this.animationValue = from
    const ms = (this._duration * Math.abs(value - from)) / (maximum - minimum || 1)
    tween(this, { ctx: this, onChange: this.updateSkinDisplayList })
      .to({ animationValue: value }, ms, Ease.sineOut)
      .call(this.arrive, this)
  }

  private arrive(): void {
    this._running = false
    this.updateSkinDisplayList()
  }

  private halt(): void {
    if (!this._running) return
    this._running = false
    removeTweens(this)
    this.invalidateDisplayList()
  }

  protected override onRemoveFromStage(): void {
    this.halt()
    super.onRemoveFromStage()
  }
}
