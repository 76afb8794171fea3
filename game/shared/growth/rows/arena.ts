import type { WeekAward } from '../../arena'
import { parsePrizes } from '../../prizes'
import type { AwardRow } from '../../tables'
import { param } from './param'
import { byId } from './table'

const firstOf = (prizes: string): AwardRow => parsePrizes(prizes)[0]!

export const ticketPrice = firstOf(param.pvpCost!.value)
export const challengePrice = firstOf(param.pvpChallenge!.value)
export const freeDuels = Number(param.pvpFreeNum!.value)
/** Seconds until one more is free. */
export const freeDuelPeriod = Number(param.pvpFreeTime!.value)

const weekly: [winStreak: number, awards: string][] = [
  [3, '106~50'],
  [8, '925~2'],
  [15, '106~100|921~1'],
  [25, '175~50'],
  [40, '106~200|921~2'],
  [60, '102~100'],
]

export const weekAwards: Record<string, WeekAward> = byId(
  weekly.map(([winStreak, awards], at) => ({ id: at + 1, winStreak, awards })),
)
