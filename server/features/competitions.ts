import type { Deed } from '../../game/shared/deeds'
import { isCrossId } from '../../game/shared/entrances'
import type { RankReward } from '../../game/shared/growth/rows/activityRank'
import { activityRank, type RushRankRow } from '../../game/shared/growth/rows/activityRank'
import { levelGrowth, MAX_LEVEL } from '../../game/shared/levels'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { onRoundsTurn, roundsHave } from '../world/activities'
import { Agenda } from '../world/agenda'
import { areaHas, areaOf, isResident, meetingAreas, playersOf, residentsOf } from '../world/areas'
import { counted } from '../world/counters'
import type { Player } from '../world/player'
import { plain } from '../world/tracked'
import type { World } from '../world/world'
import { type Guild, guildOf } from './guilds'
import type { Claim } from './payouts'
import { bestMember } from './votes'

export interface Score {
  uId: number
  score: number
}

/** A guild is as good as its members together. */
export interface GuildScore {
  guildId: number
  name: string
  flag: number
  sId: number
  score: number
  members: Score[]
  /** Whom the members have chosen as the best of them, once the competition is over. */
  best?: number
}

interface Final {
  idx: number
  scores: Score[]
  guilds?: GuildScore[]
}

declare module '../world/areas' {
  interface AreaState {
    /** What players had reached when competitions began, where only what comes later counts. */
    starts: Record<string, { idx: number; scores: Record<string, number> }>
    /** How competitions ended, by their ids: what players reach later, and who joins a guild then, does not count. */
    finals: Record<string, Final>
    /** What those who live there have gained in competitions: nothing that they do elsewhere counts for them. */
    efforts: Record<string, { idx: number; scores: Record<string, number> }>
  }
}
declare module '../world/agenda' {
  interface Due {
    residentsCompete: object
  }
}
areaHas(() => ({ starts: {}, finals: {}, efforts: {} }))

interface Competition {
  /** Never goes back where it counts from the start; `idx` is the round's. */
  measure(player: Player, idx: number): number
  isFromStart?: true
  /** What somebody of this level gains in a minute: so much of it residents get who fight along. */
  pace?(lv: number): number
  /** Whose places the ranking of one server shows; players where it is not said. */
  by?: 'player' | 'guild'
  /** What places bring, what is sold, and the chests for spent stamina; the table of competitions says it of those in it. */
  rewards?(round: ActivityRecord, claim: Claim): readonly RankReward[]
  packs?(round: ActivityRecord): number[]
  chests?: readonly { awards: string; cost: number }[]
  /** The ranking is looked at while it is fought for: clients may ask every second. */
  isLive?: true
  /** Who has fought for the others gets his part of their reward, though he has no score of his own. */
  hasFought?(player: Player, idx: number): boolean
  /** It can be over before its time. Its rewards are there from then on. */
  isDecided?(world: World, sId: number, idx: number): boolean
}

const competitions = new Map<string, Competition>()
const KILLS_A_MINUTE = 6

/** Says what an activity ranks players by; called once, where the feature's file is loaded. */
export function compete(id: string, competition: Competition): void {
  competitions.set(id, competition)
}

compete('fpRank', { measure: ({ i }) => i.fp })
compete('levelRank', { measure: ({ i }) => i.lv })
const experience: Competition = {
  measure: allExperience,
  isFromStart: true,
  pace: (lv) => (KILLS_A_MINUTE * levelGrowth(lv).exp) / (20 + 2 * lv),
}
compete('expRank', experience)
compete('guildExpRank', { ...experience, by: 'guild' })

const gained = (deed: Deed, pace: Competition['pace']): Competition => ({
  measure: (player) => counted(player, deed),
  isFromStart: true,
  pace,
})
compete(
  'bcCrossRank',
  gained('gainBc', (lv) => KILLS_A_MINUTE * (2 + lv / 5)),
)
compete(
  'killGasRank',
  gained('gainKillGas', () => KILLS_A_MINUTE / 2),
)
compete(
  'stoneRank',
  gained('gainStone', () => KILLS_A_MINUTE * 2),
)

// Points of the arena also fall: what counts is how many were won.
compete('arenaRiseRank', {
  measure: (player) => counted(player, 'pvpPoints'),
  isFromStart: true,
  pace: (lv) => 0.06 + lv / 600,
})

export const competitionOf = (id: string): Competition | undefined => competitions.get(id)

/** What the table of competitions says about a round: its rewards, packs and goals. */
export const designOf = ({ id, cId }: ActivityRecord) =>
  (activityRank[id] as RushRankRow | undefined)?.list.find(({ round }) => round === cId)

/** The areas whose players are ranked together in it. */
export const areasOf = (id: string, sId: number): number[] => (isCrossId(id) ? meetingAreas(sId) : [sId])

const experienceUntil = [0]
for (let lv = 1; lv < MAX_LEVEL; lv++) experienceUntil[lv] = experienceUntil[lv - 1]! + levelGrowth(lv).exp

function allExperience({ i }: Player): number {
  return experienceUntil[i.lv - 1]! + i.exp
}

/** Those who have a score, the best first. */
export function ranked(players: readonly Player[], measure: (player: Player) => number): Score[] {
  const scores = players.map((player) => ({ uId: player.i.uId, score: measure(player) }))
  return scores.filter(({ score }) => score > 0).sort(byScore)
}

export const byScore = (a: Score, b: Score): number => b.score - a.score || a.uId - b.uId

/** Stands of one area: by now, or as they were at the end. Those never change, and are read with every badge. */
export function competitionScores(world: World, sId: number, { id, idx }: ActivityRecord): Score[] {
  const known = areaOf(world, sId).finals[id]
  if (known?.idx === idx) return plain(known.scores)
  return ranked(playersOf(world, sId), (player) => competitionScore(world, player, id, idx))
}

/** The same by guilds. */
export function guildPlaces(world: World, sId: number, { id, idx }: ActivityRecord): GuildScore[] {
  const known = areaOf(world, sId).finals[id]
  if (known?.idx === idx && known.guilds) return known.guilds
  return guildScores(world, (player) => competitionScore(world, player, id, idx), [sId])
}

/** The guilds of these areas by what their members have reached, the best first; those with nothing are left out. */
export function guildScores(world: World, measure: (player: Player) => number, sIds: number[]): GuildScore[] {
  const scores = new Map<Guild, GuildScore>()
  for (const member of sIds.flatMap((sId) => ranked(playersOf(world, sId), measure))) {
    const player = world.players.get(member.uId)!
    const guild = guildOf(world, player)
    if (!guild) continue
    const { id: guildId, name, icon: flag } = guild
    const known = scores.get(guild) ?? { guildId, name, flag, sId: player.i.sId, score: 0, members: [] }
    known.score += member.score
    known.members.push(member)
    scores.set(guild, known)
  }
  return [...scores.values()].sort((a, b) => b.score - a.score || a.guildId - b.guildId)
}

/** What a player has reached in a round by now, or had when it ended. */
export function competitionScore(world: World, player: Player, id: string, idx: number): number {
  const { measure, isFromStart } = competitions.get(id)!
  const { uId, sId } = player.i
  const area = world.areaStates.get(sId)
  const final = area?.finals[id]
  if (final?.idx === idx) return final.scores.find((entry) => entry.uId === uId)?.score ?? 0
  if (!isFromStart) return measure(player, idx)
  const start = area?.starts[id]
  if (start?.idx !== idx) return 0
  // Whoever came to the game later began with nothing, but for residents: they come as they are.
  const before = start.scores[uId] ?? (isResident(player) ? measure(player, idx) : 0)
  const effort = area?.efforts[id]
  return measure(player, idx) - before + (effort?.idx === idx ? (effort.scores[uId] ?? 0) : 0)
}

/** Every ten minutes residents have fought for two to twelve, each in his own way. */
const EVERY = 600
const LEAST_MINUTES = 2
const MORE_MINUTES = 10

Agenda.every(EVERY, 'residentsCompete', ({ world, clock }) => {
  const now = clock.seconds
  for (const { id, idx, start, end } of world.activities.list) {
    const pace = competitions.get(id)?.pace
    if (!pace || now < start || now >= end) continue
    for (const [sId, area] of world.areaStates) {
      if (area.efforts[id]?.idx !== idx) area.efforts[id] = { idx, scores: {} }
      const { scores } = area.efforts[id]!
      for (const { i } of residentsOf(world, sId)) {
        const minutes = LEAST_MINUTES + MORE_MINUTES * Math.random()
        scores[i.uId] = (scores[i.uId] ?? 0) + Math.round(minutes * pace(i.lv))
      }
    }
  }
})

roundsHave(({ id, end }) =>
  competitions.has(id) ? { award: 0, svAward: 0, vote: 0, gifts: {}, giftsExpire: end } : {},
)

/** A round is over for these players, whatever its time: nothing that comes later counts. */
export function settleCompetition(world: World, sId: number, round: ActivityRecord): void {
  for (const area of areasOf(round.id, sId)) noteEnd(world, area, round, competitions.get(round.id)!)
}

/** Notes where everybody stands in the rounds that have begun, and for good in those that are over. */
export function turnCompetitions(world: World, now: number): void {
  wakeRivals(world, now)
  for (const sId of world.areaStates.keys()) turnArea(world, sId, now)
}

/** Who plays against other servers finds somebody there, though nobody has looked at them yet. */
function wakeRivals(world: World, now: number): void {
  const isDue = ({ id, start }: ActivityRecord) => start <= now && isCrossId(id) && competitions.has(id)
  if (!world.activities.list.some(isDue)) return
  const visited = new Set([...world.players.values()].filter((one) => !isResident(one)).map(({ i }) => i.sId))
  for (const sId of new Set([...visited].flatMap(meetingAreas))) playersOf(world, sId)
}

onRoundsTurn(turnCompetitions)

/** Also for an area that has found its first player in the middle of a round. */
export function turnArea(world: World, sId: number, now: number): void {
  for (const round of world.activities.list) {
    const competition = competitions.get(round.id)
    if (!competition || now < round.start) continue
    if (competition.isFromStart) noteStart(world, sId, round, competition)
    if (now >= round.end) noteEnd(world, sId, round, competition)
  }
}

function noteStart(world: World, sId: number, { id, idx }: ActivityRecord, { measure }: Competition): void {
  const { starts } = areaOf(world, sId)
  const isNew = starts[id]?.idx !== idx
  if (isNew) starts[id] = { idx, scores: {} }
  const { scores } = starts[id]!
  for (const player of playersOf(world, sId))
    if (isNew || isResident(player)) scores[player.i.uId] ??= measure(player, idx)
}

function noteEnd(world: World, sId: number, round: ActivityRecord, { by }: Competition): void {
  const { id, idx } = round
  const { finals } = areaOf(world, sId)
  if (finals[id]?.idx === idx) return
  const scores = competitionScores(world, sId, round)
  finals[id] = { idx, scores }
  if (by !== 'guild') return
  const guilds = guildPlaces(world, sId, round)
  finals[id].guilds = guilds.map((guild) => ({ ...guild, best: bestMember(world, round, guild) }))
}
