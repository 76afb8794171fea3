import { now } from '../../../engine/time/clock'
import { put } from '../../../framework/runtime/events'

/** Against the engine's clock: the device's own date may be wrong or change while the game runs. */
let offset = Number.NaN

export function setServerTime(seconds: number): void {
  offset = seconds * 1000 - now()
  put('server_time_change')
}

/** The server's time in whole seconds, or in milliseconds; not a number before the first setting. */
export function serverNow(inSeconds = true): number {
  const time = offset + now()
  return inSeconds ? Math.trunc(time / 1000) : time
}
