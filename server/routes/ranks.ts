import { Refusal, Status } from '../refusal'
import { playersOf } from '../world/areas'
import { playerRow } from '../world/cards'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import type { Routes } from './route'

/** Seconds for which clients need not ask again. */
const FRESH = 60
const MOST_ROWS = 100
const FIRST_TEN = 10

type Measure = (player: Player) => number

/** What players of one server are ranked by; nobody is ranked with 0. */
const measures = new Map<string, Measure>([
  ['svFp', ({ i }) => i.fp],
  ['mixFp', ({ i }) => i.fp],
  ['dyTower', ({ i }) => i.dyFloor],
])

function rankRow(world: World, player: Player, score: number, rank: number) {
  const { i } = player
  // Lists show a level, where there is one, in place of the score.
  const { lv: _, ...row } = playerRow(player, world.online.has(i.uId))
  return { ...row, rank, score, pos: i.pos, heroTitle: i.heroTitle }
}

type RankRow = ReturnType<typeof rankRow>

function ranking(world: World, sId: number, measure: Measure): RankRow[] {
  const scored = playersOf(world, sId)
    .map((player) => ({ player, score: measure(player) }))
    .filter(({ score }) => score > 0)
  scored.sort((a, b) => b.score - a.score || a.player.i.uId - b.player.i.uId)
  return scored.map(({ player, score }, at) => rankRow(world, player, score, at + 1))
}

/** The city speaks of the strongest of all and of each sect. */
function heroes(rows: RankRow[]) {
  const sects = [...new Set(rows.map(({ group }) => group))].filter((group) => group)
  return [
    ...rows.slice(0, FIRST_TEN).map((row) => ({ ...row, type: 1 })),
    ...sects.map((groupId) => ({ ...rows.find(({ group }) => group === groupId)!, type: 2, groupId })),
  ]
}

export const rankRoutes: Routes = {
  'r.a': ({ world, player, params, clock }) => {
    const type = params.text('type')
    const measure = measures.get(type)
    if (!measure) throw new Refusal(Status.failed, '榜单不存在')
    const max = Math.max(1, Math.min(MOST_ROWS, params.int('max', MOST_ROWS)))
    const rows = ranking(world, player.i.sId, measure)
    const self = rows.find(({ uId }) => uId === player.i.uId)
    return {
      l: type === 'mixFp' ? heroes(rows) : rows.slice(0, max),
      self: self ?? rankRow(world, player, measure(player), 0),
      ext: clock.seconds + FRESH,
    }
  },
}
