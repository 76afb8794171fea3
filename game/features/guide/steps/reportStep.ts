import { singleton } from '../../../../framework/runtime/singleton'
import { setTimeout } from '../../../../framework/runtime/timers'
import { beginAnew, guideReq } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { UserInfoService } from '../../../core/player/userInfoService'
import { statEvent } from '../../../core/report/statReport'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { GuideStep } from './guideStep'

const patienceMs = 10_000

/** Tells the server that a guide is done, and shows what that brings. */
export class ReportStep extends GuideStep {
  constructor(
    private readonly index: number,
    private readonly awards = false,
  ) {
    super()
  }

  protected override onExecute(): void {
    const patience = setTimeout(beginAnew, null, patienceMs)
    this.hold(patience)
    void this.report().finally(() => patience.dispose())
  }

  private async report(): Promise<void> {
    const user = singleton(UserInfoService)
    // New levels and the like would come up between the report and its rewards.
    user.lockChange(true)
    const release = () => user.lockChange(false)
    try {
      const { awards = [] } = await guideReq('u.l', { step: this.index })
      getUserField().guide |= 1 << this.index
      const box = this.awards ? CommonRewardPanel.show(awards) : undefined
      if (box) box.exit(release)
      else release()
      statEvent({ type: this.index })
      this.dispose()
    } catch {
      // The player has been told, and begins anew.
      release()
    }
  }
}
