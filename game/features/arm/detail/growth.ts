import { ArmBookModel } from '../../../models/arm/armBookModel'
import { growthValue, starRow } from '../../../shared/growth/book'

interface EntryGrowth {
  /** What a step adds, and the most that all may. */
  step: number
  cap: number
  /** What the claimed steps have added. */
  now: number
  isFull: boolean
  /** As the table has it, for what pays something else. */
  written: string
}

/** What an entry grows by at its star, the weapon's mastery included. */
export function growthAt(entry: ArmBookModel, tier: number): EntryGrowth | undefined {
  const { conf } = entry
  const star = starRow(conf ?? undefined, entry.lv || 1)
  if (!star || !conf) return undefined
  const raise = conf.skill ? 1 + ArmBookModel.getArmFactor(tier, conf.skill) : 1
  const { step, cap } = growthValue(star)
  const { add } = entry.getArmSpecialBaseAdd(star.lv)
  const isFull = add >= cap
  return { step: step * raise, cap: cap * raise, now: add * raise, isFull, written: star.value }
}
