/*
 * Counts a label's number towards a target, one step per frame, and reports the end through a
 * callback. The position comes from the time passed since start, so slow frames skip numbers but
 * do not lengthen the roll.
 */
import { Event } from '../../../engine/events/event'
import { now } from '../../../engine/time/clock'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { addDisposableListener } from '../../core/util/disposables'
import { disposeNull } from '../../core/view/delays'

/** Lets the number that a label shows run up to another one. */
export class ScoreRoller {
  private running: Disposable | null = null
  private waiting: Disposable | null = null
  private done: (() => void) | null = null
  private delay = 0
  private from = 0
  private change = 0
  private since = 0
  private duration = 0

  constructor(private readonly label: { text: string }) {}

  start(duration: number, target: number): void {
    this.stop()
    // Text that is not a number counts as 0.
    this.from = Number.parseInt(this.label.text, 10) || 0
    this.change = target - this.from
    this.duration = duration
    this.since = now()
    this.running = addDisposableListener(display.stage, Event.ENTER_FRAME, this.tick, this)
  }

  /** Runs at the end of every roll. */
  callback(done: () => unknown, receiver: unknown = null, delay = 0): void {
    this.done = () => void done.call(receiver)
    this.delay = delay
  }

  tick(): void {
    const part = this.duration > 0 ? Math.min(1, (now() - this.since) / this.duration) : 1
    // Rounded down: halfway from 10 to 13 shows 11.
    this.label.text = String(this.from + Math.floor(this.change * part))
    if (part < 1) return
    // Stopping comes before the callback, which may start another roll that would otherwise be
    // cancelled.
    this.stop()
    if (!this.done) return
    if (this.delay > 0) this.waiting = setTimeout(this.done, null, this.delay)
    else this.done()
  }

  /**
   * Cancels a delayed callback too; a roll that is stopped early does not report its end.
   */
  stop(): void {
    this.running = disposeNull(this.running)
    this.waiting = disposeNull(this.waiting)
  }
}
