/*
 * Writes the numbers of hidden boxes and bosses and runs a countdown to the next ones, or says
 * that the round is over. Calling show repeatedly is fine: the numbers are written each time, but
 * a clock already counting to the same moment is left alone.
 */
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { Countdown } from '../../../core/time/countdown'
import { disposeNull } from '../../../core/view/delays'
import { TombData } from './tombData'

interface Labels {
  /** Boxes and bosses, and when there are more of them. */
  lbl_num_1: Label
  lbl_num_2: Label
  lbl_num_3: Label
}

/** How much the tomb still hides. */
export class HiddenCounts implements Disposable {
  private clock: Disposable | null = null
  /** The moment to which it counts. */
  private end = 0

  constructor(private readonly labels: Labels) {}

  show(): void {
    const { boxNum = 0, msNum = 0, ts = 0 } = TombData.i.p?.svInfo ?? {}
    const { lbl_num_1, lbl_num_2, lbl_num_3 } = this.labels
    lbl_num_1.text = String(boxNum)
    lbl_num_2.text = String(msNum)
    if (TombData.i.isFightOver()) {
      // The clock is stopped before the closing text is set, so it cannot write over it.
      this.dispose()
      lbl_num_3.text = tr('main@actIsEnd')
    } else if (ts !== this.end) {
      this.dispose()
      this.end = ts
      this.clock = new Countdown({ component: lbl_num_3, endTime: ts + 1, complete: () => this.show() })
    }
  }

  dispose(): void {
    this.clock = disposeNull(this.clock)
    // Forgetting the moment lets a later show start a clock again, even for the same ts.
    this.end = 0
  }
}
