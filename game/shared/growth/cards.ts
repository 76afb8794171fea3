import { type AttributeKey, percentOf } from '../power'
import type { GrowthRows } from './growthRows'
import type { SkillRow, SkillTalentRow } from './rows/skill'

export const SKILL_MAX = 240
/** Up to here anybody can learn; then a sect has to teach. */
export const SECTLESS_SKILL_MAX = 30

/** What the mastery of the arts makes of them: 1.04 is four percent more. */
export function cardFactor(key: AttributeKey, tier: number, rows: GrowthRows): number {
  return 1 + percentOf(key, rows.row('skill_master', tier || 1)) / 100
}

/** One attribute of a martial art at a level, with so many points on its meridian. */
export function cardValue(
  key: AttributeKey,
  row: SkillRow | undefined,
  talent: SkillTalentRow | undefined,
  points: number,
  factor: number,
): number {
  const own = (row?.[key] ?? 0) * (1 + points * (talent?.addition ?? 0))
  return Math.floor((own + points * (talent?.[key] ?? 0)) * factor)
}
