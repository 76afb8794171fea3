/*
 * Carries a dish from the fire to the plate: more places to cook, charcoal to shorten the wait,
 * collecting, eating, and the record of what was eaten. Cooking dishes live in cooks, collected
 * ones in cookeds and finished meals in eaten. The handlers check what was asked and take the
 * price, then leave the change of a dish to the dishes feature.
 */
import { BanquetInviteState } from '../../../game/shared/food'
import { item } from '../../../game/shared/growth/rows/item'
import { cookPositionCost } from '../../../game/shared/growth/rows/kitchen'
import { ItemEffectType } from '../../../game/shared/itemKinds'
import { PropId } from '../../../game/shared/propIds'
import { collect, eat, hasten } from '../../features/dishes'
import { Refusal, Status } from '../../refusal'
import { take } from '../../world/holdings'
import type { Player } from '../../world/player'
import type { Routes } from '../route'

const MOST_AT_ONCE = 999

export const kitchenRoutes = {
  /** One more place to cook. */
  'food.a'({ player: { i }, player }) {
    // The row is that of the place to be added: with one place, row 2 is read. No first place, or
    // no further row, means a refusal.
    const next = cookPositionCost[i.cookNum + 1]
    if (!i.cookNum || !next) throw new Refusal(Status.failed, '无法增加灶台')
    take(player, PropId.gc, next.cost)
    i.cookNum++
    return {}
  },

  'food.b'(call) {
    const { player, params, clock } = call
    const dish = player.cooks.find(({ id }) => id === params.int('id'))
    const [tool, num] = [params.int('propId'), params.within('num', 1, MOST_AT_ONCE)]
    if (item[tool]?.effectType !== ItemEffectType.speedup) throw new Refusal(Status.failed, '该物品无法使用')
    // A dish whose time has come is refused before anything is taken, so no fuel is lost on it.
    if (!dish || dish.finishTime <= clock.seconds) throw new Refusal(Status.failed, '菜品已经出锅')
    // Taking comes first, so too few tools leave the dish as it was.
    take(player, tool, num)
    hasten(call, player, dish, num * Number(item[tool].value))
    return {}
  },

  'food.c'(call) {
    if (!collect(call, call.player, call.params.int('id'))) throw new Refusal(Status.failed, '菜品尚未出锅')
    return {}
  },

  /** Eats a dish, or with 0 all that are free; its health stays. */
  'food.d'({ player, params, clock }) {
    const id = params.int('id')
    const isFree = BanquetInviteState.DEFAULT
    // Dishes on a table are left out even when named by id. The filter makes a list of its own, so
    // eating cannot disturb the loop below.
    const dishes = player.cookeds.filter((dish) => dish.status === isFree && (!id || dish.id === id))
    if (!dishes.length) throw new Refusal(Status.failed, '暂无可食用菜品')
    for (const dish of dishes) eat(player, dish, clock.seconds)
    return {}
  },

  /** With `all` what each kind has given, else the single dishes. */
  'food.e': ({ player, params, view }) =>
    params.has('all') ? { l: byKind(player) } : view.follow('Food.getFoodList', () => ({ l: player.eaten })),

  /** The player has seen what came of a banquet. */
  'food.n'({ player, params }) {
    const dish = player.eaten.find(({ id }) => id === params.int('id'))
    // An unknown id is passed over without a refusal.
    if (dish) dish.new = 0
    return {}
  },
} satisfies Routes

/**
 * Sums up the meals by kind, in the order each was first eaten. Kind 2 with health 40 and 60 gives
 * one entry with num 2 and hp 100; no meals give an empty list.
 */
function byKind({ eaten }: Player) {
  const kinds = new Map<number, { fId: number; num: number; hp: number }>()
  for (const { fId, hp } of eaten) {
    const kind = kinds.get(fId) ?? { fId, num: 0, hp: 0 }
    kinds.set(fId, { fId, num: kind.num + 1, hp: kind.hp + hp })
  }
  return [...kinds.values()]
}
