import { equipPositions } from './equip'
import { count } from './table'

/** A step of strengthening. It belongs to the position, whatever is worn there. */
export interface EquipLvRow {
  lv: number
  /** What it adds to the piece, in hundredths of a percent. */
  per: number
  /** Strengthening stones. */
  need: number
  /** Coins. The forge speaks of stones alone, so it takes nothing else. */
  cost: number
  type_id: number
}

export const STRENGTH_MAX = 100

/** Steep at first: attributes are whole numbers, and no step of a beginner may come to nothing. */
function strengthPer(lv: number): number {
  if (lv <= 10) return 1200 + 800 * lv
  return lv <= 30 ? 6000 + 400 * lv : 15000 + 100 * lv
}

export const equipLv: Record<string, EquipLvRow[]> = Object.fromEntries(
  equipPositions.map((position) => [
    position,
    count(STRENGTH_MAX).map((lv) => ({
      lv,
      per: strengthPer(lv),
      need: lv + 1,
      cost: 0,
      type_id: position,
    })),
  ]),
)
