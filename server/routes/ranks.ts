/**
 * A ranking: `hasBoard`, beside the feature's routes; the places of a competition come from
 * `server/features/competitions.ts`. The client asks through `RankDataCache`.
 */

import { isCrossId } from '../../game/shared/entrances'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { playerRow } from '../features/cards'
import {
  competitionOf,
  competitionScores,
  guildScores,
  ranked,
  type Score,
  turnCompetitions,
} from '../features/competitions'
import { guildOf } from '../features/guilds'
import { guildStandings, standings } from '../features/standings'
import { Refusal, Status } from '../refusal'
import { findKnown } from '../world/activities'
import { areaOf, playersOf } from '../world/areas'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import { perActivity } from './perActivity'
import type { Call, Routes } from './route'

/** Seconds for which clients need not ask again. */
const FRESH = 60
const MOST_ROWS = 200
const FIRST_TEN = 10

/** Somebody's place, with what only this ranking tells of him. */
interface Place extends Score {
  /** The sect he fought for. */
  team?: number
}

/** Those who have a place, the best first. */
type Board = (call: Call) => Place[]

type FirstScore = (call: Call) => number
const boards = new Map<string, { board: Board; fresh: number; first: FirstScore }>()

/**
 * Says who stands on a ranking; called once, beside the feature's routes. `fresh`: for how many seconds clients need not ask
 * again, where it is looked at while it is fought for, or changes slowly. `first`: what somebody has who has no place yet.
 */
export function hasBoard(type: string, board: Board, fresh = FRESH, first: FirstScore = () => 0): void {
  boards.set(type, { board, fresh, first })
}

/** Players of the own area; nobody is ranked with 0. */
export const inArea =
  (measure: (player: Player) => number): Board =>
  ({ world, player }) =>
    ranked(playersOf(world, player.i.sId), measure)

const byPower = inArea(({ i }) => i.fp)
hasBoard('svFp', byPower)
hasBoard('mixFp', byPower)
// No enemy has come to 襄阳 so far, so nobody has won a place there.
for (const siege of ['xyWar', 'xyBossWar']) hasBoard(siege, () => [])

function rankRow(world: World, player: Player, score: number, rank: number) {
  const { pos, heroTitle } = player.i
  return { ...playerRow(world, player), rank, score, pos, heroTitle }
}

type RankRow = ReturnType<typeof rankRow>

/** The city speaks of the strongest of all and of each sect. */
function heroes(rows: RankRow[]) {
  const sects = [...new Set(rows.map(({ group }) => group))].filter((group) => group)
  return [
    ...rows.slice(0, FIRST_TEN).map((row) => ({ ...row, type: 1 })),
    ...sects.map((groupId) => ({ ...rows.find(({ group }) => group === groupId)!, type: 2, groupId })),
  ]
}

function playerRanks({ world, player }: Call, scores: Place[], first = 0) {
  const rows = scores.flatMap(({ uId, score, team }, at) => {
    const other = world.players.get(uId)
    return other ? [{ ...rankRow(world, other, score, at + 1), ...(team && { team }) }] : []
  })
  return { l: rows, self: rows.find(({ uId }) => uId === player.i.uId) ?? rankRow(world, player, first, 0) }
}

/** Only where several servers meet does it matter where they are at home. */
function guildRanks({ world, player }: Call, round: ActivityRecord) {
  const isCross = isCrossId(round.id)
  const rows = guildStandings(world, round, player.i.sId).map(({ members: _, sId, ...guild }, at) => ({
    ...guild,
    ...(isCross && { sId }),
    rank: at + 1,
  }))
  const own = guildOf(world, player)
  const self = rows.find(({ guildId }) => guildId === own?.id) ?? {
    ...(own && { guildId: own.id, name: own.name, flag: own.icon, ...(isCross && { sId: player.i.sId }) }),
    rank: 0,
    score: 0,
  }
  return { l: rows, self }
}

/** Areas against each other. */
function areaRanks({ world, player }: Call, scores: Score[]) {
  const nameOf = (id: number) => world.areas.find(({ sId }) => sId === id)!.name
  const l = scores.map(({ uId: sId, score }, at) => ({ sId, name: nameOf(sId), score, rank: at + 1 }))
  const { sId } = player.i
  const self = l.find((row) => row.sId === sId) ?? { sId, name: nameOf(sId), score: 0, rank: 0 }
  return { l, self }
}

/** As many rows as were asked for. */
function first<T>({ params }: Call, rows: T[]): T[] {
  return rows.slice(0, Math.max(1, Math.min(MOST_ROWS, params.int('max', MOST_ROWS))))
}

function findRound({ world, clock, params }: Call): ActivityRecord {
  const [id, now] = [params.text('type'), clock.seconds]
  const found = findKnown(world, id)
  if (!found || !competitionOf(id)) throw new Refusal(Status.failed, '活动未开启')
  // Whoever asks at its very end must not see what comes after.
  if (now >= found.end) turnCompetitions(world, now)
  return found
}

/** What a competition's ranking says; a new phase makes it another one. */
function answer<Row extends object>(
  call: Call,
  round: ActivityRecord,
  { l, self }: { l: Row[]; self: unknown },
) {
  const now = call.clock.seconds
  const phases = [round.start, round.end, round.awardStart as number | undefined, round.awardEnd]
  const next = phases.filter((time) => time !== undefined && time > now) as number[]
  const fresh = competitionOf(round.id)!.isLive ? 1 : FRESH
  return { l: first(call, l), self, ext: Math.min(now + fresh, ...next) }
}

/** Lists show a level, where there is one, in place of the score. */
function withoutLevels(ranks: { l: RankRow[]; self: RankRow }) {
  const bare = ({ lv, ...row }: RankRow) => row
  return { l: ranks.l.map(bare), self: bare(ranks.self) }
}

function answerPlayers(call: Call, round: ActivityRecord, scores: Score[]) {
  const ranks = playerRanks(call, scores)
  return answer(call, round, round.id === 'levelRank' ? ranks : withoutLevels(ranks))
}

function answerBoard(call: Call) {
  const type = call.params.text('type')
  const found = boards.get(type)
  if (!found) throw new Refusal(Status.failed, '榜单不存在')
  const { l, self } = playerRanks(call, found.board(call), found.first(call))
  return { l: type === 'mixFp' ? heroes(l) : first(call, l), self, ext: call.clock.seconds + found.fresh }
}

/** Guilds by the power of their members. */
function answerGuilds(call: Call) {
  const { world, player, clock } = call
  const { sId } = player.i
  const { guilds } = areaOf(world, sId)
  const rows = guildScores(world, ({ i }) => i.fp, [sId]).map(({ guildId, name, flag, score }, at) => {
    return { rank: at + 1, gId: guildId, icon: flag, name, lv: guilds[guildId]!.lv, fp: score }
  })
  const self = rows.find(({ gId }) => gId === player.i.guildId) ?? { gId: 0, rank: 0 }
  return { l: first(call, rows), self, ext: clock.seconds + FRESH }
}

export const rankRoutes = {
  'r.a': answerBoard,
  /** The same of a sect. */
  'r.j': answerBoard,
  'lg.ra': answerGuilds,

  'ac.k': perActivity('ac.k', (call) => {
    const { world, player, params } = call
    const round = findRound(call)
    const { sId } = player.i
    // Some rank both, and say by `isPs` that players are meant.
    if (competitionOf(round.id)!.by === 'guild' && !params.int('isPs', 0))
      return answer(call, round, guildRanks(call, round))
    return answerPlayers(call, round, competitionScores(world, sId, round))
  }),

  /** Players or guilds of all areas, or with `isSv` the areas themselves. */
  'ac.ck': perActivity('ac.ck', (call) => {
    const { world, player, params } = call
    const round = findRound(call)
    const { sId } = player.i
    if (params.int('isSv', 0))
      return answer(call, round, areaRanks(call, standings(world, round, 'server', sId)))
    if (competitionOf(round.id)!.by === 'guild') return answer(call, round, guildRanks(call, round))
    return answerPlayers(call, round, standings(world, round, 'player', sId))
  }),
} satisfies Routes
