import { type PropertyRowData, withNext } from '../../core/attributes/propertyRows'
import { getUserField } from '../../core/player/userField'
import { equipMasterOf, equipMasterPer } from '../../shared/growth/equipment'
import type { EquipMasterRow } from '../../shared/growth/rows/equipMaster'
import type { AttributeKey } from '../../shared/power'
import { tableRows } from '../tableRows'

/** The player's tier of the equipment mastery. */
export const getEquipMasterLv = (): number => equipMasterOf(getUserField() ?? {})

export const getEquipMasterConf = (): EquipMasterRow | undefined =>
  tableRows.row('equip_master', getEquipMasterLv())

/** What a tier adds to an attribute, in percent; the player's own tier when none is given. */
export function getEquipMasterPer(key: AttributeKey, tier?: number): number {
  return equipMasterPer(key, tier || getEquipMasterLv(), tableRows)
}

/** The row with what the mastery of whoever wore the piece would add, where that is anything. */
export function withMastery(row: PropertyRowData, tier?: number): PropertyRowData {
  const more = Math.floor((row.num * getEquipMasterPer(row.key as AttributeKey, tier)) / 100)
  return more ? withNext(row, more) : row
}
