import { type AchievementRow, MemberTask } from '../../game/shared/goals'
import { islandGoals, islandLists, sharesLeft } from '../../game/shared/heroLand'
import { HOUR } from '../../game/shared/time'
import { islandChest, islandGem, islandTrials } from '../../game/shared/trials'
import { Refusal, Status } from '../refusal'
import {
  activityHas,
  doneIn,
  findRunning,
  knownRound,
  partHeld,
  partOf,
  type Round,
  runningRound,
} from '../world/activities'
import { Agenda } from '../world/agenda'
import { isResident, meetingAreas } from '../world/areas'
import { hasBadges } from '../world/badges'
import { happens } from '../world/calendar'
import type { Fields } from '../world/delta'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { type Guild, guildHas, guildOf, matesOf } from './guilds'
import { type Claim, claimShare, unclaimedOf } from './trials'

/**
 * An island to which guilds of several servers are invited. What their members do in a round brings a guild letters; each
 * boss that it wins costs one, and leaves something for all members.
 */
export const ISLAND = 'heroLand'
type IslandRound = Round<typeof ISLAND>

interface Reached {
  type: MemberTask
  id: number
  /** Who has done it. */
  l: number[]
}

declare module './guilds' {
  interface Guild {
    /** What it has won and reached in a round. */
    island: { idx: number; kills: (Claim & { first: string })[]; reached: Reached[] }
  }
}
declare module '../world/player' {
  interface Player {
    /** What he has had of it, and of how many goals he knows. Another guild gives him no more. */
    island: { idx: number; claims: Claim[]; seen: number }
  }
}
declare module '../world/agenda' {
  interface Due {
    islandGoals: object
  }
}

const nothing = { idx: 0, kills: [], reached: [], claims: [], seen: 0 }

playerHas(() => ({ island: { idx: 0, claims: [], seen: 0 } }))
guildHas(() => ({ island: { idx: 0, kills: [], reached: [] } }), {
  // Whoever comes later has had no part in it.
  joined({ world }, guild, player) {
    const round = findRunning(world, ISLAND, true)
    if (round) keptBy(player, round).seen = wonIn(guild, round).reached.length
  },
})

happens({
  id: ISLAND,
  days: [2, 4, 6],
  at: [10],
  hours: 12,
  awards: 12,
  design: () => ({ hero_land_cross: islandGoals }),
})
declare module '../world/activities' {
  interface Parts {
    /** Adverts watched. */
    heroLand: { adNum: number }
  }
}
activityHas(ISLAND, {
  start: { adNum: 0 },
  deed: ['costPhy', 'recharge'],
  read: (world, player, round) => ({
    servers: meetingAreas(player.i.sId),
    ...progress(world, player, round),
  }),
})
hasBadges((world, player) => {
  const round = findRunning(world, ISLAND, true)
  const guild = guildOf(world, player)
  if (!round || !guild) return { heroLand: { state: 0 }, heroLandTask: { state: 0 } }
  const { claims, seen } = hadBy(player, round)
  const { kills, reached } = wonIn(guild, round)
  const waits = unclaimedOf(kills, claims).length && sharesLeft(guild.hlToken, kills.length, claims.length)
  return { heroLand: { state: waits ? 1 : 0 }, heroLandTask: { state: reached.length > seen ? 1 : 0 } }
})

const wonIn = ({ island }: Guild, { idx }: IslandRound): Guild['island'] =>
  island.idx === idx ? island : nothing
const hadBy = ({ island }: Player, { idx }: IslandRound): Player['island'] =>
  island.idx === idx ? island : nothing

/** To be written to; what an earlier round left there goes. */
function keptBy(player: Player, { idx }: IslandRound): Player['island'] {
  if (player.island.idx !== idx) player.island = { idx, claims: [], seen: 0 }
  return player.island
}
function keptIn(guild: Guild, { idx }: IslandRound): Guild['island'] {
  if (guild.island.idx !== idx) guild.island = { idx, kills: [], reached: [] }
  return guild.island
}

// Goals

/** Residents spend half of the stamina that players get. */
const SPENT_AN_HOUR = 3

const adverts = (player: Player, round: IslandRound): number => partHeld(player, round)?.adNum ?? 0

/** How far a member is with what one kind of goals asks for. */
function scoreOf(world: World, player: Player, round: IslandRound, kind: MemberTask): number {
  if (kind === MemberTask.ad) return adverts(player, round)
  if (kind === MemberTask.recharge) return doneIn(player, round, 'recharge')
  if (!isResident(player)) return doneIn(player, round, 'costPhy')
  const seconds = Math.min(world.clock.seconds, round.end) - round.start
  return Math.max(0, Math.floor((seconds / HOUR) * SPENT_AN_HOUR))
}

/** The members by what they have done, the best first. */
export function islandScores(world: World, player: Player, kind: MemberTask) {
  const round = knownRound(world, player, ISLAND)
  const guild = guildOf(world, player)
  return guild ? scoresIn(world, guild, round, kind) : []
}

function scoresIn(world: World, guild: Guild, round: IslandRound, kind: MemberTask) {
  const scores = matesOf(world, guild).map((mate) => ({ mate, score: scoreOf(world, mate, round, kind) }))
  return scores.sort((a, b) => b.score - a.score)
}

type Scores = ReturnType<typeof scoresIn>

const sumOf = (scores: Scores): number => scores.reduce((sum, { score }) => sum + score, 0)
/** Where it is not the sum that counts, a goal asks for members who have done so much each. */
const able = (scores: Scores, { value, nums }: AchievementRow) =>
  scores.filter(({ score }) => score >= (nums ? value : 1))

/** Every field from the start: later only changes travel. */
function progress(world: World, player: Player, round: IslandRound): Fields {
  const guild = guildOf(world, player)
  const reached = guild ? wonIn(guild, round).reached : []
  const part: Fields = { achieveNum: 0 }
  for (const { kind, rows, progress } of islandLists) {
    const scores = guild ? scoresIn(world, guild, round, kind) : []
    if (kind === MemberTask.task) part.achieveNum = sumOf(scores)
    part[progress] = islandGoals[rows].map((row) => ({
      id: row.id,
      person: able(scores, row).length,
      award: reached.some(({ id }) => id === row.id) ? 1 : 0,
    }))
  }
  return part
}

/** A guild has its letters as soon as it has reached a goal: nobody needs to ask for them. */
function rewardGoals(world: World, guild: Guild, round: IslandRound): void {
  for (const { kind, rows } of islandLists) {
    const open = islandGoals[rows].filter(
      (row) => !wonIn(guild, round).reached.some(({ id }) => id === row.id),
    )
    if (!open.length) continue
    const scores = scoresIn(world, guild, round, kind)
    for (const row of open) {
      const members = able(scores, row)
      const isReached = row.nums ? members.length >= row.nums : sumOf(scores) >= row.value
      if (!isReached) continue
      keptIn(guild, round).reached.push({ type: kind, id: row.id, l: members.map(({ mate }) => mate.i.uId) })
      for (const { num } of row.awards ?? []) guild.hlToken += num
    }
  }
}

Agenda.every(60, 'islandGoals', ({ world }) => {
  const round = findRunning(world, ISLAND, true)
  if (!round) return
  for (const { guilds } of world.areaStates.values())
    for (const guild of Object.values(guilds)) rewardGoals(world, guild, round)
})

/** What the guild has reached since the player looked last. */
export function newsOfGoals(world: World, player: Player): Reached[] {
  const round = knownRound(world, player, ISLAND)
  const guild = guildOf(world, player)
  if (!guild) return []
  rewardGoals(world, guild, round)
  const { reached } = wonIn(guild, round)
  const known = keptBy(player, round)
  const news = reached.slice(known.seen)
  known.seen = reached.length
  return news
}

const MOST_ADVERTS = Math.max(...islandGoals.limitadvertising.map(({ value }) => value))

export function watchIslandAdvert(world: World, player: Player): void {
  const round = runningRound(world, player, ISLAND)
  const guild = guildOf(world, player)
  if (!guild) throw new Refusal(Status.failed, '尚未加入帮会')
  const part = partOf(player, round)
  if (part.adNum >= MOST_ADVERTS) throw new Refusal(Status.failed, '已达观看上限')
  part.adNum++
  rewardGoals(world, guild, round)
}

// Bosses

/** False: the guild has no letter, and wins nothing. */
export function countIslandKill(world: World, guild: Guild, bossId: number, first: string): boolean {
  const round = findRunning(world, ISLAND, true)
  if (!round || !guild.hlToken) return false
  guild.hlToken--
  keptIn(guild, round).kills.push({ bossId, time: world.clock.seconds, first })
  return true
}

/** What the guild has won, with what of it is each member's. */
export function islandKills(world: World, player: Player) {
  const round = findRunning(world, ISLAND, true)
  const guild = guildOf(world, player)
  if (!round || !guild) return []
  return wonIn(guild, round).kills.map((kill) => {
    const row = islandTrials[kill.bossId]!
    return { ...kill, po: [islandGem(row, kill.time)], pa: islandChest(row) }
  })
}

export function islandClaims(world: World, player: Player): Claim[] {
  const round = findRunning(world, ISLAND, true)
  return round ? hadBy(player, round).claims : []
}

export function claimIslandShare(world: World, player: Player, claim: Claim): void {
  const { claims } = keptBy(player, runningRound(world, player, ISLAND, true))
  const kills = islandKills(world, player)
  const letters = guildOf(world, player)?.hlToken ?? 0
  claimShare(player, claim, kills, claims, sharesLeft(letters, kills.length, claims.length))
}
