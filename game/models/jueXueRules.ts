import { getUserField } from '../core/player/userField'

/** The moments of an ultimate that have pictures and sounds. */
export type UltimateStage = 'hit' | 'ready' | 'shoot' | 'show' | 'env'

const fullLevel = 4

export const isJueXueFullEffect = (level = 1): boolean => level >= fullLevel

/** Sects whose ultimate looks weaker at first. */
const weakerAtFirst: Partial<Record<string, readonly number[]>> = {
  hit: [3, 4, 5, 6],
  ready: [4],
  shoot: [1, 6],
  show: [3, 4, 6],
}

const ownLevel = (): number => getUserField('cardSkill')?.atk ?? 1

/** Without sect and level they are the player's own. */
export function getJueXueMovie(
  stage: UltimateStage,
  group = getUserField('group'),
  level = ownLevel(),
): string {
  const isWeak = !isJueXueFullEffect(level) && weakerAtFirst[stage]?.includes(group)
  return `unique_skill_${stage}_${group}${isWeak ? '_lower' : ''}_ske_json`
}

export function getJueXueSound(stage: UltimateStage, group = getUserField('group')): string {
  return stage === 'env' ? getJueXueMovie(stage, group) : `unique_skill_${stage}_${group}_mp3`
}
