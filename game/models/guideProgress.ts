/*
 * Tells from the bits of the player's `guide` field which chapters of the first guide are over.
 */
import { cache } from '../../framework/data/cache'
import { getOption } from '../../framework/runtime/options'
import { getUserField } from '../core/player/userField'

/** Chapters of the first guide, as bits of the player's record. They end in any order. */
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

/**
 * The sum of all bits above, 1 to 1024; a new chapter has to be added here too.
 */
const all = 2047

const has = (bit: GuideBit): boolean => ((getUserField('guide') ?? 0) & bit) !== 0

export function isGuideDone(): boolean {
  const done = cache.get<number>('User.getInfo', 'i.guide', 0)
  return String(getOption('skipGuide')) === '1' || (done & all) === all
}

export const isNewPlayerGuide = (): boolean => !has(GuideBit.name) || !has(GuideBit.fight2)
export const isFight1GuidePending = (): boolean => !has(GuideBit.fight1)
/**
 * With 64 set this holds; with 192 it does not, as 128 is set too.
 */
export const isFight1GuideNext = (): boolean => isFight1GuidePending() && has(GuideBit.wuxueQianghua1)
export const isChoukaGuidePending = (): boolean => !has(GuideBit.chouka)
