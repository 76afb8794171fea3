/*
 * Reads the player's guide progress as a bit mask, which each question here tests for its own
 * chapters.
 */
import { getOption } from '../../../framework/runtime/options'
import { everyGuide, GuideBit } from '../../shared/guideBits'
import { getUserField } from './userField'

/**
 * Every bit asked for must be set: 66 & 6 is 2, not 6, so that is not done. A missing field counts
 * as 0.
 */
const hasDone = (chapters: number) => ((getUserField('guide') ?? 0) & chapters) === chapters

export function isGuideDone(): boolean {
  return String(getOption('skipGuide')) === '1' || hasDone(everyGuide)
}

/** The story that every new player goes through first. */
export function isNewPlayerGuide(): boolean {
  return !hasDone(GuideBit.name | GuideBit.fight2)
}

export function isFight1GuidePending(): boolean {
  return !hasDone(GuideBit.fight1)
}

export function isFight1GuideNext(): boolean {
  return isFight1GuidePending() && hasDone(GuideBit.wuxueQianghua1)
}

export function isChoukaGuidePending(): boolean {
  return !hasDone(GuideBit.chouka)
}
