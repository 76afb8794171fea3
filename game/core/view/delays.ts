import { callLater } from '../../../engine/time/frame'
import { clearTimeout, setTimeout } from '../../../engine/time/timers'
import type { Disposable } from '../../../framework/runtime/disposable'
import { getTypeId } from '../../../framework/runtime/typeId'

/** After two rounds of layout: what has just been filled has its size then. */
export function callLaterTwice(callback: () => unknown, context?: unknown): Disposable {
  let gone = false
  const run = () => {
    if (!gone) callback.call(context)
  }
  callLater(() => callLater(run))
  return {
    dispose: () => {
      gone = true
    },
  }
}

const delayed = new Map<string, number>()

/**
 * Calls that follow each other closely become one: that of the first, or with `restart` that of the last. Those with
 * different arguments or suffixes have nothing to do with each other.
 */
export function delayCall<A>(
  callback: (argument: A) => unknown,
  context: object | null | undefined,
  restart = false,
  delay = 50,
  argument?: A,
  suffix = '',
): void {
  const key = keyOf(callback, context, argument) + suffix
  const pending = delayed.get(key)
  if (pending !== undefined && !restart) return
  clearTimeout(pending)
  const run = () => {
    delayed.delete(key)
    callback.call(context, argument as A)
  }
  delayed.set(key, setTimeout(run, null, delay))
}

/** Records as arguments do not tell calls apart. */
function keyOf(callback: object, context: object | null | undefined, argument: unknown): string {
  const parts: unknown[] = [getTypeId(callback)]
  if (context) parts.push(getTypeId(context))
  if (argument && (typeof argument === 'string' || typeof argument === 'number')) parts.push(argument)
  return parts.join('_')
}

const blocked = new Set<string>()

/** False for the first of several calls within the time, which alone may act. */
export function isThrottled(ms: number, key = 'name'): boolean {
  if (blocked.has(key)) return true
  blocked.add(key)
  setTimeout(() => blocked.delete(key), null, ms)
  return false
}

/** Callers write the result back into the handle's place. */
export function disposeNull(handle?: Disposable | null): null {
  handle?.dispose()
  return null
}
