import type { ActivityRecord } from '../../game/shared/userRecord'
import { Refusal, Status } from '../refusal'
import { partOf } from '../world/activities'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import type { GuildScore } from './competitions'
import { findGuild, type Guild, guildHas, guildOf, leaderOf } from './guilds'

interface Vote {
  by: number
  to: number
}

declare module './guilds' {
  interface Guild {
    /** Whom members have chosen in competitions between guilds, in the order of their votes. */
    votes: Record<string, { idx: number; cast: Vote[] }>
  }
}
guildHas(() => ({ votes: {} }))

/** Those of members for members: whoever has left neither chooses nor is chosen. */
function votesIn({ votes, members }: Guild, { id, idx }: ActivityRecord): Vote[] {
  const { cast = [] } = votes[id]?.idx === idx ? votes[id] : {}
  return cast.filter(({ by, to }) => members[by] && members[to])
}

export const votesFor = (guild: Guild, round: ActivityRecord, uId: number): number =>
  votesIn(guild, round).filter(({ to }) => to === uId).length

/** Each member has one vote in a round, wherever he goes after it. */
export function vote(world: World, player: Player, round: ActivityRecord, to: number): void {
  const guild = guildOf(world, player)
  if (!guild?.members[to]) throw new Refusal(Status.failed, '对方不在本帮会')
  const part = partOf(player, round)
  if (part.vote) throw new Refusal(Status.failed, '已投过票')
  const { id, idx } = round
  if (guild.votes[id]?.idx !== idx) guild.votes[id] = { idx, cast: [] }
  guild.votes[id]!.cast.push({ by: player.i.uId, to })
  part.vote = 1
}

/** Most votes, then most done, then who had his votes first; without any vote it is the leader. */
export function bestMember(world: World, round: ActivityRecord, { guildId, members }: GuildScore): number {
  const guild = findGuild(world, guildId)
  if (!guild) return 0
  const votes = votesIn(guild, round)
  if (!votes.length) return leaderOf(world, guild)?.i.uId ?? 0
  const standing = (uId: number) => ({
    uId,
    count: votes.filter(({ to }) => to === uId).length,
    score: members.find((member) => member.uId === uId)?.score ?? 0,
    reached: votes.findLastIndex(({ to }) => to === uId),
  })
  const chosen = [...new Set(votes.map(({ to }) => to))].map(standing)
  chosen.sort((a, b) => b.count - a.count || b.score - a.score || a.reached - b.reached)
  return chosen[0]!.uId
}
