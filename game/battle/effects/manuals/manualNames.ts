/*
 * Tells striking manuals from protecting ones by their label in the skill table, and builds the
 * names of their movies and sounds from stage and id.
 */
import { getConfig } from '../../../../framework/data/tables'
import { getUserField } from '../../../core/player/userField'
import type { UltimateStage } from '../../../models/newWuxue/jueXueRules'

/**
 * Without an id the label is 0, which is neither kind.
 */
const labelOf = (id: number | undefined) =>
  id ? getConfig<number>('unique_skin_skill_json', `${id}.label`, 0) : 0

/** Manuals strike or protect. */
export const isAtkMiji = (id?: number): boolean => labelOf(id) === 1
export const isDefMiji = (id?: number): boolean => labelOf(id) === 2

/** Without an id it is the manual that the player wears. */
export const secretSkillMovieName = (stage: UltimateStage, id = getUserField('cardEso')): string =>
  `secret_skill_${stage}_${id}_ske_json`

export const secretSkillSoundName = (stage: UltimateStage, id = getUserField('cardEso')): string =>
  stage === 'env' ? secretSkillMovieName(stage, id) : `secret_skill_${stage}_${id}_mp3`
