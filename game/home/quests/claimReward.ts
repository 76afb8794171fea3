import { singleton } from '../../../framework/runtime/singleton'
import { syncFightPower } from '../../core/fight/fightPower'
import { UserInfoService } from '../../core/player/userInfoService'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { claimQuest, type QuestKind } from '../../models/quests/claimQuest'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'

/** After this one the player fights with arts that the scene has not heard of. */
const newArts = 107

const claiming = new Set<QuestKind>()
onSessionEnd(() => claiming.clear())

/**
 * Claims a quest and shows what it pays. What follows from that, such as a new level, waits until the player has seen it.
 * A second tap waits for the first.
 */
export async function claimReward(kind: QuestKind, id: number): Promise<void> {
  if (claiming.has(kind)) return
  claiming.add(kind)
  const user = singleton(UserInfoService)
  const release = () => user.lockChange(false)
  user.lockChange(true)
  const awards = await claimQuest(kind, id)
  claiming.delete(kind)
  if (awards && kind === 'main' && id === newArts) syncFightPower(true)
  if (!awards?.length) release()
  else if (kind === 'main') CommonRewardPanel.show2(awards, '', release)
  else CommonRewardPanel.show(awards)!.exit(release)
}
