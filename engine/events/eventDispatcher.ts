import { Event } from './event'
import { Failures } from './failures'

let nextHashCode = 1

export class EngineObject {
  /** Unique for the run. */
  readonly hashCode = nextHashCode++
}

export type EventListener<E extends Event = any> = (event: E) => void

interface Entry {
  fn: EventListener
  ctx: unknown
  priority: number
  once: boolean
  removed: boolean
}

/**
 * Listeners run by priority, highest first, equal ones in the order of adding. A dispatch walks the listeners that
 * stood when it began, less those removed on the way. One that fails keeps nobody from hearing the event: its error is
 * thrown when all have heard it.
 */
export class EventDispatcher extends EngineObject {
  private bubbleListeners: Map<string, Entry[]> | null = null
  private captureListeners: Map<string, Entry[]> | null = null

  addEventListener(type: string, fn: EventListener, ctx?: unknown, useCapture = false, priority = 0): void {
    this._insert(type, { fn, ctx, priority, once: false, removed: false }, useCapture)
  }

  once(type: string, fn: EventListener, ctx?: unknown, useCapture = false, priority = 0): void {
    this._insert(type, { fn, ctx, priority, once: true, removed: false }, useCapture)
  }

  removeEventListener(type: string, fn: EventListener, ctx?: unknown, useCapture = false): void {
    const map = useCapture ? this.captureListeners : this.bubbleListeners
    const list = map?.get(type)
    if (!list) return
    const at = list.findIndex((entry) => entry.fn === fn && entry.ctx === ctx)
    if (at < 0) return
    if (list.length === 1) map!.delete(type)
    // A fresh list leaves a dispatch that is under way with the one it walks.
    else map!.set(type, list.toSpliced(at, 1))
    list[at].removed = true
  }

  /** For objects that get another owner. A dispatch that is under way still reaches those it began with. */
  removeAllListeners(): void {
    this.bubbleListeners = this.captureListeners = null
  }

  hasEventListener(type: string): boolean {
    return !!this.bubbleListeners?.has(type) || !!this.captureListeners?.has(type)
  }

  /** For leak checks. */
  get listenerCount(): number {
    let count = 0
    for (const map of [this.bubbleListeners, this.captureListeners])
      for (const list of map?.values() ?? []) count += list.length
    return count
  }

  /**
   * Bubbling events pass the ancestors' capture listeners first. Gives false when a listener prevented the default. A
   * listener may send the same event on its way anew.
   */
  dispatchEvent(event: Event): boolean {
    const { stopped } = event
    const failures = new Failures()
    event.target = this
    event.stopped = 0
    this._send(event, failures)
    event.stopped = stopped
    failures.end()
    return !event.defaultPrevented
  }

  dispatch(type: string, bubbles = false, data?: unknown): boolean {
    if (!bubbles && !this.hasEventListener(type)) return true
    const event = Event.create(Event, type, bubbles)
    event.data = data
    const result = this.dispatchEvent(event)
    Event.release(event)
    return result
  }

  /** From this object outwards; display objects add their parents. */
  protected propagationPath(): EventDispatcher[] {
    return [this]
  }

  /** Overridable: for those that must do something only while somebody listens. */
  protected listenerAdded(_type: string): void {}

  private _send(event: Event, failures: Failures): void {
    const path = event.bubbles ? this.propagationPath() : null
    if (path)
      for (let i = path.length - 1; i > 0 && !event.stopped; i--) path[i]._notify(event, true, failures)
    if (event.stopped) return
    this._notify(event, true, failures)
    if (event.stopped < 2) this._notify(event, false, failures)
    if (path) for (let i = 1; i < path.length && !event.stopped; i++) path[i]._notify(event, false, failures)
  }

  private _notify(event: Event, capture: boolean, failures: Failures): void {
    const map = capture ? this.captureListeners : this.bubbleListeners
    const list = map?.get(event.type)
    if (!list) return
    const { target } = event
    for (const entry of list) {
      if (entry.removed) continue
      event.currentTarget = this
      // A nested dispatch of the same object must not leave its own target behind.
      event.target = target
      if (entry.once) this.removeEventListener(event.type, entry.fn, entry.ctx, capture)
      try {
        entry.fn.call(entry.ctx, event)
      } catch (error) {
        failures.add(error)
      }
      if (event.stopped === 2) return
    }
  }

  private _insert(type: string, entry: Entry, useCapture: boolean): void {
    const map = useCapture
      ? (this.captureListeners ??= new Map<string, Entry[]>())
      : (this.bubbleListeners ??= new Map<string, Entry[]>())
    const list = map.get(type) ?? []
    if (list.some((each) => each.fn === entry.fn && each.ctx === entry.ctx)) return
    this.listenerAdded(type)
    const after = list.findIndex((each) => each.priority < entry.priority)
    map.set(type, list.toSpliced(after < 0 ? list.length : after, 0, entry))
  }
}
