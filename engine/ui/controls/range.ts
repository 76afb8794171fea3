import type { DisplayObject } from '../../display/displayObject'
import { propertyChanged } from '../propertyChange'
import { SkinComponent } from '../skinComponent'

/** A number between two bounds. Bounds and value may be set in any order within a frame. */
export abstract class RangeControl extends SkinComponent {
  thumb: DisplayObject | null = null
  track: DisplayObject | null = null
  private _minimum = 0
  private _maximum = 100
  private _value = 0
  private _interval = 1

  get minimum(): number {
    return this._minimum
  }
  set minimum(value: number) {
    this.change(() => (this._minimum = +value || 0))
  }

  get maximum(): number {
    return this._maximum
  }
  set maximum(value: number) {
    this.change(() => (this._maximum = +value || 0))
  }

  get value(): number {
    return this.nearestValid(this._value)
  }
  set value(value: number) {
    this.change(() => (this._value = +value || 0))
  }

  /** Values are whole multiples of it above the minimum; 0 allows all. */
  get snapInterval(): number {
    return this._interval
  }
  set snapInterval(value: number) {
    this.change(() => (this._interval = Math.max(0, +value || 0)))
  }

  protected nearestValid(value: number): number {
    const { _minimum: minimum, _maximum: maximum, _interval: interval } = this
    const inside = Math.max(minimum, Math.min(maximum, value))
    if (!interval || inside === maximum || inside === minimum) return inside
    const steps = Math.round((inside - minimum) / interval)
    // Intervals like 0.1 would leave rests behind the last digit.
    return Math.min(maximum, +(minimum + steps * interval).toPrecision(12))
  }

  /** Overridable: the value or a bound changed. */
  protected rangeChanged(_oldValue: number): void {
    this.invalidateDisplayList()
  }

  private change(assign: () => void): void {
    const old = this.value
    assign()
    this.invalidateProps()
    this.rangeChanged(old)
    if (this.watched && old !== this.value) propertyChanged(this, 'value')
  }

  protected override commitProps(): void {
    super.commitProps()
    // From now on the bounds that stand have formed the value; wider ones later do not bring an old one back.
    this._value = this.value
  }
}
