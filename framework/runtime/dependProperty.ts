import { Binding, dispatchPropertyChange, type Watcher } from '../../engine/ui/binding'

/** A function to call, or the dotted path of a property that depends on the watched one. */
type Dependent = string | ((value: any) => unknown)

export interface DependMap {
  [property: string]: Dependent | Dependent[] | DependMap
}

/** Announces properties whose value follows from others whenever one of those changes. */
export function dependProperty(
  host: any,
  map: DependMap,
  prefix: string[] = [],
  watchers: Watcher[] = [],
): Watcher[] {
  for (const [name, value] of Object.entries(map)) {
    const chain = [...prefix, name]
    if (typeof value === 'object' && !Array.isArray(value)) {
      dependProperty(host, value, chain, watchers)
      continue
    }
    for (const dependent of [value].flat().reverse())
      watchers.push(Binding.bindHandler(host, chain, (changed) => act(host, dependent, changed)))
  }
  return watchers
}

function act(host: any, dependent: Dependent, value: unknown): void {
  if (typeof dependent === 'function') {
    dependent.call(host, value)
    return
  }
  const path = dependent.split('.')
  const last = path.pop()!
  const owner = path.reduce((object, step) => object?.[step], host)
  if (owner) dispatchPropertyChange(owner, last)
}
