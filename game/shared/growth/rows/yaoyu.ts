import type { Attributes } from '../../power'
import { part } from '../ruler'
import { byId, count } from './table'

/** A step of the medicinal bath. */
export interface BathRow extends Attributes {
  id: number
  lv: number
  /** 1 for inner force, 2 for the body. */
  type: 1 | 2
  cost: number
  costPropId: number
}

export const BATH_SALT = 1065
export const BATH_LEVELS = 100

/** The first row of each line stands for nobody's having bathed yet; the next one has the next number. */
export const bathStart = { 1: 1000, 2: 2000 } as const

const lines = { 1: { share: [0.15, 0], against: 'pvpHurt' }, 2: { share: [0, 0.1], against: 'pvpHarmless' } }

export const yaoyu = byId(
  ([1, 2] as const).flatMap((type) =>
    count(0, BATH_LEVELS).map((lv): BathRow => {
      const { share, against } = lines[type]
      const attributes = lv > 0 && { ...part(35 + lv, share[0]!, 0, share[1]), [against]: lv }
      const cost = 1 + Math.floor(lv / 10)
      return { id: bathStart[type] + lv, lv, type, cost, costPropId: BATH_SALT, ...attributes }
    }),
  ),
)
