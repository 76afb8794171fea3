import { singleton } from '../../../framework/runtime/singleton'
import { NewWuxueModel } from '../../models/newWuxue/newWuxueModel'
import { EquipSlot } from '../../models/role/equipSlot'
import { equipMasterOf } from '../../shared/growth/equipment'
import type { PlayerRole } from '../../shared/playerCard'
import { PlayerInfoData } from './playerInfoData'

export type Whose = 'my' | 'other'

/** One of the two whom the pages know, for views that show both alike. */
export function shownPlayer(whose: Whose) {
  const info = singleton(PlayerInfoData)
  return whose === 'my'
    ? {
        role: info.myRoleData,
        token: info.myUseToken,
        powers: info.myFormatAttrs,
        modules: info.myModuleAttrs,
      }
    : {
        role: info.otherRoleData,
        token: info.otherUseToken,
        powers: info.otherFormatAttrs,
        modules: info.otherModuleAttrs,
      }
}

/** What he wears at a position; nothing where his record has no such position. */
export function slotAt(role: PlayerRole, position: number): EquipSlot | undefined {
  const record = role.equip?.[position]
  if (!record) {
    console.log('数据错误')
    return undefined
  }
  const slot = EquipSlot.create(record, position)
  // Without a tier of its own the slot would take the viewer's.
  return Object.assign(slot, {
    isOther: true,
    masterLv: equipMasterOf(role),
    gemMasterLv: role.gemMaster ?? 0,
  })
}

export function artsOf(whose: Whose): NewWuxueModel[] {
  const { myTalent, otherTalent } = singleton(PlayerInfoData)
  const { card = {}, group = 0, cardAc } = shownPlayer(whose).role
  const talents = whose === 'my' ? myTalent : otherTalent
  return NewWuxueModel.getOtherUserList(card, talents, group, whose, cardAc || 1)
}
