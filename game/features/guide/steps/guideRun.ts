import { changeGuiding } from '../../../core/session/sessionValues'
import type { GuideStep } from './guideStep'

/**
 * What the steps of one guide share. While it is counted in, boxes and invitations wait and quests lead nowhere, so it is
 * counted out on every way out.
 */
export class GuideRun {
  /** More than one while a step has a list of its own. */
  readonly running = new Set<GuideStep>()
  isCounted = false

  countIn(): void {
    if (this.isCounted) return
    this.isCounted = true
    changeGuiding(true)
  }

  countOut(): void {
    if (!this.isCounted) return
    this.isCounted = false
    changeGuiding(false)
  }

  stopSteps(): void {
    for (const step of [...this.running]) step.stop()
  }

  end(): void {
    this.stopSteps()
    this.countOut()
  }
}
