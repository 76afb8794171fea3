/*
 * Starts engine timers and returns for each an object whose dispose stops it. When the caller
 * passes a list, the handle is also added there, so the owner can stop its timers together.
 */
import * as engine from '../../engine/time/timers'
import type { Disposable } from './disposable'

type Callback = (...args: any[]) => unknown

/** Engine timers as handles that an owner can release with the rest of its list. */
export function setTimeout(
  callback: Callback,
  receiver: unknown,
  ms: number,
  disposeArr: Disposable[] | null = null,
  ...args: unknown[]
): Disposable {
  return handle(engine.setTimeout(callback, receiver, ms, ...args), disposeArr)
}

export function setInterval(
  callback: Callback,
  receiver: unknown,
  ms: number,
  disposeArr: Disposable[] | null = null,
  ...args: unknown[]
): Disposable {
  return handle(engine.setInterval(callback, receiver, ms, ...args), disposeArr)
}

function handle(id: number, disposeArr: Disposable[] | null): Disposable {
  const timer = { dispose: () => engine.clearTimeout(id) }
  // Nothing here takes the handle out again once the timer has fired; the list belongs to the
  // caller.
  if (Array.isArray(disposeArr)) disposeArr.push(timer)
  return timer
}
