import type { EventDispatcher, EventListener } from '../../../engine/events/eventDispatcher'
import { clearTimeout, setInterval, setTimeout } from '../../../engine/time/timers'
import type { ItemTapEvent } from '../../../engine/ui/lists/listBase'
import type { Disposable } from '../../../framework/runtime/disposable'
import { functions } from '../../../framework/runtime/functions'

// The type alone keeps the lists, and with them all drawing, out of code that only wants a timer.
const itemTap: typeof ItemTapEvent.ITEM_TAP = 'itemTap'

export function addDisposableListener(
  target: EventDispatcher,
  type: string,
  fn: EventListener,
  ctx?: unknown,
): Disposable {
  target.addEventListener(type, fn, ctx)
  // Called again it would hit the same listener of whoever has come since.
  return { dispose: functions.once(() => target.removeEventListener(type, fn, ctx)) }
}

export function addItemTapListener(
  list: EventDispatcher,
  fn: EventListener<ItemTapEvent>,
  ctx?: unknown,
): Disposable {
  return addDisposableListener(list, itemTap, fn, ctx)
}

/** Beware: the framework's own timers take the receiver before the delay. */
export function setDisposableInterval(fn: () => unknown, ms: number, ctx?: unknown): Disposable {
  return handle(setInterval(fn, ctx, ms))
}

export function setDisposableTimeout(fn: () => unknown, ms: number, ctx?: unknown): Disposable {
  return handle(setTimeout(fn, ctx, ms))
}

function handle(timer: number): Disposable {
  return { dispose: () => clearTimeout(timer) }
}
