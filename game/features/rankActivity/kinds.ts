import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { isCrossId } from '../../shared/entrances'

/** Whom the ranking on the screen is about: those of the own server, of several, or the servers themselves. */
export type RankingKind = 'local' | 'cross' | 'server'

export const isGuildId = (id: string): boolean => id.includes('guild')

/** All views of a competition look at the same ranking, and its model asks for it. */
export const getRankingKind = (): RankingKind => getSessionValue('rushTopRankType') || 'local'
export const setRankingKind = (kind: RankingKind): void => setSessionValue('rushTopRankType', kind)

export const firstKindOf = (id: string): RankingKind => (isCrossId(id) ? 'cross' : 'local')
