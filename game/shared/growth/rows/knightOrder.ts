import { parsePrizes } from '../../prizes'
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

/** For everybody, and for those who bought it. Without a free reward a level counts as having nothing to take. */
const turns = [
  ['172~25', '102~50'],
  ['175~100', '172~100'],
  ['109~300', '109~900'],
  ['175~50', '166~1'],
  ['485~3', '502~1'],
] as const

const activity = count(LEVELS).map((id): KnightLevelRow => {
  const [free, bought] = turns[(id - 1) % turns.length]!
  return { id, exp: 100 * id, awards1: parsePrizes(free), awards2: parsePrizes(bought) }
})

export const knightOrder = { activity, big: [{ level: LEVELS, award: { propId: 80115, num: 1 } }] }
