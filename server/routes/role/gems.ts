import { equipMasterOf, GEM_HOLES, gemIn } from '../../../game/shared/growth/equipment'
import { equipPositions } from '../../../game/shared/growth/rows/equip'
import { formula } from '../../../game/shared/growth/rows/formula'
import { type GemHoleRow, gem, gemPosition } from '../../../game/shared/growth/rows/gem'
import { item } from '../../../game/shared/growth/rows/item'
import { count } from '../../../game/shared/growth/rows/table'
import type { Params } from '../../params'
import { Refusal, Status } from '../../refusal'
import { give, take } from '../../world/holdings'
import type { Player } from '../../world/player'
import type { Routes } from '../route'

const fits = (id: number, hole: GemHoleRow) => gem[id]?.type1 === hole.type
const qualityOf = (id: number) => item[id]?.quality ?? 0
const alike = (a: number, b: number) => gem[a]?.type === gem[b]?.type && qualityOf(a) === qualityOf(b)

export const gemRoutes = {
  /** Puts a gem into a hole, or with 0 takes it out; all zeros puts the best gems everywhere. */
  'e.e': ({ player, params }) => {
    const cId = params.int('cId')
    if (!cId && !params.int('pos') && !params.int('grid')) {
      insertBest(player)
      return {}
    }
    const place = placeIn(player, params)
    if (cId && !fits(cId, place.hole)) throw new Refusal(Status.failed, '该宝石无法镶嵌于此')
    if (!cId && !place.held) throw new Refusal(Status.failed, '此处没有宝石')
    insert(player, place, cId)
    return {}
  },

  /** Makes a better gem of the one in a hole and of others like it. */
  'e.g': ({ player, params }) => {
    const place = placeIn(player, params)
    const recipe = formula[params.int('cId')]?.formula[0]
    if (!place.held || recipe?.propId !== place.held) throw new Refusal(Status.failed, '该宝石无法合成')
    take(player, place.held, recipe.num - 1)
    set(player, place, recipe.id)
    return {}
  },

  /** Two gems for another of the same quality. */
  'e.f': ({ player, params }) => {
    const [cId, tId] = [params.int('cId'), params.int('tId')]
    const num = params.within('num', 1, 1_000_000)
    if (!gem[cId] || !gem[tId] || cId === tId || gem[tId].hide || !alike(cId, tId))
      throw new Refusal(Status.failed, '该宝石无法兑换')
    take(player, cId, 2 * num)
    return { awds: give(player, [{ propId: tId, num }]) }
  },
} satisfies Routes

interface Place {
  position: number
  grid: number
  hole: GemHoleRow
  held: number
}

/** Holes open with the mastery of equipment. */
function openPlaces({ i }: Player): Place[] {
  return equipPositions.flatMap((position) =>
    count(GEM_HOLES).flatMap((grid) => {
      const hole = gemPosition[position]![grid - 1]!
      const held = gemIn(i.equip[position]!, grid)
      return hole.lv <= equipMasterOf(i) ? { position, grid, hole, held } : []
    }),
  )
}

function placeIn(player: Player, params: Params): Place {
  const position = params.within('pos', 1, equipPositions.length)
  const grid = params.within('grid', 1, GEM_HOLES)
  const place = openPlaces(player).find((each) => each.position === position && each.grid === grid)
  if (!place) throw new Refusal(Status.failed, '宝石孔尚未解锁')
  return place
}

/** The gem that was there goes back into the bag. */
function insert(player: Player, place: Place, id: number): void {
  if (id) take(player, id, 1)
  if (place.held) give(player, [{ propId: place.held, num: 1 }])
  set(player, place, id)
}

function set({ i }: Player, { position, grid }: Place, id: number): void {
  i.equip[position]![`gem${grid}` as 'gem1'] = id
}

/** What one hole gives up is never better than what a former one has taken, so once around is enough. */
function insertBest(player: Player): void {
  for (const place of openPlaces(player)) {
    const [best] = player.props
      .filter(({ cId }) => fits(cId, place.hole))
      .sort((a, b) => qualityOf(b.cId) - qualityOf(a.cId))
    if (best && qualityOf(best.cId) > qualityOf(place.held)) insert(player, place, best.cId)
  }
}
