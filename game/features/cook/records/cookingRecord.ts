import { PartnerModel } from '../../../models/partner/partnerModel'
import { type CookingDish, dishHealth } from '../../../shared/food'
import { FoodRecord, raisedByPosition } from './foodRecord'

/** A dish over the fire. */
export class CookingRecord extends FoodRecord<CookingDish> {
  static readonly s_pool: CookingRecord[] = []

  get npcName(): string {
    return FoodRecord.getNpcName(this.data.nId)
  }

  /** How close the player and the cook were when it was done, or are by now. */
  get favour(): number {
    return this.data.favour ?? PartnerModel.get(this.data.nId)?.pg ?? 0
  }

  get hp(): number {
    const { hp, nId, time } = this.data
    return Math.floor(raisedByPosition(hp ?? dishHealth(PartnerModel.get(nId)?.pg ?? 0, time)))
  }
}
