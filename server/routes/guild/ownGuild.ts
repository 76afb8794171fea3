import { MEMBER, type Role } from '../../../game/shared/guild/roles'
import { type Guild, guildOf } from '../../features/guilds'
import { Refusal, Status } from '../../refusal'
import type { Player } from '../../world/player'
import type { Call } from '../route'

/**
 * The player's guild, for what he may do in this place or a higher one. Requests may name it, so that a late wish means no
 * later guild.
 */
export function ownGuild({ world, player, params }: Call, lowest: Role = MEMBER): Guild {
  const guild = guildOf(world, player)
  if (!guild) throw new Refusal(Status.failed, '你还没有帮会')
  if (params.int('gId', guild.id) !== guild.id) throw new Refusal(Status.failed, '你已不在此帮会中')
  if (guild.members[player.i.uId]! > lowest) throw new Refusal(Status.failed, '权限不足')
  return guild
}

/** The other member whom the request is about. */
export function mateIn({ world, player, params }: Call, guild: Guild): Player {
  const mate = world.players.get(params.int('tId'))
  if (!mate || mate === player || !guild.members[mate.i.uId])
    throw new Refusal(Status.failed, '对方已不在帮会中')
  return mate
}
