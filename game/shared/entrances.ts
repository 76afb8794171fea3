import type { OpenRow } from './tables'

/**
 * From which level on buttons and timed activities show, by their names. The server leaves out of a player's list what he
 * is too young for, so nothing announces itself to him.
 */
const levels: Record<string, number> = {
  recharge: 3,
  welfare: 5,
  firstRecharge: 5,
  sevenDayTask: 8,
  dailyRecharge: 10,
  rechargeDay: 10,
  totalRecharge: 10,
  rechargeMonth: 10,
  freeBuy: 15,
  limitRecharge: 15,
  limitCost: 15,
  knightOrder: 20,
  battleRank: 20,
  leagueAssemble: 22,
  leagueRename: 22,
  guildBattle: 30,
  crossGuildBattle: 30,
  sevenDayTaskAgain: 30,
  dice: 34,
  tomb: 50,
  crossTomb: 50,
  palace: 51,
  crossPalace: 51,
  heroLand: 55,
  practice: 60,
  crossRank: 60,
  crossArena: 62,
  yumenPass: 65,
}

export const entrances: Record<string, OpenRow> = Object.fromEntries(
  Object.entries(levels).map(([id, lv]) => [id, { id, lv }]),
)

/** The level that a round of an activity asks for; competitions for places share an entrance. */
export function activityLevel(id: string): number {
  const competition = isCrossId(id) ? 'crossRank' : 'battleRank'
  return levels[id] ?? (id.endsWith('Rank') ? levels[competition]! : 0)
}

/** Whether players of several servers fight for its places. */
export const isCrossId = (id: string): boolean =>
  id.includes('Cross') || id.startsWith('cross') || id === 'practice' || id === 'yumenPass'
