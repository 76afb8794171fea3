import type { EventDispatcher } from './eventDispatcher'

/** One notice that travels through dispatchers. Events may be reused: the dispatcher sets the targets anew each time. */
export class Event {
  static readonly ADDED_TO_STAGE = 'addedToStage'
  static readonly REMOVED_FROM_STAGE = 'removedFromStage'
  static readonly ENTER_FRAME = 'enterFrame'
  static readonly RESIZE = 'resize'
  static readonly ACTIVATE = 'activate'
  static readonly DEACTIVATE = 'deactivate'
  /** The graphics card lost its memory: pictures that the program drew itself are empty until it draws them again. */
  static readonly PICTURES_LOST = 'picturesLost'
  static readonly CHANGE = 'change'
  static readonly CHANGING = 'changing'
  static readonly CHANGE_START = 'changeStart'
  static readonly CHANGE_END = 'changeEnd'
  static readonly COMPLETE: string = 'complete'
  static readonly LOOP_COMPLETE: string = 'loopComplete'
  static readonly IO_ERROR = 'ioError'
  static readonly FOCUS_IN = 'focusIn'
  static readonly FOCUS_OUT = 'focusOut'
  /** The Enter key ended the typing in a field. */
  static readonly ENTER_KEY = 'enterKey'
  static readonly CONNECT = 'connect'
  static readonly CLOSE = 'close'
  static readonly DATA = 'data'

  target: EventDispatcher | null = null
  currentTarget: EventDispatcher | null = null
  data: any = undefined
  defaultPrevented = false
  /** 0 none, 1 this object's other listeners still run, 2 nothing more runs. */
  stopped = 0

  constructor(
    public type: string,
    public bubbles = false,
    public cancelable = false,
  ) {}

  preventDefault(): void {
    if (this.cancelable) this.defaultPrevented = true
  }

  stopPropagation(): void {
    this.stopped = Math.max(this.stopped, 1)
  }

  stopImmediatePropagation(): void {
    this.stopped = 2
  }

  static create<T extends Event>(
    Kind: new (type: string, bubbles?: boolean, cancelable?: boolean) => T,
    type: string,
    bubbles = false,
    cancelable = false,
  ): T {
    const event = pools.get(Kind)?.pop() as T | undefined
    if (!event) return new Kind(type, bubbles, cancelable)
    event.type = type
    event.bubbles = bubbles
    event.cancelable = cancelable
    event.defaultPrevented = false
    event.stopped = 0
    return event
  }

  /** Gives an event back for reuse; nobody may keep it after this. */
  static release(event: Event): void {
    event.target = event.currentTarget = null
    event.data = undefined
    const pool = pools.get(event.constructor)
    if (pool) pool.push(event)
    else pools.set(event.constructor, [event])
  }
}

const pools = new Map<unknown, Event[]>()

/** All property changes share one event type; `property` names the member that changed. */
export class PropertyEvent extends Event {
  static readonly PROPERTY_CHANGE = 'propertyChange'
  property = ''
}

/** Loading and connection failures, told apart from other events by their class. */
export class IOErrorEvent extends Event {}
