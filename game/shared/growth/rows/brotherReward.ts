import { parsePrizes } from '../../prizes'
import type { AwardRow } from '../../tables'
import { byId } from './table'

/** What everybody gets whose place lies between these two. */
export interface RewardBand {
  rankMin: number
  rankMax: number
  awards: AwardRow[]
}

const band = (id: number, rankMin: number, rankMax: number, awards: string) => ({
  id,
  rankMin,
  rankMax,
  awards: parsePrizes(awards),
})

/** For those who were the quickest to beat their sect's first disciple, each Monday. */
export const brotherReward: Record<string, RewardBand> = byId([
  band(1, 1, 1, '102~200|144~300|101~200000'),
  band(2, 2, 2, '102~150|144~240|101~160000'),
  band(3, 3, 3, '102~100|144~200|101~120000'),
  band(4, 4, 10, '102~60|144~150|101~90000'),
  band(5, 11, 20, '102~40|144~110|101~60000'),
  band(6, 21, 50, '102~20|144~80|101~40000'),
  band(7, 51, 200, '144~50|101~20000'),
])
