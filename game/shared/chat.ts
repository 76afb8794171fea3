/** What a message needs at least; its sender's head and what templates fill in come with it. */
export interface ChatLine {
  /** 1 world, 2 notices, 4 guild, 5 several servers, 6 fights, 7 notices of several servers; none between friends. */
  type?: number
  uId: number
  name: string
  msg: unknown
  /** Server seconds. */
  time: number
  mtype?: number
  [field: string]: unknown
}

/** In characters. */
export const LONGEST_MESSAGE = 150
/** Seconds between two messages of a player. */
export const CHAT_COOLDOWN = 5
export const FIGHT_LOG_LINES = 50

/** Templates of what the game itself says, by their numbers in the table. */
export const SystemText = {
  treasureFound: 5,
  guildJoined: 21,
  guildLeft: 22,
  guildBossOpened: 23,
  prefixWanted: 24,
  felled: 601,
  won: 602,
  welcome: 701,
  hunted: 702,
} as const
