import type { AttributeKey } from '../../power'
import { EquipEntryType } from '../kinds'
import { part } from '../ruler'
import { equipTiers } from './equip'
import { skillTalent } from './skill'
import { byId, count } from './table'

/** Something that a piece of equipment can do beside its attributes. */
export interface EquipEntryRow {
  id: number
  type: number
  /** By kind: an attribute's key, a meridian, a share of the piece, levels less to wear it. */
  value: AttributeKey | number
  value1?: number
  desc?: string
}

/** Six for each tier; they weigh a fiftieth of the body at its time. */
export function propertyEntries(tier: number): EquipEntryRow[] {
  const share = part(equipTiers[tier - 1]!.middle, 0.02, 0.02, 0.02)
  const values = { ...share, perHit: tier, perDodge: tier, perCrit: tier }
  return Object.entries(values).map(([key, value1], i) => ({
    id: 100 * tier + i + 1,
    type: EquipEntryType.property,
    value: key as AttributeKey,
    value1,
  }))
}

export const talentEntries: EquipEntryRow[] = count(6).flatMap((meridian) =>
  [1, 2].map((points) => ({
    id: 2000 + 10 * meridian + points,
    type: EquipEntryType.talent,
    value: meridian,
    value1: points,
    desc: `${skillTalent[meridian]!.name}+${points}`,
  })),
)

export const additionEntries: EquipEntryRow[] = [0.03, 0.06, 0.1].map((value, i) => ({
  id: 3001 + i,
  type: EquipEntryType.addition,
  value,
  desc: `装备属性+${Math.round(value * 100)}%`,
}))

/** Never by 0: such a piece could be worn at any level. */
export const levelEntries: EquipEntryRow[] = [5, 10].map((value, i) => ({
  id: 4001 + i,
  type: EquipEntryType.level,
  value,
  desc: `穿戴等级-${value}`,
}))

export const equipEntry = byId([
  ...equipTiers.flatMap((_, tier) => propertyEntries(tier + 1)),
  ...talentEntries,
  ...additionEntries,
  ...levelEntries,
])
