import { everyone } from '../../engine/events/failures'
import { getTypeId } from './typeId'

type Class<T> = new () => T

const instances = new Map<string, any>()

/** The one instance of a class (and suffix), made when it is first asked for. */
export function singleton<T>(type: Class<T>, suffix = ''): T {
  const key = `${getTypeId(type)}_${suffix}`
  if (!instances.has(key)) instances.set(key, new type())
  return instances.get(key)
}

export { singleton as get }

export function clearSingleton(): void {
  const all = [...instances.values()]
  instances.clear()
  everyone(all, (instance) => typeof instance?.dispose === 'function' && instance.dispose())
}
