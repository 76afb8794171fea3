import { getOption } from '../../../framework/runtime/options'
import { getUserField } from './userField'

/** Chapters of the new player's guide, as bits of the record's `guide`. */
export enum GuideBit {
  video = 1,
  name = 2,
  fight2 = 4,
  collect = 8,
  wuxueGet = 16,
  wuxueQianghua = 32,
  wuxueQianghua1 = 64,
  fight1 = 128,
  chouka = 256,
  armSkin1 = 512,
  armSkin2 = 1024,
}

const every = 2 * GuideBit.armSkin2 - 1

const hasDone = (chapters: number) => ((getUserField('guide') ?? 0) & chapters) === chapters

export function isGuideDone(): boolean {
  return String(getOption('skipGuide')) === '1' || hasDone(every)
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
