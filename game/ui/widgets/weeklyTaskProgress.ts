import { ProgressBar } from '../../../engine/ui/controls'
import { registerGlobal } from '../../core/util/registerGlobal'

interface Milestone {
  /** The score that it takes. */
  realValue: number
  /** Where it stands on the bar. */
  oriValue: number
}

/** A bar between milestones that stand evenly, whatever scores they take. */
export class WeeklyTaskProgress extends ProgressBar {
  /** Rising. */
  valueList: Milestone[] = []

  setRealValue(score: number): void {
    const next = this.valueList.findIndex(({ realValue }) => realValue > score)
    if (next < 0) {
      this.value = this.maximum
      return
    }
    const to = this.valueList[next]!
    const from = this.valueList[next - 1] ?? { realValue: 0, oriValue: 0 }
    const part = (score - from.realValue) / (to.realValue - from.realValue)
    this.value = from.oriValue + part * (to.oriValue - from.oriValue)
  }
}
registerGlobal('WeeklyTaskProgress', WeeklyTaskProgress)
