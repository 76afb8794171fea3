/**
 * What places in competitions bring: from the start of its awards on until they are gone, each is claimed once. Places,
 * guilds and their members are those of the round's end.
 */
import { isCrossId } from '../../game/shared/entrances'
import type { RankReward } from '../../game/shared/growth/rows/activityRank'
import type { AwardRow } from '../../game/shared/tables'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { Refusal, Status } from '../refusal'
import type { Call } from '../routes/route'
import { hears, partHeld, partOf } from '../world/activities'
import { hasBadges } from '../world/badges'
import { give } from '../world/holdings'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import { competitionOf, competitionScore, designOf, type GuildScore } from './competitions'
import { guildStandings, type Side, standings } from './standings'

/** For the own place, or the guild's; for the server's; and for the player's own where the other one is his guild's. */
export type Claim = 'own' | 'sv' | 'ps'

const claims: readonly Claim[] = ['own', 'sv', 'ps']
/** Where the player's part in the round says that he has it. */
const takenIn = { own: 'award', sv: 'svAward', ps: 'psAward' } as const

/** The name of what waits: "fpRank", "svBcCrossRank". */
const badgeOf = (id: string, claim: Claim) =>
  claim === 'own' ? id : `${claim}${id[0]!.toUpperCase()}${id.slice(1)}`

hasBadges((world, player) => ({ rankActivity: waiting(world, player) }))

/** Clients show a dot for each reward that is there to be claimed. */
export function waiting(world: World, player: Player): Record<string, 1> {
  const flags: Record<string, 1> = {}
  for (const round of world.activities.list)
    for (const claim of claims)
      if (rewardFor(world, player, round, claim).length) flags[badgeOf(round.id, claim)] = 1
  return flags
}

export function claim({ world, player }: Call, id: string, which: Claim): AwardRow[] {
  const round = world.activities.list.find((each) => each.id === id)
  const awards = round ? rewardFor(world, player, round, which) : []
  if (!round || !awards.length) throw new Refusal(Status.failed, '没有可领取的奖励')
  partOf(player, round)[takenIn[which]] = 1
  return give(player, awards)
}

function rewardFor(world: World, player: Player, round: ActivityRecord, which: Claim): readonly AwardRow[] {
  const { id, idx, awardStart, awardEnd } = round
  const now = world.clock.seconds
  const competition = competitionOf(id)
  if (!competition || now >= Number(awardEnd ?? 0)) return []
  const isSettled = now >= Number(awardStart ?? round.end)
  if (!isSettled && !competition.isDecided?.(world, player.i.sId, idx)) return []
  if (partHeld(player, round)?.[takenIn[which]] || !hears(player, round)) return []
  const rewards = rewardsOf(round, which)
  if (!rewards.length) return []
  if (which === 'own' && competition.by === 'guild') return shareOf(world, player, round, rewards)
  if (!hasFought(world, player, round)) return []
  const { uId, sId } = player.i
  const [side, number]: [Side, number] = which === 'sv' ? ['server', sId] : ['player', uId]
  return rewardAt(round, rewards, placeOf(world, player, round, side, number))?.awards ?? []
}

const hasFought = (world: World, player: Player, { id, idx }: ActivityRecord): boolean =>
  competitionScore(world, player, id, idx) > 0 || !!competitionOf(id)!.hasFought?.(player, idx)

/** Whoever has done something for his guild has a part of its reward; its best member has more. */
function shareOf(
  world: World,
  player: Player,
  round: ActivityRecord,
  rewards: readonly RankReward[],
): readonly AwardRow[] {
  const { uId, sId, guildId } = player.i
  const helped = !!competitionOf(round.id)!.hasFought?.(player, round.idx) && guildId
  const isIn = ({ guildId, members }: GuildScore) =>
    guildId === helped || members.some((one) => one.uId === uId)
  const own = guildStandings(world, round, sId).find((guild) => guild.best === uId || isIn(guild))
  if (!own) return []
  const place = placeOf(world, player, round, 'guild', own.guildId)
  const { awards = [], awards2 = [] } = rewardAt(round, rewards, place) ?? {}
  return [...(own.best === uId ? awards : []), ...(isIn(own) ? awards2 : [])]
}

const placeOf = (world: World, { i }: Player, round: ActivityRecord, side: Side, number: number): number =>
  1 + standings(world, round, side, i.sId).findIndex(({ uId }) => uId === number)

/** Rounds may reward fewer places than their table has rows for. */
function rewardAt({ num }: ActivityRecord, rewards: readonly RankReward[], place: number) {
  if (!place || place > Number(num ?? place)) return undefined
  return rewards.find(({ rankMin, rankMax }) => place >= Number(rankMin) && place <= Number(rankMax))
}

function rewardsOf(round: ActivityRecord, which: Claim): readonly RankReward[] {
  const { rewards } = competitionOf(round.id)!
  if (rewards) return rewards(round, which)
  const design = designOf(round)
  if (which === 'own') return design?.detail ?? []
  return which === 'sv' && isCrossId(round.id) ? (design?.svRank ?? design?.detail ?? []) : []
}
