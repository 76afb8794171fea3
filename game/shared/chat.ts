/** Where a message is read. Those between friends have no type. */
export const ChatType = {
  world: 1,
  notices: 2,
  guild: 4,
  cross: 5,
  fights: 6,
  crossNotices: 7,
} as const

/** What a message needs at least; its sender's head and what templates fill in come with it. */
export interface ChatLine {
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
  brotherRank: 703,
} as const
