import { guard } from '../../../engine/events/failures'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { paidRequest } from '../../core/net/payments'
import { isReply } from '../../core/net/requests'
import { lockedRequest } from '../../core/player/lockedRequest'
import { UserInfoService } from '../../core/player/userInfoService'
import { whileInSession } from '../../core/session/onSessionEnd'
import { getQualityColor } from '../../core/view/format'
import { toChineseNumber } from '../../core/view/wording'
import { getEquipMasterLv } from '../../models/role/equipMaster'
import type { EquipPropModel } from '../../models/role/equipPropModel'
import { EquipSlot } from '../../models/role/equipSlot'
import { shownTier } from '../../models/shownTier'
import { tableRows } from '../../models/tableRows'
import { closed } from '../../ui/growth/closed'
import { GradeUpProgressBox } from '../../ui/growth/gradeUpProgressBox'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { UIOpen } from '../../ui/views/uiOpen'
import { EquipAppraiseBox } from './compare/equipAppraiseBox'
import { EquipCompareBox } from './compare/equipCompareBox'
import { EquipMasterPromotionView } from './master/equipMasterPromotionView'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    equip_entry_unlock: true
  }
}

/**
 * Puts on a piece, or with 0 the best of everything. Settles when the player has closed all that follows from it, with
 * false when the server refused.
 */
export async function wearEquip(cId: number, callback?: () => unknown, context?: unknown): Promise<boolean> {
  const before = EquipSlot.masterCount
  shownTier.equip.begin()
  const reply = await whileInSession(lockedRequest('e.a', { cId }))
  if (!reply) return false
  guard(() => callback?.call(context))
  if (shownTier.equip.take()) {
    const tier = getEquipMasterLv()
    // Levels and power that came with the tier are told when its movie is over.
    await closed(EquipMasterPromotionView.show())
    await tellProgress()
    const title = { jie: toChineseNumber(tier), color: getQualityColor(tier) }
    const rewards = CommonRewardPanel.show(reply.awds, tr('main@equipMasterAwd', title))
    if (rewards) await closed(rewards)
  } else {
    singleton(UserInfoService).lockChange(false)
    if (EquipSlot.masterCount > before) await tellProgress(before)
  }
  return true
}

/** How many positions are ready for the next tier; nothing when there is none or they have only begun. */
export async function tellProgress(pre = 0): Promise<void> {
  const next = tableRows.row('equip_master', getEquipMasterLv() + 1)
  const has = EquipSlot.masterCount
  if (!next || has <= 0) return
  const progress = { pre, need: EquipSlot.MaxPos, has, c: next }
  await closed(UIOpen.openBox(new GradeUpProgressBox(), 'equip', progress))
}

/** Shows what a found piece can do, and lets the player choose. False when nothing was chosen. */
export async function appraiseThenCompare(worn: EquipPropModel, found: EquipPropModel): Promise<boolean> {
  if (!isReply(await paidRequest('e.h', { cId: found.cId }))) return false
  put('equip_entry_unlock')
  await closed(EquipAppraiseBox.show(found))
  const box = EquipCompareBox.show(worn, found)
  await closed(box)
  if (box.choice === 'found') return wearEquip(found.cId, () => put('CLOSE_EQUIP_CHANGE_VIEW'))
  return box.choice === 'worn'
}
