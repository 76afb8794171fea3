import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { lockedRequest } from '../../../boot/session/sessionManager'
import { singly } from '../../../core/net/requests'
import { whileInSession } from '../../../core/session/onSessionEnd'
import type { RewardEntry } from '../../../core/types/records'
import { getQualityColor, toChineseNumber } from '../../../core/view/format'
import { WuxueMasterModel } from '../../../models/newWuxue/wuxueMasterModel'
import { closed } from '../../../ui/growth/closed'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { WuxueEvents } from '../wuxueEvents'
import { WuxuePromotionView } from './wuxuePromotionView'

/** Nobody has to ask for a tier: it comes as soon as all six books are ready. */
export const checkMaster = singly(async () => {
  const master = singleton(WuxueMasterModel)
  if (!master.canLvUp()) return
  const reply = await whileInSession(lockedRequest<{ awds?: RewardEntry[] }>('cdn.b'))
  if (!reply) return
  put(WuxueEvents.property_change)
  // Levels and power that came with the tier are told when its movie is over.
  await closed(UIOpen.openBox(new WuxuePromotionView()))
  const title = { jie: toChineseNumber(master.lv), color: getQualityColor(master.lv) }
  CommonRewardPanel.show(reply.awds, tr('main@wuxueMasterAwd', title))
})
