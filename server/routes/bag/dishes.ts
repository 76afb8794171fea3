import { Refusal, Status } from '../../refusal'
import { type Player, playerHas } from '../../world/player'
import type { Routes } from '../route'

/** A dish that was eaten, alone or with others. */
interface EatenDish {
  id: number
  /** Its kind. */
  fId: number
  hp: number
  eatTime: number
  new: 0 | 1
  /** 1: the player was the host. */
  type: number
}

declare module '../../world/player' {
  interface Player {
    eaten: EatenDish[]
  }
}

playerHas(() => ({ eaten: [] }))

/** Those that belong to a banquet cannot be eaten. */
const FREE = 0

export const dishRoutes: Routes = {
  /** With `all` what each kind has given, else the single dishes. */
  'food.e': ({ player, params }) => ({ l: params.has('all') ? byKind(player) : player.eaten }),

  /** Eats a dish, or with 0 all that are free; its health stays. */
  'food.d': ({ player, params, clock }) => {
    const id = params.int('id')
    const dishes = player.cookeds.filter((dish) => dish.status === FREE && (!id || dish.id === id))
    if (!dishes.length) throw new Refusal(Status.failed, '暂无可食用菜品')
    for (const { id: dishId, fId, hp } of dishes)
      player.eaten.push({ id: dishId, fId, hp, eatTime: clock.seconds, new: 0, type: 1 })
    const gone = new Set(dishes.map((dish) => dish.id))
    player.cookeds = player.cookeds.filter((dish) => !gone.has(dish.id))
    return {}
  },
}

function byKind({ eaten }: Player) {
  const kinds = new Map<number, { fId: number; num: number; hp: number }>()
  for (const { fId, hp } of eaten) {
    const kind = kinds.get(fId) ?? { fId, num: 0, hp: 0 }
    kinds.set(fId, { fId, num: kind.num + 1, hp: kind.hp + hp })
  }
  return [...kinds.values()]
}
