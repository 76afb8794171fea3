import { changeGuiding, isGuideActive } from '../../../core/session/sessionValues'
import type { GuideStep } from './guideStep'

/**
 * What the steps of one guide share. While it is counted in, boxes and invitations wait and quests lead nowhere, so it is
 * counted out on every way out.
 */
export class GuideRun {
  /** More than one while a step has a list of its own. */
  readonly running = new Set<GuideStep>()
  /** It wants to lead, and does so unless it rests. */
  private leads = false
  isCounted = false

  countIn(): void {
    this.leads = true
    if (this.isCounted) return
    this.isCounted = true
    changeGuiding(true)
  }

  countOut(): void {
    this.leads = false
    this.rest()
  }

  /** While it has nothing to show, quests and other guides may lead the player. */
  rest(): void {
    if (!this.isCounted) return
    this.isCounted = false
    changeGuiding(false)
  }

  /** False while another guide leads. */
  get mayLead(): boolean {
    return !this.leads || this.isCounted || !isGuideActive()
  }

  resume(): void {
    if (this.leads && this.mayLead) this.countIn()
  }

  stopSteps(): void {
    for (const step of [...this.running]) step.stop()
  }

  end(): void {
    this.stopSteps()
    this.countOut()
  }
}
