import type { ActivityRecord } from '../../game/shared/userRecord'
import type { World } from '../world/world'
import { areasOf, byScore, competitionScores, type GuildScore, guildPlaces, type Score } from './competitions'

/** Who is ranked in a competition: `uId` is also a guild's number, or a server's. */
export type Side = 'player' | 'guild' | 'server'

/** Stands of a round as a player of that area sees them: of his own server, or of all that meet. Best first. */
export function standings(world: World, round: ActivityRecord, side: Side, sId: number): Score[] {
  return areasOf(round.id, sId)
    .flatMap((area) => scoresIn(world, round, side, area))
    .sort(byScore)
}

/** The same of guilds, with their names and members. */
export function guildStandings(world: World, round: ActivityRecord, sId: number): GuildScore[] {
  return areasOf(round.id, sId)
    .flatMap((area) => guildPlaces(world, area, round))
    .sort((a, b) => b.score - a.score || a.guildId - b.guildId)
}

function scoresIn(world: World, round: ActivityRecord, side: Side, sId: number): Score[] {
  if (side === 'guild')
    return guildPlaces(world, sId, round).map(({ guildId, score }) => ({ uId: guildId, score }))
  const players = competitionScores(world, sId, round)
  if (side === 'player') return players
  // A server is as good as all its players together.
  const score = players.reduce((sum, one) => sum + one.score, 0)
  return score > 0 ? [{ uId: sId, score }] : []
}
