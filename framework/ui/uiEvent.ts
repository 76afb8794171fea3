/*
 * Tells a dispatcher's listeners which view came or went, and creates no event when nobody
 * listens.
 */
import { Event } from '../../engine/events/event'
import type { EventDispatcher } from '../../engine/events/eventDispatcher'
import type { UIComponent } from './uiComponent'

export class UIEvent extends Event {
  static readonly ADD = 'ADD'
  static readonly REMOVE = 'REMOVE'
  /** The view that was opened or removed. */
  component: UIComponent | null = null

  static dispatchUIEvent(target: EventDispatcher, kind: string, view: UIComponent): boolean {
    if (!target.hasEventListener(kind)) return true
    const event = Event.create(UIEvent, kind)
    event.component = view
    const result = target.dispatchEvent(event)
    // Cleared before the release, so listeners must read the view during the dispatch; afterwards
    // they find null.
    event.component = null
    Event.release(event)
    return result
  }
}
