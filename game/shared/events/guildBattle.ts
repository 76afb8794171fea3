/** Guilds fight for arenas: those of one server, or of several. */
export const battles = ['guildBattle', 'crossGuildBattle'] as const
export type BattleId = (typeof battles)[number]

export interface BattleMap {
  id: number
  name: string
  /** What a guild gets in a while for holding it. */
  grade: number
}

/** Players gather on the first one; the others are arenas. */
export const battleMapIds: readonly number[] = [20000101, 20000102, 20000103, 20000104, 20000105, 20000106]
export const PEACE_MAP = battleMapIds[0]!
export const arenaIds = battleMapIds.slice(1)

/** Seconds between two times that an arena pays its holders. */
export const PAY_EVERY = 5
/** What a round's status says when it was won before its time. */
export const DECIDED = 2
/** The first guild with so many points has won at once. */
export const WINNING_SCORE = 6000
