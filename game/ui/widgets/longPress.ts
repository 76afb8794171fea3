/*
 * Turns a held touch on a display object into repeated calls of a callback. A press starts a 500
 * ms wait, which gives way to a 100 ms interval; a release, a cancelled touch, stop() or dispose()
 * ends it. After stop() the next press starts again, while dispose() also drops the listeners.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import {
  addDisposableListener,
  setDisposableInterval,
  setDisposableTimeout,
} from '../../core/util/disposables'

/** Repeats what a button does while it is held. A tap is the button's own matter. */
export class LongPressRepeater implements Disposable {
  private timer: Disposable | null = null
  private listeners: Disposable[]

  constructor(
    target: DisplayObject,
    private readonly repeat: () => unknown,
  ) {
    this.listeners = [
      addDisposableListener(target, TouchEvent.BEGIN, this.begin, this),
      ...[TouchEvent.END, TouchEvent.CANCEL, TouchEvent.RELEASE_OUTSIDE].map((type) =>
        addDisposableListener(target, type, this.stop, this),
      ),
    ]
  }

  /** Until the next press. */
  stop(): void {
    this.timer?.dispose()
    this.timer = null
  }

  dispose(): void {
    this.stop()
    this.listeners = dispose(this.listeners)
  }

  private begin(): void {
    this.stop()
    // One field holds first the timeout, then the interval, so stop() ends whichever is running.
    this.timer = setDisposableTimeout(() => {
      this.timer = setDisposableInterval(this.repeat, 100)
    }, 500)
  }
}
