import { Event } from '../events/event'
import { together } from '../events/failures'
import type { DisplayObject } from './displayObject'
import type { Stage } from './stage'

/**
 * One finger. MOVE and END go to what lies under it. Order at release: END, RELEASE_OUTSIDE on the begin object when the
 * finger ended elsewhere, then TAP on the nearest common ancestor of the begin and end objects. A scroller that takes
 * the finger over sends CANCEL to the begin object, and no TAP follows.
 */
export class TouchEvent extends Event {
  static readonly BEGIN = 'touchBegin'
  static readonly MOVE = 'touchMove'
  static readonly END = 'touchEnd'
  static readonly CANCEL = 'touchCancel'
  static readonly RELEASE_OUTSIDE = 'touchReleaseOutside'
  static readonly TAP = 'touchTap'
  stageX = 0
  stageY = 0
  /** Another one for every touch, from its begin to its tap. */
  touchId = 0

  /** In the target's own pixels. */
  get localX(): number {
    return (this.target as DisplayObject).toLocal(this.stageX, this.stageY).x
  }

  get localY(): number {
    return (this.target as DisplayObject).toLocal(this.stageX, this.stageY).y
  }
}

let running: TouchDispatcher | null = null
let touches = 0

/** Takes the running touch away from its begin object: CANCEL now, no TAP later. */
export function cancelTouch(): void {
  running?.cancel()
}

/** Turns the finger's way over the stage into events. */
export class TouchDispatcher {
  /** The begin object and its ancestors as they were then; empty once the touch was taken away. */
  private path: DisplayObject[] = []
  private x = 0
  private y = 0
  private id = 0

  constructor(private readonly stage: Stage) {}

  begin(x: number, y: number): void {
    running = this
    this.id = ++touches
    const target = this.find(x, y)
    this.path = ancestors(target)
    this.send(target, TouchEvent.BEGIN)
  }

  move(x: number, y: number): void {
    if (x === this.x && y === this.y) return
    this.send(this.find(x, y), TouchEvent.MOVE)
  }

  end(x: number, y: number): void {
    const target = this.find(x, y)
    // Buttons may exchange the picture under the finger when it leaves them.
    const reached = ancestors(target)
    together(
      () => this.send(target, TouchEvent.END),
      () => this.release(reached),
    )
  }

  /** Comes after END, whose listeners may still take the touch away. */
  private release(reached: DisplayObject[]): void {
    const { path } = this
    this.path = []
    running = null
    if (!path.length) return
    together(
      () => path[0] !== reached[0] && this.send(path[0], TouchEvent.RELEASE_OUTSIDE),
      () => {
        const common = path.find((object) => reached.includes(object))
        if (common?.stage) this.send(common, TouchEvent.TAP)
      },
    )
  }

  cancel(): void {
    const [target] = this.path
    this.path = []
    if (target) this.send(target, TouchEvent.CANCEL)
  }

  /** The device took the finger away, as for a system gesture: everybody who follows it has to let go. */
  abort(): void {
    together(
      () => this.cancel(),
      () => this.end(this.x, this.y),
    )
  }

  private find(x: number, y: number): DisplayObject {
    this.x = x
    this.y = y
    const found = this.stage.hit(x, y)
    return found?.touchEnabled ? found : this.stage
  }

  private send(target: DisplayObject, type: string): void {
    const event = Event.create(TouchEvent, type, true, true)
    event.stageX = this.x
    event.stageY = this.y
    event.touchId = this.id
    target.dispatchEvent(event)
    Event.release(event)
  }
}

function ancestors(object: DisplayObject): DisplayObject[] {
  const list: DisplayObject[] = []
  for (let each: DisplayObject | null = object; each; each = each.parent) list.push(each)
  return list
}
