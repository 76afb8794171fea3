import { singleton } from '../../../framework/runtime/singleton'
import { toChineseNumber } from '../../core/view/wording'
import { ArmDataManager } from '../../models/arm/armDataManager'
import { type PositionNeed, positionNeeds, reachedFor } from '../../shared/growth/positions'
import type { PositionRow } from '../../shared/growth/rows/groupPosition'
import type { UserRecord } from '../../shared/userRecord'

export interface Requirement {
  key: PositionNeed
  value: number
  /** How far the player is. */
  up: number
  /** The value in words, where it counts tiers. */
  info?: string
}

/** What the position asks for; what it doesn't mention is met anyway. */
export function requirementsOf(row: PositionRow, player: UserRecord): Requirement[] {
  return positionNeeds
    .filter((key) => row[key])
    .map((key) => {
      const [value, up] = [row[key], reachedFor(key, player)]
      if (key === 'lv') return { key, value, up }
      if (key !== 'shenbinglv') return { key, value, up, info: toChineseNumber(value) }
      const tier = weaponTier(value)
      return { key, value: tier, up: weaponTier(up), info: toChineseNumber(tier) }
    })
}

/** Of all four, those that the player meets. */
export const countMet = (requirements: readonly Requirement[]): number =>
  positionNeeds.length - requirements.filter(({ up, value }) => up < value).length

/** Players count the weapon's masteries, tables name the grades they begin with. */
const weaponTier = (grade: number): number =>
  singleton(ArmDataManager).armMasterIds.findLastIndex((id) => id <= grade) + 1
