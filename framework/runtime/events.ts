import { everyone, together } from '../../engine/events/failures'
import type { Disposable } from './disposable'

export type Callback = (...args: any[]) => any

interface Entry {
  callback: Callback
  context: unknown
  priority: number
}

/**
 * Listeners of one event, highest priority first, equal ones in the order of adding. All are called, also when one of
 * them fails; its error is thrown afterwards.
 */
export class CallbackList {
  /** Never changed in place: a pass that is under way keeps walking the list it began with. */
  private entries: readonly Entry[] = []

  add(
    callback: Callback,
    context: unknown = null,
    disposeArr: Disposable[] | null = null,
    priority = 0,
  ): Disposable {
    const entry: Entry = { callback, context, priority }
    const after = this.entries.findIndex((each) => each.priority < priority)
    this.entries = this.entries.toSpliced(after < 0 ? this.entries.length : after, 0, entry)
    // The handle knows its own entry, so a second call cannot hit another view's listener.
    const handle = { dispose: () => this.drop(this.entries.indexOf(entry)) }
    disposeArr?.push(handle)
    return handle
  }

  remove(callback: Callback, context: unknown = null): void {
    const at = this.entries.findIndex((each) => each.callback === callback && each.context === context)
    if (at < 0 && this.entries.some((each) => each.callback === callback))
      throw new Error('When adding a listener with a context, you should remove it with the same context')
    this.drop(at)
  }

  invoke(...args: unknown[]): unknown[] | undefined {
    const { entries } = this
    if (!entries.length) return undefined
    const results: unknown[] = []
    everyone(entries, ({ callback, context }) => results.push(callback.apply(context, args)))
    return results
  }

  pull<T>(value: T, ...args: unknown[]): T {
    everyone(this.entries, ({ callback, context }) => {
      const result = callback.call(context, value, ...args)
      if (result !== undefined) value = result
    })
    return value
  }

  isEmpty(): boolean {
    return !this.entries.length
  }

  dispose(): void {
    this.entries = []
  }

  /** What stands in the list, for the debug console. */
  get items(): readonly Readonly<Entry>[] {
    return this.entries
  }

  private drop(at: number): void {
    if (at >= 0) this.entries = this.entries.toSpliced(at, 1)
  }
}

/**
 * The events of the bus that all share. Whoever puts a new one names it here, from beside its own code, so that nobody can
 * mistype it: `declare module '…/framework/runtime/events' { interface BusEvents { shop_opened: true } }`. A list of types
 * in place of `true` is what it has to be put with.
 */
export interface BusEvents {
  '*': true
  android_decode_error: true
  'common.close': true
  get_comp_by_name: true
  need_check_socket_req: true
  remove_confirm: true
}

export type EventName = keyof BusEvents

/** A name that is written out must be one of `Names`; one that is put together at run time may be any. */
export type Known<T extends string, Names extends string = EventName> = string extends T
  ? T
  : T extends Names
    ? T
    : Names

/** What an event is put with. */
export type Told<T extends string> = T extends EventName
  ? BusEvents[T] extends readonly unknown[]
    ? BusEvents[T]
    : unknown[]
  : unknown[]

/** An event bus. "*" hears every event that is put, with the event's name first. */
export class Boardcast<Names extends string = string> {
  readonly lists = new Map<string, CallbackList>()

  /** A list in the context's place is the disposal list, a number in the disposal list's place the priority. */
  on<T extends string>(event: Known<T, Names>, callback: Callback, disposeArr: Disposable[]): Disposable
  on<T extends string>(
    event: Known<T, Names>,
    callback: Callback,
    context: unknown,
    priority: number,
  ): Disposable
  on<T extends string>(
    event: Known<T, Names>,
    callback: Callback,
    context?: unknown,
    disposeArr?: Disposable[] | null,
    priority?: number,
  ): Disposable
  on(
    event: string,
    callback: Callback,
    context: unknown = null,
    disposeArr: Disposable[] | number | null = null,
    priority = 0,
  ): Disposable {
    if (Array.isArray(context)) {
      disposeArr = context
      context = null
    }
    if (typeof disposeArr === 'number') {
      priority = disposeArr
      disposeArr = null
    }
    let list = this.lists.get(event)
    if (!list) this.lists.set(event, (list = new CallbackList()))
    return list.add(callback, context, disposeArr, priority)
  }

  put<T extends string>(event: Known<T, Names>, ...args: Told<T>): void {
    const own = this.lists.get(event)
    const all = event === '*' ? undefined : this.lists.get('*')
    if (all)
      together(
        () => own?.invoke(...args),
        () => all.invoke(event, ...args),
      )
    else own?.invoke(...args)
  }

  /** Asks the listeners in turn; each may replace the value by returning another one. */
  pull<T = any>(event: Names, value?: T, ...args: unknown[]): T {
    const list = this.lists.get(event)
    return list ? list.pull(value as T, ...args) : (value as T)
  }
}

/** The one bus that framework and game share. */
export const bus = new Boardcast<EventName>()
export const on: typeof bus.on = bus.on.bind(bus)
export const put: typeof bus.put = bus.put.bind(bus)
export const pull: typeof bus.pull = bus.pull.bind(bus)
