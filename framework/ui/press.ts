import type { DisplayObject } from '../../engine/display/displayObject'
import { ColorMatrixFilter, type Filter } from '../../engine/display/filters'

let throttle: number | undefined
let light: ColorMatrixFilter | undefined

/** Milliseconds during which a button drops further taps; unset, none are dropped. */
export function setButtonThrottle(ms: number): void {
  throttle = ms
}

export function getButtonThrottle(): number | undefined {
  return throttle
}

/** The one filter that lights up whatever is pressed. */
export function getLightFilter(): ColorMatrixFilter {
  light ??= new ColorMatrixFilter([1.4, 0, 0, 0, 0, 0, 1.4, 0, 0, 0, 0, 0, 1.4, 0, 0, 0, 0, 0, 1.4, 0])
  return light
}

/** Lights up one object while it is pressed. */
export class PressLight {
  private found: Filter[] | null = null
  private lit = false

  constructor(private readonly target: DisplayObject) {}

  on(): void {
    if (this.lit) return
    this.lit = true
    this.found = this.target.filters
    this.target.filters = [getLightFilter()]
  }

  /** Gives the filters back that it had, such as the grey of a locked button. */
  off(): void {
    if (!this.lit) return
    this.lit = false
    this.target.filters = this.found
    this.found = null
  }
}
