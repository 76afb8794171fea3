import { PropId } from '../propIds'
import type { AwardRow } from '../tables'

/** Somebody whom a guild fights, after all before him have fallen. */
export interface GuildBossRow {
  id: number
  /** Among the monsters. */
  bossId: number
  /** The guild's level from which on he can be challenged, and what that costs its funds. */
  lv: number
  cost: number
  /** For each fight. */
  awards: AwardRow[]
}

declare module '../../../framework/data/tables' {
  interface ConfigTables {
    brother_contract_boss: GuildBossRow
  }
}

/** Each with his own level, and the one that the guild needs. */
export const guildKnights = [
  { id: 62101, name: '断岳刀', lv: 25, guildLv: 1 },
  { id: 62102, name: '赤练夫人', lv: 32, guildLv: 1 },
  { id: 62103, name: '铁笛先生', lv: 40, guildLv: 2 },
  { id: 62104, name: '雪岭飞狐', lv: 50, guildLv: 3 },
  { id: 62105, name: '无量剑尊', lv: 62, guildLv: 4 },
  { id: 62106, name: '天机老人', lv: 75, guildLv: 5 },
]

const COST = 300
/** Those who hold these drop tokens for donations. */
const TOKENS_FROM = 3

export const guildBosses: Record<number, GuildBossRow> = Object.fromEntries(
  guildKnights.map(({ id: bossId, lv, guildLv }, at) => {
    const id = at + 1
    const awards: AwardRow[] = [
      { propId: PropId.jinlanbi, num: 20 },
      { propId: PropId.sc, num: 100 * lv },
      { propId: PropId.qianghuashi, num: Math.floor(lv / 2) },
    ]
    if (id >= TOKENS_FROM) awards.push({ propId: PropId.buildToken, num: 1 })
    return [id, { id, bossId, lv: guildLv, cost: COST * id, awards }]
  }),
)

/** In a day, for each member. */
export const GUILD_BOSS_FIGHTS = 3

/** From ten in the morning to eleven at night; the last second is too late for a fight. */
const [FROM, UNTIL] = [36_000, 82_799]

/** By the seconds that have passed of the day. */
export const isGuildBossHour = (seconds: number): boolean => seconds > FROM && seconds < UNTIL
