/*
 * Ties event listeners to a view's time on the stage: enter attaches them and exit detaches them.
 * One kind subscribes to the bus, the other listens to a part of the view and passes the view on
 * to the callback. Both drop their callback at exit, so an instance serves for one entry only.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import { Event } from '../../../engine/events/event'
import type { Disposable } from '../../runtime/disposable'
import { type Callback, on } from '../../runtime/events'
import { BaseBehavior } from './behavior'

/** Hears a bus event while its view is on the stage. */
export class OnBehavior extends BaseBehavior {
  private subscription: Disposable | null = null

  constructor(
    private readonly event: string,
    private callback: Callback | null,
    private receiver: unknown = null,
  ) {
    super()
  }

  override get type(): string {
    return 'boardcast'
  }

  override enter(): void {
    if (this.callback) this.subscription = on(this.event, this.callback, this.receiver, null)
  }

  override exit(): void {
    this.subscription?.dispose()
    // With the callback gone, a later enter subscribes to nothing.
    this.subscription = this.callback = this.receiver = null
  }
}

/** Follows one event of a part; the function gets the view, not the part. */
class PartBehavior extends BaseBehavior {
  private component: unknown = null
  private part: DisplayObject | null = null

  constructor(
    private readonly partOrName: string | DisplayObject,
    private callback: Callback | null,
    private receiver: unknown,
    private readonly event: string,
  ) {
    super()
  }

  override enter(component: unknown): void {
    this.component = component
    const { partOrName } = this
    // A string is a dotted path from the view, so "panel.list" reads component.panel.list. A
    // missing step gives null, and then nothing is attached.
    this.part = typeof partOrName === 'string' ? this.getComponent(component, partOrName) : partOrName
    this.part?.addEventListener(this.event, this.heard, this)
  }

  override exit(): void {
    // Function and receiver are the same pair that enter passed; a fresh closure here would not
    // match the attached listener.
    this.part?.removeEventListener(this.event, this.heard, this)
    this.part = this.component = this.callback = this.receiver = null
  }

  private heard(): void {
    // The event itself is not handed on. After exit the callback is null and the call does
    // nothing.
    this.callback?.call(this.receiver, this.component)
  }
}

export class ChangeBehavior extends PartBehavior {
  constructor(
    part: string | DisplayObject,
    callback: Callback,
    receiver: unknown = null,
    event: string = Event.CHANGE,
  ) {
    super(part, callback, receiver, event)
  }

  override get type(): string {
    return 'change'
  }
}

export class TapBehavior extends PartBehavior {
  constructor(part: string | DisplayObject, callback: Callback, receiver: unknown = null) {
    super(part, callback, receiver, TouchEvent.TAP)
  }

  override get type(): string {
    return 'tap'
  }
}
