import { everyone, guard } from '../../engine/events/failures'
import type { Disposable } from './disposable'

/** How a socket request or an HTTP call wants to be treated. */
export interface RequestOptions {
  /** Also store the whole reply under the route's cache key. */
  cache?: boolean
  /** True shows the loading view at once; 0 or false keeps the call out of it. */
  mask?: boolean | number
  /** HTTP only, on unless false: a reply whose `s` is not 0 is a failure. */
  checkStatus?: boolean
  autoAppendQuery?: boolean
  method?: string
}

export interface SocketEntry {
  reqId: number
  route: { route: string; p: Record<string, any> }
  opts?: RequestOptions
  time: number
}

export interface HttpEntry {
  httpIdx: number
  request: { url: string; data?: unknown; query?: unknown; opts?: RequestOptions }
  response?: unknown
}

export type NetworkEntry = SocketEntry | HttpEntry

export interface NetworkHook {
  onRequest?(entry: NetworkEntry): unknown
  onResponse?(entry: NetworkEntry, reply: any): unknown
  onError?(entry: NetworkEntry, error: any): unknown
  /** Gets the reply, the failed reply or the error, and nothing after a time-out. */
  onComplete?(entry: NetworkEntry, result?: any): unknown
  onChain?(entry: NetworkEntry, result: any): unknown
}

export interface SocketHook {
  onConnect?(event?: any): unknown
  onClose?(event?: any): unknown
  onError?(event: any): unknown
  onBeforeMessage?(message: any): unknown
  onMessage?(message: any): unknown
  onAfterMessage?(message: any): unknown
  onSend?(route: string, p: any): unknown
  /** Whatever is asked, nothing at all comes back, though the connection is said to stand. */
  onSilence?(): unknown
}

export interface UIHook {
  onAdd?(component: any): unknown
  onRemove?(component: any): unknown
}

export interface ButtonHook {
  onClick?(button: any): unknown
}

type Class<T = unknown> = new (...args: any[]) => T

/** A class, as opposed to an object made from one. */
export function isType(value: unknown): value is Class {
  return typeof value === 'function' && !!value.prototype
}

export function isInstance(value: unknown): boolean {
  return !isType(value)
}

/** An ordered registry of hook objects, each with any subset of the registry's operations. */
export class Hook<T extends object = Record<string, any>> {
  items: T[] = []
  private readonly passes: { items: T[]; next: number }[] = []

  register(hook: T | (new () => T)): Disposable {
    const instance = isType(hook) ? (new hook() as T) : (hook as T)
    this.items.push(instance)
    return { dispose: () => this.remove(instance) }
  }

  replace(hook: T | (new () => T)): void {
    this.reset()
    this.register(hook)
  }

  reset(): void {
    this.items = []
  }

  remove(instance: T): void {
    const at = this.items.indexOf(instance)
    if (at < 0) return
    this.items.splice(at, 1)
    for (const pass of this.passes) if (pass.items === this.items && at < pass.next) pass.next--
  }

  /** Hooks added during the pass join it; removing one makes it skip nobody. */
  *walk(): Generator<T> {
    const pass = { items: this.items, next: 0 }
    this.passes.push(pass)
    try {
      while (pass.next < pass.items.length) yield pass.items[pass.next++]
    } finally {
      this.passes.splice(this.passes.indexOf(pass), 1)
    }
  }
}

/** Where start-up code plugs its behaviour into the framework. */
export const hooks = {
  network: new Hook<NetworkHook>(),
  socket: new Hook<SocketHook>(),
  ui: new Hook<UIHook>(),
  button: new Hook<ButtonHook>(),
}

type Operation<T> = keyof T & string
type Arguments<F> = NonNullable<F> extends (...args: infer A) => unknown ? A : never

/** Every hook is called, also after one that fails; the answer is false when one of them returned exactly false. */
export function invokeHook<T extends object, K extends Operation<T>>(
  registry: Hook<T>,
  name: K,
  ...args: Arguments<T[K]>
): boolean {
  if (!registry.items.length) return true
  let allowed = true
  everyone(registry.walk(), (hook) => {
    const operation = hook[name]
    if (typeof operation === 'function' && operation.apply(hook, args) === false) allowed = false
  })
  return allowed
}

/** For calls under way, which no failing hook may stop: it is only reported. */
export function tellNetworkHooks<K extends Operation<NetworkHook>>(
  name: K,
  ...args: Arguments<NetworkHook[K]>
): void {
  guard(() => invokeHook(hooks.network, name, ...args))
}

/** Asks the hooks one after the other and gives the first truthy answer, or null. */
export async function invokeHookAsync<T extends object, K extends Operation<T>>(
  registry: Hook<T>,
  name: K,
  ...args: Arguments<T[K]>
): Promise<any> {
  for (const hook of registry.walk()) {
    const operation = hook[name]
    const result = typeof operation === 'function' ? await operation.apply(hook, args) : null
    if (result) return result
  }
  return null
}
