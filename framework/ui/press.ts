import { ColorMatrixFilter } from '../../engine/display/filters'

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
