import { getConfig } from '../../../../framework/data/tables'
import { getUserField } from '../../../core/player/userField'
import { getFoodList, isCookSlotOpen } from '../../../models/food'
import type { CookingDish } from '../../../shared/food'

/** A place to cook at. */
export interface Pit {
  id: number
  /** What it costs to have it. */
  cost: number
  isOpen: boolean
  cook?: CookingDish
}

/** Those that the player has, and the next one to be had. */
export function getPits(): Pit[] {
  const rows = Object.values(
    getConfig<Record<string, { id: number; cost: number }>>('cook_position_cost_json'),
  )
  const dishes = getFoodList()
  return rows.slice(0, getUserField('cookNum') + 1).map(({ id, cost }) => ({
    id,
    cost,
    isOpen: isCookSlotOpen(id),
    cook: dishes.find(({ pos }) => pos === id - 1),
  }))
}
