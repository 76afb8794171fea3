import { getCache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { getBlock } from '../../core/net/getBlock'
import type { AnswerTo } from '../../core/net/replies'
import { getUserField } from '../../core/player/userField'
import { sharesLeft } from '../../shared/heroLand'

/** A boss that the guild has beaten today; every member may claim a share. */
export type GuildKill = NonNullable<AnswerTo<'cr.a'>['gInfo']>[number]

type Kill = Pick<GuildKill, 'bossId' | 'time'>

const listOf = <T extends Kill = Kill>(block: string) => getCache<T[]>(block, 'l', [])

/** What was beaten and not claimed. */
function unclaimed<T extends Kill>(beaten: T[], claimed: Kill[]): T[] {
  return beaten.filter(
    (kill) => !claimed.some(({ bossId, time }) => bossId === kill.bossId && time === kill.time),
  )
}

const home = () => getBlock('guild_member.home')

/** As many bosses a guild may beat a day, and as many shares a member may claim. */
export function getGuildBossAtkLimit(): number {
  const lv = home()?.lv ?? getUserField('guildLv') ?? 0
  return getConfig<number>('brother_contract_json', `${lv}.factionAtkLimit`, 0)
}

const guildKills = () => listOf<GuildKill>('GuildBoss.gInfo')
const guildClaims = () => listOf('GuildBoss.uInfo')

export const getGuildBossLeft = (): number => Math.max(0, getGuildBossAtkLimit() - guildKills().length)
export const getGuildBossPersonalLeft = (): number =>
  Math.max(0, getGuildBossAtkLimit() - guildClaims().length)
export const getUnclaimedGuildBossAwards = (): GuildKill[] => unclaimed(guildKills(), guildClaims())

// The island

export const hasHeroLandToken = (): boolean => (home()?.hlToken ?? 0) > 0

export const getHeroLandChallengeLeft = (): number =>
  sharesLeft(home()?.hlToken ?? 0, listOf('HeroLand.gInfo').length, listOf('HeroLand.uInfo').length)

export const getUnclaimedHeroLandAwards = (): GuildKill[] =>
  getUserField('guildId') ? unclaimed(listOf<GuildKill>('HeroLand.gInfo'), listOf('HeroLand.uInfo')) : []
