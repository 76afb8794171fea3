import type { ActivityRecord } from '../../game/shared/userRecord'
import { Refusal, Status } from '../refusal'
import { Agenda } from '../world/agenda'
import { areaHas, areaOf, playersOf } from '../world/areas'
import { playerRow } from '../world/cards'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import type { Call, Routes } from './route'

interface Score {
  uId: number
  score: number
}

declare module '../world/agenda' {
  interface Due {
    competitionOver: { id: string; idx: number }
  }
}
declare module '../world/areas' {
  interface AreaState {
    /** How competitions ended, by their ids: what players reach later does not count. */
    finals: Record<string, { idx: number; scores: Score[] }>
  }
}
areaHas(() => ({ finals: {} }))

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

const competitions = new Map<string, Measure>([
  ['fpRank', power],
  ['levelRank', ({ i }) => i.lv],
])

function scoresOf(world: World, sId: number, measure: Measure): Score[] {
  const scores = playersOf(world, sId).map((player) => ({ uId: player.i.uId, score: measure(player) }))
  return scores.filter(({ score }) => score > 0).sort((a, b) => b.score - a.score || a.uId - b.uId)
}

function finalScores(world: World, sId: number, id: string, idx: number): Score[] {
  const { finals } = areaOf(world, sId)
  const known = finals[id]
  if (known?.idx === idx) return known.scores
  const scores = scoresOf(world, sId, competitions.get(id)!)
  finals[id] = { idx, scores }
  return scores
}

Agenda.on('competitionOver', ({ id, idx }, { world }) => {
  if (!competitions.has(id)) return
  for (const sId of world.areaStates.keys()) finalScores(world, sId, id, idx)
})

function rankRow(world: World, player: Player, score: number, rank: number, type: string) {
  const { i } = player
  const { lv, ...row } = playerRow(player, world.online.has(i.uId))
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
function findRound({ world, clock }: Call, id: string): ActivityRecord | undefined {
  const now = clock.seconds
  return world.activities.list.find(
    (round) => round.id === id && round.start <= now && now < (round.awardEnd ?? round.end),
  )
}

export const rankRoutes: Routes = {
  'r.a': (call) => {
    const type = call.params.text('type')
    const measure = boards.get(type)
    if (!measure) throw new Refusal(Status.failed, '榜单不存在')
    return answer(call, type, scoresOf(call.world, call.player.i.sId, measure))
  },

  'ac.k': (call) => {
    const type = call.params.text('type')
    const [measure, round] = [competitions.get(type), findRound(call, type)]
    if (!measure || !round) throw new Refusal(Status.failed, '活动未开启')
    const { world, clock } = call
    const { sId } = call.player.i
    const isOver = clock.seconds >= round.end
    return answer(
      call,
      type,
      isOver ? finalScores(world, sId, type, round.idx) : scoresOf(world, sId, measure),
    )
  },
}
