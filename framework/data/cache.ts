import { Failures } from '../../engine/events/failures'
import { batchChanges } from '../../engine/ui/propertyChange'
import type { Disposable } from '../runtime/disposable'
import { Boardcast, type Callback } from '../runtime/events'
import { readPath, types } from '../runtime/objects'
import { type Delta, merge } from './merge'

/** Cache keys (module, ".", method) and what the server changed in their blocks. */
export type CacheDelta = Record<string, Delta>

/** A cache key, or a record that carries one, as requests do. */
export type CacheKey = string | { route: string }

const serverList = 'Server.getList'

export function getRoute(key: CacheKey): string {
  return typeof key === 'string' ? key : key.route
}

/** Only the first two pieces of a key count. */
function slot(key: CacheKey): string {
  return getRoute(key).split('.', 2).join('.')
}

/** All data the server has handed out, kept current by its changes. Only `set`, `update` and `reset` change it. */
export class ServerCache {
  /** Puts a key after its block changed; an empty change makes every listener read the block again. */
  readonly _updateBoardcast = new Boardcast()
  private readonly cacheBus = new Boardcast()
  private readonly beforeBus = new Boardcast()
  private readonly allBeforeBus = new Boardcast()
  private readonly store = new Map<string, any>()

  /** The block, or the value at a dotted path in it; the default when that is null or missing. */
  get<T = any>(key: CacheKey, path?: string | number | null, def?: T): T {
    // Nearly all keys have just those two pieces, and taking them apart would cost more than all the rest.
    const block = this.store.get(getRoute(key)) ?? this.store.get(slot(key))
    const value = path == null || path === '' ? block : readPath(block, path)
    return (value ?? def) as T
  }

  set(key: CacheKey, value: unknown): void {
    this.store.set(slot(key), value)
    this.cacheBus.put(getRoute(key), value)
  }

  has(key: CacheKey): boolean {
    return this.store.has(slot(key))
  }

  /** Forgets one key, or all but the server list. Tells nobody. */
  reset(key?: CacheKey): void {
    if (key) {
      this.store.delete(slot(key))
      return
    }
    for (const each of this.store.keys()) if (each !== serverList) this.store.delete(each)
  }

  /**
   * Applies the server's changes; each key's notices and merge end before the next key's begin. A failing listener
   * never costs data: the first failure is thrown once everything has been applied.
   */
  update(changes: CacheDelta | null | undefined): void {
    if (!types.isObject(changes)) return
    const muted = mutedKeys()
    const failures = new Failures()
    for (const key of Object.keys(changes)) {
      const delta = changes[key]
      const tell = (bus: Boardcast, step: string) => {
        if (muted?.includes(key)) console.log(`忽略${step}`, key)
        else failures.watch(() => bus.put(key, delta))
      }
      tell(this.allBeforeBus, 'changeAll')
      if (!this.has(key)) continue
      tell(this.beforeBus, 'changeBefore')
      // Bindings into the block hear of it once it is whole again.
      failures.watch(() => batchChanges(() => merge(this.store.get(slot(key)), delta)))
      tell(this._updateBoardcast, 'change')
    }
    failures.end()
  }

  /** Hears the whole block whenever it is stored. Below 0, when all models know of it, however young they are. */
  onCache(
    key: CacheKey,
    callback: Callback,
    context?: unknown,
    disposeArr?: Disposable[] | null,
    priority?: number,
  ): Disposable {
    return this.cacheBus.on(getRoute(key), callback, context, disposeArr, priority)
  }

  /** Hears changes before they are applied, also for keys that are not stored. */
  onAllBeforeChange(
    key: CacheKey,
    callback: Callback,
    context?: unknown,
    disposeArr?: Disposable[] | null,
  ): Disposable {
    return this.allBeforeBus.on(getRoute(key), callback, context, disposeArr)
  }

  onBeforeChange(
    key: CacheKey,
    callback: Callback,
    context?: unknown,
    disposeArr?: Disposable[] | null,
  ): Disposable {
    return this.beforeBus.on(getRoute(key), callback, context, disposeArr)
  }

  /** Hears changes after they were applied; with a priority as above. */
  onChange(
    key: CacheKey,
    callback: Callback,
    context?: unknown,
    disposeArr?: Disposable[] | null,
    priority?: number,
  ): Disposable {
    return this._updateBoardcast.on(getRoute(key), callback, context, disposeArr, priority)
  }
}

/** A page may name keys whose changes are applied without a word. */
function mutedKeys(): string[] | undefined {
  return (globalThis as { ignoreChange?: string[] }).ignoreChange
}

export const cache = new ServerCache()

export const getCache: ServerCache['get'] = cache.get.bind(cache)
export const hasCache: ServerCache['has'] = cache.has.bind(cache)
export const onCache: ServerCache['onCache'] = cache.onCache.bind(cache)
export const onChange: ServerCache['onChange'] = cache.onChange.bind(cache)
export const onBeforeChange: ServerCache['onBeforeChange'] = cache.onBeforeChange.bind(cache)
export const onAllBeforeChange: ServerCache['onAllBeforeChange'] = cache.onAllBeforeChange.bind(cache)
