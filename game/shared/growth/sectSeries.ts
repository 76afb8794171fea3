import type { AwardRow } from '../tables'
import type { GroupTaskAwardsRow } from './rows/groupTask'
import type { TrainIncome } from './trainIncome'

/** Chains of sect quests in a day, and where the player's index stands after the last. */
export const SERIES_LENGTH = 10
export const SERIES_DONE = 9999
/** In place of a quest when all chains are done: the sect's lottery is due. */
export const SERIES_DRAW = 999

/** The halves of the series pay more. */
export function seriesAwardsId(index: number): number {
  if (index === SERIES_LENGTH) return 3
  return index === SERIES_LENGTH / 2 ? 2 : 1
}

const [COINS, EXP] = [101, 105]

/** What a chain pays: things, and the coins and experience of some time of training. */
export function seriesAwards({ awards, awardsTime }: GroupTaskAwardsRow, minute: TrainIncome[]): AwardRow[] {
  const trained = minute.flatMap((income) => {
    if (!('num' in income) || (income.propId !== COINS && income.propId !== EXP)) return []
    return { propId: income.propId, num: (income.num * awardsTime) / 60 }
  })
  return [...awards.map((award) => ({ ...award })), ...trained]
}

/** Friends of the house get more, in percent. */
export function withVipBonus<Award extends AwardRow>(awards: readonly Award[], percent = 0): Award[] {
  return awards.map((award) => ({ ...award, num: Math.floor((award.num * (100 + percent)) / 100) }))
}
