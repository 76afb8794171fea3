import { Event } from '../events/event'

/**
 * One finger. Order at release: END (or RELEASE_OUTSIDE on the begin object when the finger ended elsewhere), then TAP
 * on the nearest common ancestor of the begin and end objects. A scroller that takes the finger over sends CANCEL to
 * the begin object, and no TAP follows.
 */
export declare class TouchEvent extends Event {
  static readonly BEGIN = 'touchBegin'
  static readonly MOVE = 'touchMove'
  static readonly END = 'touchEnd'
  static readonly CANCEL = 'touchCancel'
  static readonly RELEASE_OUTSIDE = 'touchReleaseOutside'
  static readonly TAP = 'touchTap'
  stageX: number
  stageY: number
  readonly localX: number
  readonly localY: number
  touchId: number
}

/** Takes the running touch away from its begin object: CANCEL now, no TAP later. */
export declare function cancelTouch(): void
