import { Event } from '../events/event'
import type { EventDispatcher } from '../events/eventDispatcher'

/** Raised when an animation passes a named frame; `data` is the name. */
export const FRAME_EVENT = 'frameEvent'

export interface Timeline {
  /** In frames, at least 1. */
  duration: number
  /** Passes when the player asks for none; 0 without end. */
  times: number
  events: readonly (readonly [frame: number, name: string])[]
}

/**
 * Where a running animation stands, in frames. It tells its owner of named frames, of the end of each pass and of the
 * last one. Passes that go by between two ticks, because the page was asleep, are told as one.
 */
export class Playhead {
  frame = 0
  running = false
  private timeline: Timeline | null = null
  private passesLeft = 0
  /** Named frames up to here were told. */
  private told = -1
  /** Changes with every start and stop, which listeners may cause in the middle of a step. */
  private turn = 0

  constructor(private readonly owner: EventDispatcher) {}

  start(timeline: Timeline, frame = 0, times = timeline.times): void {
    this.turn++
    this.timeline = timeline
    this.frame = Math.min(Math.max(0, frame), timeline.duration)
    this.told = frame - 0.001
    this.passesLeft = (times < 0 ? timeline.times : times) || Infinity
    this.running = true
  }

  stop(timeline = this.timeline, frame = this.frame): void {
    this.turn++
    this.timeline = timeline
    this.frame = timeline ? Math.min(Math.max(0, frame), timeline.duration) : 0
    this.running = false
  }

  /** False when it stands. */
  advance(frames: number): boolean {
    const { timeline, turn, owner } = this
    if (!this.running || !timeline || !(frames > 0)) return false
    const { duration } = timeline
    const next = this.frame + frames
    if (next < duration) {
      this.reach(next, timeline)
      return true
    }
    this.passesLeft -= Math.floor(next / duration)
    const ends = this.passesLeft <= 0
    this.reach(duration, timeline)
    if (turn !== this.turn) return true
    this.running = !ends
    if (!ends) {
      this.frame = next % duration
      this.told = -1
    }
    owner.dispatch(Event.LOOP_COMPLETE)
    if (turn !== this.turn) return true
    if (ends) owner.dispatch(Event.COMPLETE)
    else this.reach(this.frame, timeline)
    return true
  }

  private reach(frame: number, { events }: Timeline): void {
    const { told, turn } = this
    this.frame = frame
    this.told = frame
    for (const [at, name] of events) {
      if (at <= told || at > frame) continue
      this.owner.dispatch(FRAME_EVENT, false, name)
      if (turn !== this.turn) return
    }
  }
}
