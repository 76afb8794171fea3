import type { Attributes } from '../../power'
import { equipId } from '../ids'
import { part } from '../ruler'
import { byId, count } from './table'

export interface EquipRow extends Attributes {
  id: number
  name: string
  /** Level of the player who may wear it. */
  lv: number
  /** Where it is worn, 1 to 6. */
  type: number
  /** What a newly found one may be like; `range` is the least and most of its coefficient in percent. */
  attr: { quality: number; range: string }[]
  /** Pieces that it can be put together from. */
  quality: { quality: number; pieceId: number }[]
}

/** `middle`: the level in the middle of the time a tier is worn; by its beginning the first gear would count for nothing. */
export const equipTiers = [
  { lv: 1, middle: 5, material: '硬皮' },
  { lv: 10, middle: 15, material: '青铜' },
  { lv: 20, middle: 25, material: '精铁' },
  { lv: 30, middle: 35, material: '镔铁' },
  { lv: 40, middle: 45, material: '寒铁' },
  { lv: 50, middle: 55, material: '玄铁' },
  { lv: 60, middle: 70, material: '乌金' },
  { lv: 80, middle: 90, material: '蟠龙' },
  { lv: 100, middle: 110, material: '紫霄' },
  { lv: 120, middle: 150, material: '天罡' },
] as const

/** Grades are also the classes that players may have smelted as they find them. */
export const equipGrades = [
  { quality: 1, share: 0.6, entries: 0 },
  { quality: 2, share: 0.75, entries: 0 },
  { quality: 3, share: 0.9, entries: 0 },
  { quality: 4, share: 1, entries: 1 },
  { quality: 6, share: 1.15, entries: 2 },
  { quality: 8, share: 1.3, entries: 3 },
] as const

/** Each position protects in its own way, all to the same worth. */
const positions = [
  { name: '战盔', def: 0.25, hp: 0 },
  { name: '战甲', def: 0, hp: 0.25 },
  { name: '战裙', def: 0.125, hp: 0.125 },
  { name: '护腕', def: 0.25, hp: 0 },
  { name: '腰带', def: 0, hp: 0.25 },
  { name: '战靴', def: 0.125, hp: 0.125 },
] as const

/** Least and most of what a found piece has of the row's attributes, in percent. */
export const COEFFICIENTS = [80, 120] as const

/** The newest tier that a player of this level may wear. */
export const equipTierAt = (lv: number): number => equipTiers.filter((tier) => tier.lv <= lv).length

export const equip = byId(
  equipTiers.flatMap(({ lv, middle, material }, tier) =>
    positions.flatMap(({ name, def, hp }, position) =>
      equipGrades.map(
        ({ quality, share }, grade): EquipRow => ({
          id: equipId(tier + 1, position + 1, grade + 1),
          name: material + name,
          lv,
          type: position + 1,
          ...part(middle, 0, def * share, hp * share),
          attr: [{ quality, range: COEFFICIENTS.join() }],
          quality: [],
        }),
      ),
    ),
  ),
)

/** Tier, position and grade of a piece, all counted from 1. */
export function equipKind(eId: number): { tier: number; position: number; grade: number } {
  return {
    tier: Math.floor((eId - 20000) / 100),
    position: Math.floor(eId / 10) % 10,
    grade: eId % 10,
  }
}

export const equipPositions = count(positions.length)
