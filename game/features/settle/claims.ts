import { singleton } from '../../../framework/runtime/singleton'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { lockedRequest } from '../../core/player/lockedRequest'
import { UserInfoService } from '../../core/player/userInfoService'
import { whileInSession } from '../../core/session/onSessionEnd'
import { forgetSettleRewards, getHangId, getHangTs, getMaxSettleTime } from '../../models/newWuxue/idle'
import { getTrainIncome } from '../../models/newWuxue/trainIncome'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { IdleRewardPanel } from '../../ui/rewards/idleRewardPanel'

/** New levels and power wait until the player has seen what led to them. */
function tellEffectsAfter(rewards: UIComponent | undefined): void {
  const release = () => singleton(UserInfoService).lockChange(false)
  if (rewards) rewards.exit(release)
  else release()
}

/** Claims what training has brought, and shows it with the time that it took. */
export async function claimSettleRewards(): Promise<void> {
  const began = getHangTs()
  const income = getTrainIncome(getHangId())
  const reply = await whileInSession(lockedRequest('h.ab'))
  if (!reply) return
  forgetSettleRewards()
  const seconds = Math.min(reply.settleTs - began, getMaxSettleTime())
  tellEffectsAfter(IdleRewardPanel.show(reply.award, seconds, income))
}

/** Claims an hour of training at once. False when it was refused, or nobody knows. */
export async function claimQuickSettle(p: { useItem?: 1 }): Promise<boolean> {
  const reply = await whileInSession(lockedRequest('h.ad', p))
  if (reply) tellEffectsAfter(CommonRewardPanel.show(reply.award))
  return !!reply
}
