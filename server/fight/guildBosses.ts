import { FightHeadType, type FightRecord } from '../../game/shared/fight'
import { type GuildBossRow, guildBosses } from '../../game/shared/guild/bosses'
import { monsters } from '../../game/shared/world/monsters'
import type { Game } from '../routes/route'
import { type Guild, guildHas, tellGuild } from '../world/guilds'
import type { Player } from '../world/player'
import { duel } from './duel'
import { playerFighter, rowFighter } from './fighters'

/** How a guild stands against one of its bosses today. */
export interface GuildBossState {
  isOpen: 0 | 1
  hp: number
  /** What each player has taken from him. */
  hurt: Record<string, number>
}

declare module '../world/guilds' {
  interface Guild {
    /** By their numbers; each waits until those before him have fallen. */
    bosses: Record<string, GuildBossState>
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

/** Whose turn it is; after a day on which all have fallen, the last one. */
export function currentBoss({ bosses }: Guild): number {
  const ids = Object.keys(guildBosses).map(Number)
  return ids.find((id) => bosses[id]!.hp > 0) ?? ids.at(-1)!
}

/** Nobody watches longer. */
const SECONDS = 30

/** A member against the boss as the others have left him. */
export function challenge(game: Game, guild: Guild, row: GuildBossRow, player: Player): FightRecord {
  const state = guild.bosses[row.id]!
  const boss = rowFighter(row.id, FightHeadType.Boss, row.bossId)
  Object.assign(boss, { hp: state.hp })
  const record = duel(playerFighter(game.world, player), boss, Math.random, SECONDS)
  const { uId } = player.i
  state.hp = boss.hp
  state.hurt[uId] = (state.hurt[uId] ?? 0) + record.fightResult.trht
  if (!boss.hp) tellGuild(game, guild, 'upush.ul', { cId: row.id })
  return record
}
