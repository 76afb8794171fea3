import { param } from './growth/rows/param'
import { byId } from './growth/rows/table'
import { parsePrizes } from './prizes'
import type { AwardRow } from './tables'

/** How a duel is paid for: with a free one, with a ticket, or with the order to fight somebody who was chosen. */
export enum DuelKind {
  free = 1,
  ticket = 2,
  challenge = 3,
}

const firstOf = (prizes: string): AwardRow => parsePrizes(prizes)[0]!

export const ticketPrice = firstOf(param.pvpCost!.value)
export const challengePrice = firstOf(param.pvpChallenge!.value)
export const freeDuels = Number(param.pvpFreeNum!.value)
/** Seconds until one more is free. */
export const freeDuelPeriod = Number(param.pvpFreeTime!.value)

/** What so many victories in a week are rewarded with. */
export interface WeekAward {
  id: number
  winStreak: number
  awards: string
}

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

/** What a player is told of the local arena. */
export interface ArenaRecord {
  num: number
  nextTime: number
  /** Victories of this week, and the boxes for them that were taken. */
  win: number
  ids: number[]
  /** 0: nobody knows him there. */
  rank: number
  score: number
  firstLog: ArenaNews[]
}

/** What everybody hears of: a quick victory. */
export interface ArenaNews {
  uId: number
  win: string
  lose: string
  /** How many in a row this one was. */
  kill: number
  fightTime: number
  time: number
}

/** A duel as one of its two remembers it. */
export interface ArenaEntry {
  uId: number
  name: string
  win: 0 | 1
  atk: 0 | 1
  fType: DuelKind
  add: number
  sub: number
  time: number
}
