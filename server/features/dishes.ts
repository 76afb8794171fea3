/** What partners cook for the player: over the fire, in the pantry, and eaten, when it makes him healthier for good. */

import { oneOf, type Random } from '../../game/shared/chance'
import {
  BanquetInviteState,
  type CookedDish,
  type CookingDish,
  dishHealth,
  type EatenDish,
} from '../../game/shared/food'
import { HOUR } from '../../game/shared/time'
import type { Game } from '../routes/route'
import { Agenda } from '../world/agenda'
import { areaHas, areaOf } from '../world/areas'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { qualityOf } from './partners'

declare module '../world/player' {
  interface Player {
    cooks: CookingDish[]
    cookeds: CookedDish[]
    eaten: EatenDish[]
  }
}

declare module '../world/areas' {
  interface AreaState {
    /** Dishes keep their number from the fire to the table, and it never comes back. */
    nextDish: number
  }
}

declare module '../world/agenda' {
  interface Due {
    dishDone: { uId: number; id: number }
  }
}

playerHas(() => ({ eaten: [] }))
areaHas(() => ({ nextDish: 1 }))

/** The very first dish is almost done: it is there before the player has looked at everything. */
const FIRST_SECONDS = 600
const LONGEST_HOURS = 4
/** Kinds that somebody cooks, by her quality. */
const kindsOf: Record<number, readonly number[]> = { 4: [1, 2, 3], 6: [2, 3, 4], 8: [3, 4, 5] }
/** The clocks of client and server agree to so many seconds. */
const EARLY = 2
/** Of so many banquets players can still see whom they have eaten with. */
const REMEMBERED = 20

export const newDishId = (world: World, { i }: Player): number => areaOf(world, i.sId).nextDish++

/** The first pit without a fire; nothing where there is none. */
export function freePit({ i, cooks }: Player): number | undefined {
  for (let pos = 0; pos < i.cookNum; pos++) if (!cooks.some((dish) => dish.pos === pos)) return pos
  return undefined
}

/** Answers for how many seconds she will cook; nothing where no pit is free. */
export function cook(
  game: Game,
  player: Player,
  partner: number,
  random: Random = Math.random,
): number | undefined {
  const isFirst = ![player.cooks, player.cookeds, player.eaten].some(({ length }) => length)
  const time = isFirst ? HOUR : Math.round(HOUR * (1 + (LONGEST_HOURS - 1) * random()))
  return beginDish(game, player, partner, isFirst ? FIRST_SECONDS : time, time)
}

/** With so many seconds left of its time. */
export function beginDish(
  game: Game,
  player: Player,
  nId: number,
  left: number,
  time = Math.max(HOUR, left),
): number | undefined {
  const pos = freePit(player)
  if (pos === undefined) return undefined
  const id = newDishId(game.world, player)
  player.cooks.push({ id, pos, nId, time, finishTime: game.clock.seconds + left })
  awaitDish(game, player, id)
  return left
}

export function hasten(game: Game, player: Player, dish: CookingDish, seconds: number): void {
  dish.finishTime = Math.max(game.clock.seconds, dish.finishTime - seconds)
  awaitDish(game, player, dish.id)
}

function awaitDish({ world, clock }: Game, { i: { uId }, cooks }: Player, id: number): void {
  world.agenda.cancel('dishDone', (due) => due.uId === uId && due.id === id)
  const dish = cooks.find((each) => each.id === id)!
  if (dish.finishTime <= clock.seconds) reveal(world.players.get(uId)!, dish)
  else world.agenda.at(dish.finishTime, 'dishDone', { uId, id })
}

Agenda.on('dishDone', ({ uId, id }, { world }) => {
  const player = world.players.get(uId)
  const dish = player?.cooks.find((each) => each.id === id)
  if (player && dish) reveal(player, dish)
})

/** Until it is done nobody knows what it will be. */
function reveal({ partner }: Player, dish: CookingDish, random: Random = Math.random): void {
  if (dish.fId) return
  const favour = partner.find(({ cId }) => cId === dish.nId)?.af ?? 0
  dish.fId = oneOf(kindsOf[qualityOf(dish.nId)]!, random)
  dish.favour = favour
  dish.hp = Math.max(1, dishHealth(favour, dish.time))
}

/** Takes what is done off the fire; nothing where it is not done yet. */
export function collect({ clock }: Game, player: Player, id: number): CookedDish | undefined {
  const dish = player.cooks.find((each) => each.id === id)
  if (!dish || dish.finishTime > clock.seconds + EARLY) return undefined
  reveal(player, dish)
  player.cooks = player.cooks.filter((each) => each !== dish)
  const cooked = { id, fId: dish.fId!, hp: dish.hp!, status: BanquetInviteState.DEFAULT }
  player.cookeds.push(cooked)
  return cooked
}

/** Alone, or at a banquet: with others it does twice as much good. */
export function eat(
  player: Player,
  { id, fId, hp }: CookedDish,
  now: number,
  feast?: Pick<EatenDish, 'type' | 'tId' | 'tName' | 'tUser' | 'tHp'>,
): void {
  player.cookeds = player.cookeds.filter((dish) => dish.id !== id)
  const eaten: EatenDish = { id, fId, hp: feast ? 2 * hp : hp, eatTime: now, new: 0, type: 1 }
  player.eaten.push(feast ? { ...eaten, ...feast, new: 1 } : eaten)
  const oldest = player.eaten.length - 1 - REMEMBERED
  const { tUser, ...old } = player.eaten[oldest] ?? {}
  if (tUser) player.eaten[oldest] = old as EatenDish
}
