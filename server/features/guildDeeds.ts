import type { DonationRow } from '../../game/shared/guild/donations'
import { guildLevels } from '../../game/shared/guild/levels'
import { MOST_APPLICATIONS } from '../../game/shared/guild/settings'
import type { Game } from '../routes/route'
import type { Player } from '../world/player'
import { earn, enterGuild, type Guild, guildHas, withdraw } from './guilds'

/** What players do for guilds, and those who run them for players: by requests, or by themselves. */

declare module './guilds' {
  interface Guild {
    /** What members have given today, by player. Who has left since then still has. */
    donations: Record<string, number>
  }
}
guildHas(() => ({ donations: {} }), { day: () => ({ donations: {} }) })

type Deed = 'applied' | 'gave'
type Hear = (game: Game, guild: Guild, player: Player) => void

const listeners: Partial<Record<Deed, Hear>>[] = []

/** Whoever acts on them by himself; called once, where the file is loaded. */
export function hearOfDeeds(hear: Partial<Record<Deed, Hear>>): void {
  listeners.push(hear)
}

function tell(deed: Deed, ...about: Parameters<Hear>): void {
  for (const hear of listeners) hear[deed]?.(...about)
}

/** False when too many wait already. Who has asked goes on waiting since then. */
export function apply(game: Game, guild: Guild, player: Player): boolean {
  const { applications } = guild
  const { uId } = player.i
  if (applications.some((application) => application.uId === uId)) return true
  if (applications.length >= MOST_APPLICATIONS) return false
  applications.push({ uId, time: game.clock.seconds })
  tell('applied', game, guild, player)
  return true
}

export function accept(game: Game, guild: Guild, player: Player): void {
  game.push(player.i.uId, 'upush.ua', { guildId: guild.id, guildName: guild.name })
  enterGuild(game, guild, player)
}

export function refuse({ push }: Game, guild: Guild, uId: number): void {
  withdraw(guild, uId)
  push(uId, 'upush.ue', { guildId: guild.id, guildName: guild.name })
}

/** The guild has something of as many gifts a day as it can have members. */
export function contribute(game: Game, guild: Guild, player: Player, row: DonationRow): void {
  const { donations } = guild
  if (Object.keys(donations).length < guildLevels[guild.lv]!.member)
    earn(game.world, guild, row.exp, row.guildTreasure)
  donations[player.i.uId] = row.id
  tell('gave', game, guild, player)
}
