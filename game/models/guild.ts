import { cache } from '../../framework/data/cache'

/** The lowest of the roles that run a guild. */
const ELDER = 3

/** Whether the player may act for the guild. */
export function isGuildManager(): boolean {
  const role = cache.get<{ role?: number } | undefined>('guild_member.home')?.role ?? 0
  return role > 0 && role <= ELDER
}
