import { Binding, dispatchPropertyChange, type Watcher } from '../../engine/ui/binding'
import type { Disposable } from '../runtime/disposable'

/** Calls the handler whenever the chain's value changes, not at once. A list in the receiver's place is the disposal list. */
export function bindHandler(
  host: unknown,
  chain: string[],
  handler: (value: any) => unknown,
  receiver: unknown = null,
  disposeArr: Disposable[] | null = null,
): Disposable {
  if (Array.isArray(receiver)) {
    disposeArr = receiver
    receiver = null
  }
  return handle(Binding.bindHandler(host, chain, handler, receiver), disposeArr)
}

/** Copies the chain's value now and on every change. */
export function bindProperty(
  host: unknown,
  chain: string[],
  target: object,
  property: string,
  disposeArr: Disposable[] | null = null,
): Disposable {
  return handle(Binding.bindProperty(host, chain, target, property), disposeArr)
}

/** Makes bindings on these properties look again. */
export function propertyChange(target: object, ...names: string[]): void {
  for (const name of names) dispatchPropertyChange(target, name)
}

function handle(watcher: Watcher, disposeArr: Disposable[] | null): Disposable {
  const disposable = { dispose: () => watcher.unwatch() }
  disposeArr?.push(disposable)
  return disposable
}
