import type { AttributeKey } from '../../power'
import { part } from '../ruler'
import { byId, count } from './table'

export interface PillRow {
  id: number
  /** The grade; each level allows so many pills of a grade. */
  quality: number
  /** What one pill adds for good. */
  attr: { type: AttributeKey; value: number }[]
}

export const PILL_GRADES = 5
const kinds = ['atk', 'def', 'hp'] as const
const shares = { atk: 0.0015, def: 0.001, hp: 0.001 }

/** Three to a grade, one for each attribute. */
export const pillId = (grade: number, kind: (typeof kinds)[number]): number =>
  1001 + 3 * (grade - 1) + kinds.indexOf(kind)

export const pill = byId(
  count(PILL_GRADES).flatMap((grade) =>
    kinds.map((type): PillRow => {
      const value = part(10 * grade + 40, shares.atk, shares.def, shares.hp)[type]!
      return { id: pillId(grade, type), quality: grade, attr: [{ type, value }] }
    }),
  ),
)
