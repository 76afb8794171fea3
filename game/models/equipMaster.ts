import { getUserField } from '../core/player/userField'
import { equipMasterOf, equipMasterPer } from '../shared/growth/equipment'
import type { EquipMasterRow } from '../shared/growth/rows/equipMaster'
import type { AttributeKey } from '../shared/power'
import { tableRows } from './tableRows'

/** The player's tier of the equipment mastery. */
export const getEquipMasterLv = (): number => equipMasterOf(getUserField() ?? {})

export const getEquipMasterConf = (): EquipMasterRow | undefined =>
  tableRows.row('equip_master', getEquipMasterLv())

/** What a tier adds to an attribute, in percent; the player's own tier when none is given. */
export function getEquipMasterPer(key: AttributeKey, tier?: number): number {
  return equipMasterPer(key, tier || getEquipMasterLv(), tableRows)
}
