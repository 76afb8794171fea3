/*
 * Reckons a monster's power from its table row and remembers it by id until the session ends.
 * getMonsterPower returns the remembered value whatever stage is asked for, and resetMonsterPower
 * reckons it again and replaces it.
 */
import { getConfig } from '../../../framework/data/tables'
import { type Attributes, powerOf, propertyKeys } from '../../shared/power'
import type { MonsterRow } from '../../shared/world/rows'
import { onSessionEnd } from '../session/onSessionEnd'

const powers = new Map<number, number>()
onSessionEnd(() => powers.clear())

/** The stage counts only when the power is reckoned for the first time, or anew. */
export function getMonsterPower(id: number, stage = 0): number {
  return powers.get(id) ?? resetMonsterPower(id, stage)
}

export function resetMonsterPower(id: number, stage = 0): number {
  const power = powerOf(attributesOf(getConfig('monster_json', id), stage))
  powers.set(id, power)
  return power
}

function attributesOf(row: MonsterRow | null, stage: number): Attributes {
  const attributes: Attributes = {}
  for (const key of propertyKeys)
    if (row && key in row) attributes[key] = row[key as keyof MonsterRow] as number
  const ratios = stage > 0 && row?.stage?.[stage]
  if (ratios) {
    // Ratios are percentages of the copied values, so the table row stays as it was: hp 400 with a
    // ratio of 150 becomes 600.
    attributes.atk = (attributes.atk! * ratios.stageAtkRatio) / 100
    attributes.def = (attributes.def! * ratios.stageDefRatio) / 100
    attributes.hp = (attributes.hp! * ratios.stageHpRatio) / 100
  }
  return attributes
}
