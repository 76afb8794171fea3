import type { ActivityRecord } from '../../game/shared/userRecord'
import { Refusal, Status } from '../refusal'
import { playersOf } from '../world/areas'
import { playerRow } from '../world/cards'
import { byScore, competitionScores, isCompetition, ranked, type Score } from '../world/competitions'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import type { Call, Routes } from './route'

/** Seconds for which clients need not ask again. */
const FRESH = 60
const MOST_ROWS = 100
const FIRST_TEN = 10

type Measure = (player: Player) => number

const power: Measure = ({ i }) => i.fp

/** What players of one server are ranked by; nobody is ranked with 0. */
const boards = new Map<string, Measure>([
  ['svFp', power],
  ['mixFp', power],
  ['dyTower', ({ i }) => i.dyFloor],
])

function rankRow(world: World, player: Player, score: number, rank: number, type: string) {
  const { i } = player
  const { lv, ...row } = playerRow(world, player)
  // Lists show a level, where there is one, in place of the score.
  return { ...row, ...(type === 'levelRank' && { lv }), rank, score, pos: i.pos, heroTitle: i.heroTitle }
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

function answer({ world, player, params, clock }: Call, type: string, scores: Score[]) {
  const max = Math.max(1, Math.min(MOST_ROWS, params.int('max', MOST_ROWS)))
  const rows = scores.flatMap(({ uId, score }, at) => {
    const ranked = world.players.get(uId)
    return ranked ? [rankRow(world, ranked, score, at + 1, type)] : []
  })
  return {
    l: type === 'mixFp' ? heroes(rows) : rows.slice(0, max),
    self: rows.find(({ uId }) => uId === player.i.uId) ?? rankRow(world, player, 0, 0, type),
    ext: clock.seconds + FRESH,
  }
}

/** Rounds can be looked at until their rewards are gone. */
function findRound({ world, clock, params }: Call): ActivityRecord {
  const [id, now] = [params.text('type'), clock.seconds]
  const found = world.activities.list.find(
    (round) => round.id === id && round.start <= now && now < (round.awardEnd ?? round.end),
  )
  if (!found || !isCompetition(id)) throw new Refusal(Status.failed, '活动未开启')
  return found
}

/** Areas against each other: each is as good as all its players together. */
function areaRanks({ world, player, clock }: Call, scores: Map<number, Score[]>) {
  const rows = world.areas.map(({ sId, name }) => {
    const score = (scores.get(sId) ?? []).reduce((sum, one) => sum + one.score, 0)
    return { sId, name, score, rank: 0 }
  })
  const l = rows.filter(({ score }) => score > 0).sort((a, b) => b.score - a.score || a.sId - b.sId)
  for (const [at, row] of l.entries()) row.rank = at + 1
  return { l, self: rows.find(({ sId }) => sId === player.i.sId), ext: clock.seconds + FRESH }
}

export const rankRoutes: Routes = {
  'r.a': (call) => {
    const type = call.params.text('type')
    const measure = boards.get(type)
    if (!measure) throw new Refusal(Status.failed, '榜单不存在')
    return answer(call, type, ranked(playersOf(call.world, call.player.i.sId), measure))
  },

  'ac.k': (call) => {
    const round = findRound(call)
    const isOver = call.clock.seconds >= round.end
    return answer(call, round.id, competitionScores(call.world, call.player.i.sId, round, isOver))
  },

  /** Players of all areas, or with `isSv` the areas themselves. */
  'ac.ck': (call) => {
    const { world, params, clock } = call
    const round = findRound(call)
    const isOver = clock.seconds >= round.end
    const areas = [...world.areaStates.keys()]
    const scores = new Map(areas.map((sId) => [sId, competitionScores(world, sId, round, isOver)]))
    if (params.int('isSv', 0)) return areaRanks(call, scores)
    return answer(call, round.id, [...scores.values()].flat().sort(byScore))
  },
}
