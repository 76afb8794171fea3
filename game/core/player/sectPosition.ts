import { getConfig } from '../../../framework/data/tables'
import { getUserField } from './userField'

export interface PositionRow {
  id: number
  /** Titles, one for each sex. */
  name: string
  atkPer: number
  defPer: number
  hpPer: number
  [field: string]: unknown
}

/** The row of the player's position in the sect. */
export function getPositionRow(): PositionRow {
  return getConfig('group_position_json', getUserField('pos') || 1)
}

/** What the position does to an attribute: 1.2 is a fifth more. */
export function getPositionBonus(stat: string): number {
  return 1 + (Number(getPositionRow()?.[`${stat}Per`]) || 0) / 100
}
