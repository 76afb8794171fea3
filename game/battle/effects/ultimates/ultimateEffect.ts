/*
 * Builds the opening of an ultimate from a table ordered by sect and leaves it to the caller to
 * start it with execute.
 */
import { UniqueSkillCast4, UniqueSkillCast5, UniqueSkillDelayedShot, UniqueSkillShot } from './casts'
import type { HitPlace, UniqueSkillEffect } from './uniqueSkillEffect'
import { UniqueSkillFan } from './uniqueSkillFan'
import { UniqueSkillRings } from './uniqueSkillRings'

/** By sect. */
const kinds: readonly (new (place: HitPlace, level?: number) => UniqueSkillEffect)[] = [
  UniqueSkillShot,
  UniqueSkillFan,
  UniqueSkillRings,
  UniqueSkillCast4,
  UniqueSkillCast5,
  UniqueSkillDelayedShot,
]

/** The opening of the player's own ultimate; nothing without a sect. */
export function ultimateEffect(sect: number, place: HitPlace, level: number): UniqueSkillEffect | null {
  // Sects count from 1, so 3 takes index 2, the rings; 0 or 7 finds no entry and gives null.
  const Kind = kinds[sect - 1]
  return Kind ? new Kind(place, level) : null
}
