/*
 * Gives views the health and power of an eaten dish for both eaters, with the position's bonus
 * worked out anew on each read.
 */
import type { PropertyRowData } from '../../../core/attributes/propertyRows'
import type { EatenDish } from '../../../shared/food'
import { powerOf } from '../../../shared/power'
import { FoodRecord, healthRow, raisedByPosition } from './foodRecord'

/** A dish that was eaten; at a banquet somebody else has eaten too. */
export class EatenRecord extends FoodRecord<EatenDish> {
  static readonly s_pool: EatenRecord[] = []

  get hp(): number {
    return raisedByPosition(this.data.hp)
  }

  get time(): number {
    return this.data.eatTime
  }

  /**
   * Counts as 0 when the data has no such value; 50 at 20 percent gives 50 * 120 / 100 = 60.
   */
  get tHp(): number {
    return raisedByPosition(this.data.tHp ?? 0)
  }

  get tPower(): number {
    return powerOf({ hp: this.tHp })
  }

  getTPowerPropertys(): PropertyRowData[] {
    return [healthRow(this.tHp)]
  }
}
