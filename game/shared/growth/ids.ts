/** Numbers that are made by a rule. */

/** A piece of equipment, in its own table and as an item. Tiers, positions and grades count from 1. */
export const equipId = (tier: number, position: number, grade: number): number =>
  20000 + 100 * tier + 10 * position + grade

/** Before the first sect-bound quality all sects learn from the same cards. */
export const COMMON_SECT = 69

/** The card that a martial art of this position and quality is learnt from. */
export const cardId = (sect: number, position: number, quality: number): number =>
  1000 * (quality === 1 ? COMMON_SECT : sect) + 100 * position + quality

export const gemKinds = ['atk', 'def', 'hp', 'perHit', 'perDodge'] as const
export type GemKind = (typeof gemKinds)[number]

export const gemId = (kind: GemKind, quality: number): number => 7100 + 10 * gemKinds.indexOf(kind) + quality

/** An entry of the divine weapon's book, its chips and the box that activates it. */
export const chipOf = (entry: number): number => entry + 1000
export const boxOf = (entry: number): number => entry + 2000

/** Companions are people; these are the items that raise and that invite them. */
export const partnerIds = [1001, 1002, 1003, 1004, 1005, 1006] as const
export const partnerExpItem = (partner: number): number => partner + 59000
export const partnerInvitation = (partner: number): number => partner + 59100
/** What raises intimacy, and what teaches any partner of its own quality. */
export const PartnerGiftItemIds = [937, 938]
export const PARTNER_NOTES = [963, 964, 965]
/** The event of journeys on which somebody is met for the first time. */
export const FIRST_MEETING = 50

/** Clothes of a grade, for men and for women, and the cloth that mends them. */
export const clothesOf = (grade: number): number[] => [210005 - grade, 210015 - grade]
export const clothOf = (grade: number): number => 514 + grade

/** What lies in the way of the first quests. */
export const BOULDER = 19997
export const LOST_BUNDLE = 19998

/** Each token has a bit in the mask of those that a player has seen, counted from this one. */
export const FIRST_TOKEN = 81000
