import { tr } from '../../../../framework/data/locale'
import { singleton } from '../../../../framework/runtime/singleton'
import { singly } from '../../../core/net/requests'
import { lockedRequest } from '../../../core/player/lockedRequest'
import { UserInfoService } from '../../../core/player/userInfoService'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { getQualityColor } from '../../../core/view/format'
import { toChineseNumber } from '../../../core/view/wording'
import { WuxueMasterModel } from '../../../models/newWuxue/wuxueMasterModel'
import { shownTier } from '../../../models/shownTier'
import { closed } from '../../../ui/growth/closed'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { WuxuePromotionView } from './wuxuePromotionView'

/** Nobody has to ask for a tier: it comes as soon as all six books are ready. */
export const checkMaster = singly(async () => {
  const master = singleton(WuxueMasterModel)
  if (!master.canLvUp()) return
  shownTier.wuxue.begin()
  const reply = await whileInSession(lockedRequest('cdn.b'))
  if (!reply) return
  // Levels and power that came with the tier are told when its movie is over.
  if (shownTier.wuxue.take()) await promote()
  else singleton(UserInfoService).lockChange(false)
  const title = { jie: toChineseNumber(master.lv), color: getQualityColor(master.lv) }
  CommonRewardPanel.show(reply.awds, tr('main@wuxueMasterAwd', title))
})

/** Also one that came with a late answer, or while nobody looked. */
export async function tellTier(): Promise<void> {
  if (!shownTier.wuxue.take()) return
  singleton(UserInfoService).lockChange(true)
  await promote()
}

/** Its movie releases what was held back. */
const promote = () => closed(UIOpen.openBox(new WuxuePromotionView()))
