import { getBlock } from '../../core/net/getBlock'
import { isReply, keepBlock, socketRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import type { GuildFacts } from '../../shared/guild/guild'
import type { Role } from '../../shared/guild/roles'

/** A guild as its members know it. */
export interface GuildHome extends GuildFacts {
  guildId: number
  mNum: number
  mMaxNum: number
  /** The player's own. */
  role: Role
  task?: { num: number; id: number; time: number }
  /** The looks of its leader. */
  uSkin?: number[]
  group?: number
  position?: number
}

export const guildHomeKey = 'guild_member.home'

/** What is known of the player's guild, maybe of the one he has left: his record's `guildId` says whether he has one. */
export const guildHome = (): Partial<GuildHome> => getBlock(guildHomeKey) ?? {}

/** Whether what is known is of the guild that the player has now. */
export function isHomeKnown(): boolean {
  const { guildId = 0 } = guildHome()
  return guildId > 0 && guildId === getUserField('guildId')
}

export async function loadGuildHome(): Promise<boolean> {
  const home = await socketRequest('lg.e')
  if (!isReply(home)) return false
  keepBlock(guildHomeKey, home, 'lg.e')
  setOwnGuild(home.guildId, home.lv)
  return true
}

/** Whoever follows the record hears of it by the server's own change. */
export function setOwnGuild(guildId = 0, guildLv = 1): void {
  const record = getUserField()
  if (record) Object.assign(record, { guildId, guildLv })
}
