import type { CookedDish as Dish } from '../../../shared/food'
import { FoodRecord, raisedByPosition } from './foodRecord'

/** A dish of the player's own, free or on one of his tables. */
export class CookedDish extends FoodRecord<Dish> {
  static readonly s_pool: CookedDish[] = []

  get hp(): number {
    return raisedByPosition(this.data.hp)
  }

  /** When its banquet ends. */
  get time(): number {
    return this.data.endTime ?? 0
  }
}
