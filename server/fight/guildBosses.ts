import { SystemText } from '../../game/shared/chat'
import { FightHeadType, type FightRecord } from '../../game/shared/fight'
import {
  GUILD_BOSS_FIGHTS,
  type GuildBossRow,
  guildBosses,
  isGuildBossHour,
} from '../../game/shared/guild/bosses'
import { MemberNews } from '../../game/shared/guild/guild'
import type { AwardRow } from '../../game/shared/tables'
import { monsters } from '../../game/shared/world/monsters'
import { dayStart, ZONE } from '../clock'
import { sayToGuild } from '../features/chat'
import { type Guild, guildHas, tellGuild } from '../features/guilds'
import { Refusal, Status } from '../refusal'
import type { Game } from '../routes/route'
import { give } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import { duel } from './duel'
import { playerFighter, rowFighter } from './fighters'

/** How a guild stands against one of its bosses today. */
export interface GuildBossState {
  isOpen: 0 | 1
  hp: number
  /** What each player has taken from him. */
  hurt: Record<string, number>
}

declare module '../features/guilds' {
  interface Guild {
    /** By their numbers; each waits until those before him have fallen. */
    bosses: Record<string, GuildBossState>
  }
}
declare module '../world/player' {
  interface Player {
    /** Against bosses of his guilds today. */
    guildBossFights: number
  }
}

export const bossHp = ({ bossId }: GuildBossRow): number => monsters[bossId]!.hp

const allWhole = () => ({
  bosses: Object.fromEntries(
    Object.values(guildBosses).map((row): [number, GuildBossState] => [
      row.id,
      { isOpen: 0, hp: bossHp(row), hurt: {} },
    ]),
  ),
})
guildHas(allWhole, { day: allWhole })

const none = () => ({ guildBossFights: 0 })
playerHas(none, { day: none })

/** They fight by day. */
export const isBossHour = (now: number): boolean => isGuildBossHour(now - dayStart(now, ZONE))

/** Whose turn it is; after a day on which all have fallen, the last one. */
export function currentBoss({ bosses }: Guild): GuildBossRow {
  const rows = Object.values(guildBosses)
  return rows.find(({ id }) => bosses[id]!.hp > 0) ?? rows.at(-1)!
}

/** For all members, from what they have given. Whoever does it hears of it by his answer. */
export function openBoss(game: Game, guild: Guild, row: GuildBossRow, by: Player): void {
  const state = guild.bosses[row.id]!
  if (state.isOpen) throw new Refusal(Status.failed, '该首领已开启')
  if (guild.lv < row.lv) throw new Refusal(Status.failed, '帮会{lv}级可开启', { lv: row.lv })
  if (guild.wealth < row.cost) throw new Refusal(Status.failed, '帮会通宝不足')
  guild.wealth -= row.cost
  state.isOpen = 1
  const { name } = monsters[row.bossId]!
  tellGuild(game, guild, 'push.msg', { mtype: MemberNews.bossOpened, msg: { name, cId: row.id } }, by)
  const boss = { conf: 'monster', cId: row.bossId, field: 'name' }
  sayToGuild(game, guild, SystemText.guildBossOpened, { name: boss })
}

/** Nobody watches longer. */
const SECONDS = 30

/** A member against the boss as the others have left him. */
export function challenge(
  game: Game,
  guild: Guild,
  row: GuildBossRow,
  player: Player,
): FightRecord & { awds: AwardRow[] } {
  const state = guild.bosses[row.id]!
  if (!state.isOpen) throw new Refusal(Status.failed, '该首领尚未开启')
  if (player.guildBossFights >= GUILD_BOSS_FIGHTS) throw new Refusal(Status.failed, '今日挑战次数已用完')
  player.guildBossFights++
  const boss = rowFighter(row.id, FightHeadType.Boss, row.bossId)
  Object.assign(boss, { hp: state.hp })
  const record = duel(playerFighter(game.world, player), boss, Math.random, SECONDS)
  const { uId } = player.i
  state.hp = boss.hp
  state.hurt[uId] = (state.hurt[uId] ?? 0) + record.fightResult.trht
  if (!boss.hp) tellGuild(game, guild, 'upush.ul', { cId: row.id })
  return { ...record, awds: give(player, row.awards) }
}
