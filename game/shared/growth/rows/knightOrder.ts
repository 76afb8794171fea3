import type { AwardRow } from '../../tables'
import { count } from './table'

/** The chivalry order: rewards for everybody and for those who bought it, by levels of its own. */
export interface KnightLevelRow {
  id: number
  /** All the experience that leads there. */
  exp: number
  awards1: AwardRow[]
  awards2: AwardRow[]
}

const LEVELS = 30

const turns: [AwardRow[], AwardRow[]][] = [
  [[{ propId: 101, num: 3000 }], [{ propId: 102, num: 50 }]],
  [[{ propId: 175, num: 20 }], [{ propId: 172, num: 20 }]],
  [[{ propId: 109, num: 60 }], [{ propId: 109, num: 180 }]],
  [[], [{ propId: 166, num: 1 }]],
  [[{ propId: 485, num: 3 }], [{ propId: 502, num: 1 }]],
]

const activity = count(LEVELS).map((id): KnightLevelRow => {
  const [awards1, awards2] = turns[(id - 1) % turns.length]!
  return { id, exp: 100 * id, awards1, awards2 }
})

export const knightOrder = { activity, big: [{ level: LEVELS, award: { propId: 80115, num: 1 } }] }
