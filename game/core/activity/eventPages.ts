/**
 * The tables about the places of ranked events, by activity: first that with the event's own page, then others that bring
 * the design of its round.
 */
const rankTables: Record<string, readonly [ranks: string, ...design: string[]] | undefined> = {
  practice: ['cross_experience_rank_json', 'cross_experience_json'],
  yumenPass: ['yumen_pass_cross_rank_json', 'yumen_pass_cross_json'],
  palace: ['visit_capital_rank_json'],
  crossPalace: ['visit_cross_capital_rank_json'],
  tomb: ['tomb_forbidden_area_rank_json', 'tomb_forbidden_area_json'],
  crossTomb: ['cross_tomb_forbidden_area_rank_json', 'cross_tomb_forbidden_area_json'],
  crossArena: ['cross_pvp_rank_json'],
  guildBattle: ['guild_battle_rank_json'],
  crossGuildBattle: ['cross_guild_battle_rank_json'],
}

export const getRankTables = (activity: string): readonly string[] => rankTables[activity] ?? []
