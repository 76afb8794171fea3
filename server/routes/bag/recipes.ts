/*
 * Makes items from recipes and takes pills, singly or several kinds in one request. The making
 * routes meet in `make`, which looks up the recipe, uses up its materials and gives the product;
 * they differ in the recipe table and in how the request is read. Lists of pills are checked as a
 * whole before the first one is handled.
 */
import { formula, formulaMultiple } from '../../../game/shared/growth/rows/formula'
import { item } from '../../../game/shared/growth/rows/item'
import { pill } from '../../../game/shared/growth/rows/pill'
import { ItemType } from '../../../game/shared/itemKinds'
import type { AwardRow, WonRow } from '../../../game/shared/tables'
import { takePills } from '../../features/useItem'
import type { Params } from '../../params'
import { badParam, Refusal, Status } from '../../refusal'
import { count, counts } from '../../world/counters'
import { give, owned, take } from '../../world/holdings'
import type { Player } from '../../world/player'
import type { Routes } from '../route'

counts('formulaPill')

const MOST = 1_000_000

export const recipeRoutes = {
  /** Tokens and whatever has a recipe of one material. */
  'b.f': ({ player, params }) => {
    const id = params.int('cId')
    const isToken = item[id]?.type === ItemType.token
    // The type sent must agree with the item: 2 for tokens and something else for the rest, so a
    // mismatch in either direction is refused.
    if (isToken !== (params.int('type') === 2)) throw badParam('type')
    if (isToken && !player.tokenObtained.includes(id))
      throw new Refusal(Status.failed, '获得对应令牌后可合成')
    return { awards: make(player, formula, id, params.within('num', 1, MOST)) }
  },

  'b.g': ({ player, params }) => ({
    awards: make(player, formulaMultiple, params.int('cId'), params.within('num', 1, MOST)),
  }),

  /** Takes several kinds of pills at once. */
  'b.i': ({ player, params }) => {
    for (const { propId, num } of pillsIn(params)) takePills(player, propId, num)
    return {}
  },

  /** Makes several kinds of pills at once. */
  'b.h': ({ player, params }) => {
    for (const { propId, num } of pillsIn(params)) make(player, formula, propId, num)
    return {}
  },
} satisfies Routes

function make(player: Player, recipes: typeof formula, id: number, num: number): WonRow[] {
  const row = recipes[id]
  // Only the first recipe of a row counts. An unknown id and a row that is not shown both end up
  // with an empty list and are refused below.
  const [recipe] = row?.isShow ? row.formula : []
  if (!recipe) throw new Refusal(Status.failed, '该物品无法合成')
  const { propId, num: first, propId1, num1 = 0 } = recipe
  // Amounts in the recipe are for one product: three pieces at 3 each use up 9. The second
  // material is optional.
  use(player, propId, first * num)
  if (propId1) use(player, propId1, num1 * num)
  // Counts only products that are pills, and by number, so two requests for one pill equal one
  // request for two.
  if (pill[id]) count(player, 'formulaPill', num)
  return give(player, [{ propId: id, num }])
}

/** Tokens give of their durability, and keep a point of it. */
function use(player: Player, propId: number, num: number): void {
  const isToken = item[propId]?.type === ItemType.token
  // An equal amount is refused too: a use of 300 needs 301 points, which leaves the token with 1.
  // Other items may be used up entirely.
  if (isToken && owned(player, propId) <= num) throw new Refusal(Status.failed, '令牌耐久不足')
  take(player, propId, num)
}

function pillsIn(params: Params): AwardRow[] {
  const pills = params.rows('props', ['propId', 'num'])
  // An empty list is refused, and so is the whole list when a single row names no pill or has a
  // number outside 1 to MOST.
  const isFine = pills.length > 0 && pills.every(({ propId, num }) => pill[propId] && num > 0 && num <= MOST)
  if (!isFine) throw badParam('props')
  return pills
}
