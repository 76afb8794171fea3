/** How a duel is paid for: with a free one, with a ticket, or with the order to fight somebody who was chosen. */
export enum DuelKind {
  free = 1,
  ticket = 2,
  challenge = 3,
}

/** What so many victories in a week are rewarded with. */
export interface WeekAward {
  id: number
  winStreak: number
  awards: string
}

declare module '../../framework/data/tables' {
  interface ConfigTables {
    pvp_week_award: WeekAward
  }
}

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
