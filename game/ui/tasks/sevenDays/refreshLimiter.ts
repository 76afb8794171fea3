import { clearTimeout, setTimeout } from '../../../../engine/time/timers'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { serverNow } from '../../../core/time/serverClock'

const apart = 5

/** Whatever changes, there is one refresh in five seconds; the last change is seen in the end. */
export class RefreshLimiter implements Disposable {
  private last: number | undefined
  private timer = 0

  constructor(private readonly refresh: () => void) {}

  /** A refresh has come, for whatever reason. */
  refreshed(): void {
    this.last = serverNow()
    this.dispose()
  }

  trigger(): void {
    if (this.timer) return
    const next = (this.last ?? Number.NEGATIVE_INFINITY) + apart
    if (serverNow() >= next) {
      this.refresh()
      return
    }
    const wait = next * 1000 - serverNow(false) + 100
    this.timer = setTimeout(
      () => {
        this.timer = 0
        this.refresh()
      },
      null,
      wait,
    )
  }

  dispose(): void {
    clearTimeout(this.timer)
    this.timer = 0
  }
}
