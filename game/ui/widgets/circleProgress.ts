/*
 * Shows a share of a picture by masking it with a sector. Values, bounds and direction may be set
 * before `onReady`; `draw` does nothing until the mask exists, and `onReady` then draws what was
 * set. A new bound sends the current value through the `value` setter again, which clamps and
 * redraws it. The radius and the angles are plain fields, so a change to them shows only at the
 * next draw.
 */
import { Shape } from '../../../engine/display/shape'
import type { Image } from '../../../engine/ui/image'
import { Component } from '../../../framework/ui/component'
import { registerGlobal } from '../../core/util/registerGlobal'

const degrees = 180 / Math.PI

/** A ring that fills, from the top on. */
export class CircleProgress extends Component {
  declare thumb: Image
  /** Half of the ring's width unless it is given. */
  radius = 0
  /** In radians. */
  startAngle = -Math.PI / 2
  endAngle = (3 * Math.PI) / 2
  private least = 0
  private most = 100
  private current = 0
  private isClockwise = true
  private window: Shape | null = null

  get value(): number {
    return this.current
  }
  set value(value: number) {
    this.current = Math.max(this.least, Math.min(this.most, Number(value) || 0))
    this.draw()
  }

  get maximum(): number {
    return this.most
  }
  set maximum(maximum: number) {
    this.most = Number(maximum)
    this.value = this.current
  }

  get minimum(): number {
    return this.least
  }
  set minimum(minimum: number) {
    this.least = Number(minimum)
    this.value = this.current
  }

  setValue(value: number, maximum = 100, minimum = 0): this {
    // The bounds come first because the value is clamped to them: 150 of 200 would be cut to 100
    // under an old maximum of 100.
    this.maximum = maximum
    this.minimum = minimum
    this.value = value
    return this
  }

  setShunShiZhen(isClockwise: boolean): void {
    this.isClockwise = isClockwise
    this.draw()
  }

  override onReady(): void {
    const { thumb } = this
    if (!this.window) {
      this.window = Object.assign(new Shape(), { includeInLayout: false, touchEnabled: false })
      thumb.parent!.addChildAt(this.window, thumb.parent!.getChildIndex(thumb) + 1)
      thumb.mask = this.window
    }
    this.draw()
  }

  private draw(): void {
    const { window, thumb, startAngle, endAngle } = this
    if (!window) return
    window.x = thumb.x
    window.y = thumb.y
    const radius = Number(this.radius) || thumb.width / 2
    // 25 of 100 gives a quarter turn: from -90 to 0 degrees clockwise, otherwise from 180 to 270.
    // For 0 of 0 the NaN becomes 0, and the mask stays empty.
    const angle = (endAngle - startAngle) * (this.current / this.most || 0)
    const [from, to] = this.isClockwise ? [startAngle, startAngle + angle] : [endAngle - angle, endAngle]
    window.clear()
    if (angle) window.sector(radius, radius, radius, from * degrees, to * degrees).fill(0)
  }
}
registerGlobal('CircleProgress', CircleProgress)
