export interface GuildLevelRow {
  lv: number
  /** How many members there may be. */
  member: number
  /** What leads to the next level. */
  exp: number
  /** Bosses of the wild that the guild may beat in a day. */
  factionAtkLimit: number
}

declare module '../../../framework/data/tables' {
  interface ConfigTables {
    brother_contract: GuildLevelRow
  }
}

export const TOP_GUILD_LEVEL = 10

const levelRow = (lv: number): GuildLevelRow => ({
  lv,
  member: 8 + 2 * lv,
  exp: 200 * lv * lv,
  factionAtkLimit: 1 + Math.ceil(lv / 2),
})

export const guildLevels: Record<number, GuildLevelRow> = Object.fromEntries(
  Array.from({ length: TOP_GUILD_LEVEL }, (_, at) => [at + 1, levelRow(at + 1)]),
)
