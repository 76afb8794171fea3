import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { isReply, socketRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { registerGlobal } from '../../core/util/registerGlobal'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The members and their roles, as `JinLanEvent` calls these events too. */
    g_role_change: true
    g_users_change: true
  }
}

/** The lowest of the roles that run a guild. */
const ELDER = 3

/** Whether the player may act for the guild. */
export function isGuildManager(): boolean {
  const role = cache.get<{ role?: number } | undefined>('guild_member.home')?.role ?? 0
  return role > 0 && role <= ELDER
}

interface GuildHome {
  guildId: number
  lv: number
  role?: number
  [field: string]: unknown
}

const homeKey = 'guild_member.home'

/** Asks the server about the player's guild. Callbacks come only with an answer. */
export const JinLanProxy = {
  async getInfo(callback?: () => void, context?: unknown): Promise<boolean> {
    const home = await socketRequest<GuildHome>('lg.e')
    if (!isReply(home)) return false
    cache.set(homeKey, home)
    setGuild(home.guildId, home.lv)
    callback?.call(context)
    return true
  },

  /** Asks only if what is known is not of this guild. */
  async bossGetInfo(callback?: () => void, context?: unknown): Promise<boolean> {
    const known = cache.get<GuildHome | undefined>(homeKey)?.guildId ?? 0
    if (known <= 0 || known !== getUserField('guildId')) return JinLanProxy.getInfo(callback, context)
    callback?.call(context)
    return true
  },

  async getMembers(callback?: () => void, context?: unknown): Promise<boolean> {
    if (!(await JinLanProxy.getInfo())) return false
    const reply = await socketRequest<{ l: object[] }>('lg.f')
    if (!isReply(reply)) return false
    cache.set('guild_member.getMembers', { l: reply.l })
    callback?.call(context)
    put('g_users_change')
    return true
  },

  clearInfo: (): void => setGuild(0, 1),
}
registerGlobal('JinLanProxy', JinLanProxy)

/** Whoever follows the record hears of it by the server's own change. */
function setGuild(id = 0, lv = 1): void {
  const record = getUserField()
  if (record) Object.assign(record, { guildId: id, guildLv: lv })
}
